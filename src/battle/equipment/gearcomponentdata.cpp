/*
 * Turns gear records into worn pieces and into a list of skill levels that the gear unlocks. The
 * constructor equips the records, which only collects the levels; ownerSet then grants them to the
 * entity through ITeamSkills. Gear therefore has to be equipped before the owner is set, or its
 * skills wait for the next ownerSet.
 */
#include "battle/equipment/gearcomponentdata.h"

#include "data/battle/dynamicskillinfo.h"
#include "data/roster/grades.h"

namespace Tavik {

bool CharacterGearState::operator==(const CharacterGearState& other) const {
    return id == other.id && level == other.level && grade == other.grade && skillListId == other.skillListId;
}

std::string CharacterGearState::toText() const {
    return formatText(
        "CharacterGearState {{ id = {0}, skillSourceType = {1}, level = {2}, grade = {3}, skillListId = {4} "
        "}}",
        id, skillSourceType(), level, grade, skillListId);
}

CharacterGearComponentData::CharacterGearComponentData(const List<GearRecord>& gearRecords) {
    for (const GearRecord& record : gearRecords) equipGear(record);
}

void CharacterGearComponentData::equipGear(const GearRecord& record) {
    Info<GearInfo> gear;
    if (!GearInfo::manager().tryGetValue(record.gearId, gear)) return;
    auto state = makePtr<CharacterGearState>(record.gearId);
    state->setGrade(record.grade);
    state->setSkillListId(gear->skillListId);
    // Keyed by the type of the gear, so a later piece of that type replaces this state.
    _gearInfoByType.set(gear->type, state);

    Info<DynamicSkillInfo> skill;
    if (!DynamicSkillInfo::manager().tryGetValue(gear->skillListId, skill))
        throw Exception("DynamicSkillInfo not found: " + gear->skillListId);
    // The grade of the record, reduced to its main grade, is the limit for the skill levels taken.
    // They are kept as plain pointers that this component does not own.
    for (auto* level : skill->getAllLevelInfoUnderLevel(GradeRules::getMainGrade_SingleDigit(record.grade)))
        _activatedGearSkillInfos.push_back(level);
}

void CharacterGearComponentData::ownerSet(UnitEntity entity) {
    if (!entity.isValid()) return;
    // An invalid entity is passed over silently above; a valid one that is no character gets a
    // warning and no skills.
    if (entity.tag != UnitEntity::Tag::Character)
        return LogUtil::logWarning("CharacterGearComponentData.ownerSet: entity has no CharacterTagData");
    for (auto* level : _activatedGearSkillInfos) ITeamSkills::current()->addSkill(*this, entity, *level);
}

void CharacterGearComponentData::reset() {
    UnitComponentData::reset();
    _gearInfoByType.clear();
    // With this list empty, a later ownerSet grants nothing until gear is equipped again.
    _activatedGearSkillInfos.clear();
    _skills.clear();
}

}
