#pragma once
// A skill at a level, as table cells name it: "skill_fireball;3", or "skill_fireball" for level 1.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tavik {

struct SkillLevelPair {
    std::string rawData;  // the cell as it was written
    std::string id;
    std::int32_t level = 0;

    SkillLevelPair() = default;
    // Throws FormatException when the level is no whole number.
    explicit SkillLevelPair(std::string_view rawData);

    // Blank text and "null" name no skill.
    static bool isNullOrEmpty(std::string_view text);
    bool isNullOrEmpty() const { return isNullOrEmpty(rawData); }

    std::string toText() const { return rawData; }
    static std::optional<SkillLevelPair> fromText(std::string_view text);
    bool operator==(const SkillLevelPair&) const = default;
};

}
