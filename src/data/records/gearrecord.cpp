/*
 * Works out what a piece of gear gives, looking its gearId up in the tables at each call. The main
 * stat follows from type, grade and level, the lasting modifiers from the skill that the gear's
 * table row names. Nothing is cached, so a new level or grade counts at the next call.
 */
#include "data/records/gearrecord.h"

#include "core/serializationwriter.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/records/statchange.h"
#include "data/roster/gearinfo.h"

namespace Tavik {

int GearRecord::getGearStatValue() const {
    using enum GearType;
    return getGearStatValue({Chip, Gloves, Armor, Core, Shoes});
}

int GearRecord::getGearStatValue(const List<GearType>& gearType) const {
    if (!isValid()) return 0;
    auto& info = GearInfo::manager().get(gearId);
    if (!info || !ListExtension::contains(gearType, info->type)) return 0;
    return GearStatInfo::manager().getGearStatValue(int(info->type), grade, level);
}

void GearRecord::tryAppendModifiers(List<Ptr<UnitStat::Modifier>>& modList) const {
    Info<GearInfo> info;
    // Unknown gear adds nothing and logs nothing here, while a skill that is not found is logged.
    if (!GearInfo::manager().tryGetValue(gearId, info)) return;
    Info<DynamicSkillInfo> skill;
    if (!DynamicSkillInfo::manager().tryGetValue(info->skillListId, skill))
        return LogUtil::logError("DynamicSkillInfoManager not found: " + info->skillListId);

    for (auto* skillLevel : skill->getAllLevelInfoUnderLevel(GradeRules::getMainGrade_SingleDigit(grade)))
        for (auto [condition, action] : skillLevel->getConditionalActionEnumerable()) {
            // Both must hold: a modifier behind a counted condition has to be earned in battle
            // first.
            bool isForGood = condition.type == DynamicSkillCondition::Type::DefaultOnce &&
                             action.type == DynamicSkillAction::Type::AddModifier;
            if (!isForGood) continue;
            // An action without a readable way to apply its value gives null, which must not get
            // into the list.
            if (auto modifier = StatChange::parse(action, skill->skillId).getModifier())
                modList.push_back(modifier);
        }
}

void GearRecord::GetObjectData(SerializationWriter& w) const {
    w.fieldsOf (*this)("isValid", isValid())("isLocked", isLocked())("isEquipped", isEquipped());
}

}
