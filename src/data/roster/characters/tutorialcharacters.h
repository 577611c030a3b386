#pragma once
// The characters of the scripted tutorials, which stand in for those of the player.
#include <array>

#include "data/records/characterrecord.h"

namespace Tavik::GameConfig::Tutorial {

// The team of the first battle: its leader and one helper; the second place stays empty.
inline CharacterRecord DungeonMainCharacterRec() { return {"tut_01", "character_22", 0, 1, 10}; }
inline CharacterRecord DungeonSupCharacterRec_1() { return {"tut_02", "character_26", 0, 1, 10}; }
inline CharacterRecord DungeonSupCharacterRec_2() { return {}; }

// The cast of the team's tutorial, which plays on a copy: a hero, two companions, and two more like him.
const std::array<CharacterRecord, 5>& Characters();

// The only category of the first gacha, which is also the text on its tab, with the tab's icon.
inline constexpr std::array<std::pair<std::string_view, std::string_view>, 1> FirstGachaCharacterCategory = {
    {{"gacha_tutCharacter", "GachaUI-Category-NormalBanner"}}};

}
