#pragma once
// Dynamic skills: what supplies, gear, characters and ultimates do by themselves, whenever a condition is
// met.
#include "data/records/dynamicskillaction.h"
#include "data/records/dynamicskillcondition.h"
#include "data/table/infomanager.h"

namespace Tavik {

// Three lists of the same length: when something happens, what, and for how many seconds not again.
struct DynamicSkillLevelInfo {
    std::int32_t level = 0;
    List<float> cooldown;
    List<DynamicSkillAction> action;
    List<DynamicSkillCondition> condition;
    LocalizationKey descriptionId;  // a pattern for
    List<std::string> descParam;

    // What it does, in the player's language; empty when nobody described it.
    std::string getDescLocalization() const;

    // Each condition with its action; nothing, and an error in the log, when one lacks the other.
    using ConditionalAction = std::pair<const DynamicSkillCondition&, const DynamicSkillAction&>;
    std::vector<ConditionalAction> getConditionalActionEnumerable() const;

    void fields(FieldList& f) {
        f("level", level)("cooldown", cooldown)("action", action)("condition", condition);
        f("descriptionId", descriptionId)("descParam", descParam);
    }
};

struct DynamicSkillInfo : ConfigInfo<std::string, DynamicSkillInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/DynamicSkillInfo";
    std::string skillId;
    LocalizationKey displayName;
    List<DynamicSkillLevelInfo> levelInfo;

    // The nearest level there is; none when there is no level at all.
    const DynamicSkillLevelInfo* getLevelInfo(int level) const;
    // Every record up to that level, in the order of the file.
    std::vector<const DynamicSkillLevelInfo*> getAllLevelInfoUnderLevel(int level) const;
    // "Lv.3 - " and what it does; empty when there is no level at all.
    std::string getDescLocalizationByLevel(int level) const;

    const std::string& _key() const { return skillId; }
    void fields(FieldList& f) { f("skillId", skillId)("displayName", displayName)("levelInfo", levelInfo); }
};

}
