#pragma once
// Which ultimate a hero has in this battle, by its id in the table of dynamic skills.
#include "battle/weapons/skillsource.h"

namespace Tavik {

struct CharacterUltimateState final : ISkillSource {
    CharacterUltimateState(std::string skillId, int skillLevel = 1) {
        id = std::move(skillId);
        level = skillLevel;
    }
    SkillSourceType skillSourceType() const override { return SkillSourceType::Character; }

    bool operator==(const CharacterUltimateState& other) const {
        return id == other.id && level == other.level;
    }
    std::string toText() const {
        return "CharacterUltimateState { id = " + id + ", level = " + std::to_string(level) +
               ", skillSourceType = Character }";
    }
};

}
