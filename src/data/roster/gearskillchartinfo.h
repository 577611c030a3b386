#pragma once
// Skills of gear by grade. Loaded and indexed like every table, though nothing asks for them now.
#include "data/table/infomanager.h"

namespace Tavik {

// Only this chart has it, which the game does not use. grades.h tells it from its namesakes.
NAMED_ENUM(GearGrade, std::int32_t, Normal = 2, Good = 3, Better = 4, Excellent = 7, Epic = 11,
           Legendary = 2147483647);

struct GearSkillChartInfo : ConfigInfo<std::string, GearSkillChartInfo> {
    static constexpr std::string_view DATA_PREFIX = "Gear/GearSkillChartInfo";
    class Manager;
    std::string skillChartId;
    LocalizationKey description;
    List<SkillLevelPair> skills;  // "-;0" for a place without one

    // The skills by their place in the list, taken as a grade.
    const OrderedMap<GearGrade, SkillLevelPair>& skillInfos() const { return _skillInfos; }
    // A second one for the same grade is logged and dropped.
    void addSkillLevelPair(GearGrade grade, const SkillLevelPair& skillLevelPair);

    const std::string& _key() const { return skillChartId; }
    void fields(FieldList& f) {
        f("skillChartId", skillChartId)("description", description)("skills", skills);
        f.outdated<OrderedMap<GearGrade, SkillLevelPair>>();
    }

private:
    OrderedMap<GearGrade, SkillLevelPair> _skillInfos;
};

class GearSkillChartInfo::Manager : public ConfigInfoManager<std::string, GearSkillChartInfo> {
protected:
    void onLoadComplete() override;
};

}
