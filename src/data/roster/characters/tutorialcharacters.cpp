/*
 * Builds the five fixed records of the team's tutorial on the first call and gives out the same
 * array from then on. It is never freed, so a reference to it stays valid until the program ends.
 */
#include "data/roster/characters/tutorialcharacters.h"

namespace Tavik::GameConfig::Tutorial {

const std::array<CharacterRecord, 5>& Characters() {
    auto make = [](const char* key, const char* cardId, bool inTeam) {
        CharacterRecord record(key, cardId, 0, 1, 10);
        record.indexOfDormitory = 0;
        record.setFlag(CharacterRecord::StatusFlag::Seen, true);
        record.setFlag(CharacterRecord::StatusFlag::InTeam, inTeam);
        return record;
    };
    static auto& all = *[&] {
        // The first one, the fourth and the fifth are the same, and can be merged.
        auto* characters = new std::array<CharacterRecord, 5>{
            make("tut_01", "character_22", true), make("tut_02", "character_26", true),
            make("tut_03", "character_24", false), make("tut_04", "character_22", false),
            make("tut_05", "character_22", false)};
        // Set on the leading record alone, though the fourth and fifth carry the same card.
        characters->front().isUpgradable = true;
        return characters;
    }();
    return all;
}

}
