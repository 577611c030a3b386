/*
 * Keeps one weapon or supply with its level and turns these into the matching entry of the data
 * tables. A level equal to EVO_LEVEL marks the final form, and finalFormIndex picks which one. The
 * modifiers and the skill deployer hang on the state as shared pointers; the methods that give
 * them up empty the member first and then work on the old value.
 */
#include "battle/equipment/equipmentstate.h"

#include "data/battle/weaponinfo.h"

namespace Tavik {

// The three-argument constructor sets the level to 0, so the -1 is finalFormIndex.
const CharacterEquipmentState CharacterEquipmentState::empty(EquipmentType::None, "", -1);

CharacterEquipmentState::CharacterEquipmentState(EquipmentType type, std::string equipmentId, int lv,
                                                 int finalFormIndex)
    : type(type), finalFormIndex(finalFormIndex) {
    id = std::move(equipmentId);
    level = lv;
}

SkillSourceType CharacterEquipmentState::skillSourceType() const {
    return type == EquipmentType::Weapon ? SkillSourceType::Weapon : SkillSourceType::Supply;
}

void CharacterEquipmentState::setToEvo(int finalForm) {
    level = EVO_LEVEL;
    finalFormIndex = finalForm;
}

const IEquipmentLevelInfo* CharacterEquipmentState::getLevelInfo() const {
    auto info = getInfo();
    if (!info) return nullptr;
    // Form 0 counts only at EVO_LEVEL: level 3 with form 0 reads the entry of level 3, while form
    // 1 reads finalForm[1] at whatever level.
    if (finalFormIndex < 1 && !isEvo()) return &info->getLevelInfo(level);

    // A weapon that has inherited its evolution from the one it replaced names no form: it takes the first.
    auto weapon = castPtr<const WeaponInfo>(info);
    std::size_t form = std::max(finalFormIndex, 0);
    // A supply fails the cast and a form past the end of the list fails the range check; both give
    // nullptr.
    return weapon && form < weapon->finalForm.size() ? &weapon->finalForm[form] : nullptr;
}

std::string CharacterEquipmentState::getLevelString() const {
    return isEvo() ? "Max" : std::to_string(level);
}

void CharacterEquipmentState::addDynamicSkillDeployer(Ptr<DynamicSkill::Deployer> deployer) {
    if (dynamicSkillDeployer)
        LogUtil::logWarning("Override DynamicSkill Deployer, Possible forgot to unbind the previous one");
    dynamicSkillDeployer = std::move(deployer);
}

void CharacterEquipmentState::removeDynamicSkillDeployer(UnitEntity owner) {
    if (auto deployer = std::exchange(dynamicSkillDeployer, nullptr))
        ITeamSkills::current()->unbindSkills(deployer, owner);
}

void CharacterEquipmentState::disposeModifiers() {
    // Copies share these modifiers, so they expire for the copies too. A second call finds no list
    // and does nothing.
    if (auto modifiers = std::exchange(ownedModifiers, nullptr))
        for (auto& modifier : *modifiers) modifier->expire();
}

bool CharacterEquipmentState::operator==(const CharacterEquipmentState& other) const {
    return type == other.type && id == other.id && level == other.level &&
           finalFormIndex == other.finalFormIndex && ownedModifiers.get() == other.ownedModifiers.get() &&
           dynamicSkillDeployer.get() == other.dynamicSkillDeployer.get();
}

// States that compare equal have the same id and level, so they hash alike. States that differ
// only in form or pointers collide, and operator== tells them apart.
std::size_t CharacterEquipmentState::hash() const { return std::hash<std::string>()(id) * 31 + level; }

std::string CharacterEquipmentState::toText() const {
    return formatText(
        "CharacterEquipmentState {{ type = {0}, id = {1}, level = {2}, finalFormIndex = {3}, skillSourceType "
        "= {4}, "
        "isValid = {5}, isEvo = {6}, ownedModifiers = {7}, dynamicSkillDeployer = {8} }}",
        type, id, level, finalFormIndex, skillSourceType(), isValid(), isEvo(), ownedModifiers ? "List" : "",
        dynamicSkillDeployer ? "Deployer" : "");
}

}
