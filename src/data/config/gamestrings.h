#pragma once
// Texts that code asks for by name.
#include <cstdint>
#include <string>
#include <string_view>

namespace Tavik {

enum class TalentStatType : std::int32_t;

namespace GameStrings {

namespace Dungeon {

inline constexpr std::string_view TUTORIAL_TAP_TO_MOVE = "ui_dungeon_tap_to_move";
inline constexpr std::string_view TUTORIAL_MOVE_TO_COLLECT_EXP = "ui_dungeon_move_to_collect_exp";

}

// In the player's language.
namespace Talent {

std::string getTalentStatTypeName(TalentStatType talentStatType);
std::string getTalentStatTypeValueDesc(TalentStatType talentStatType, int value);

}

}

}
