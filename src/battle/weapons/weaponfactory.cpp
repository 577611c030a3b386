/*
 * Turns a skill source into a weapon with deployers, and later brings that weapon to the skills of
 * a new state. Creation picks the skill list, requests a deployer for each entry, sets the levels
 * and registers the deployers once they have all arrived. An update runs in two steps:
 * ensureWeaponDeployers adds what the weapon lacks, then updateWeaponDeployers sets the levels.
 * Both ways meet in addDeployers, and since deployers may arrive later, the work goes on in
 * callbacks on futures.
 */
#include "battle/weapons/weaponfactory.h"

#include "data/battle/weaponinfo.h"

namespace Tavik {

using Weapon = DungeonWeaponInstanceFactory::Weapon;
using Skills = DungeonWeaponInstanceFactory::Skills;

// The caller gets a failed future instead of an exception, so a bad id and a failed request reach
// him the same way.
static Future<Weapon> refuse(const std::string& message) {
    LogUtil::logError(message);
    return futures::failure<Weapon>(message);
}

static void logBadUpdate(const std::string& what) {
    LogUtil::logError("Trying to update DungeonWeaponInstance " + what);
}

// The final form takes its skills from the equipment's own level row. Other states, also equipment
// below that form, use the weapon table at state.level. The result points into one of those rows
// and is not a copy; it is none when the weapon has no levels.
static const Skills* skillsAtStart(const WeaponInfo& weapon, const ISkillSource& state) {
    auto* equipment = dynamic_cast<const IEquipmentSource*>(&state);
    auto* level = equipment ? equipment->getLevelInfo() : nullptr;
    if (level && level->level == EVO_LEVEL) return &level->skills;
    return weapon.levelInfos.empty() ? nullptr : &weapon.getLevelInfo(state.level).skills;
}

Future<Weapon> DungeonWeaponInstanceFactory::createWeapon(const ISkillSource& state, Request request) {
    Info<WeaponInfo> info;
    if (!WeaponInfo::manager().tryGetValue(state.id, info))
        return refuse("Trying to create DungeonWeaponInstance with invalid ID :" + state.id);
    const Skills* skills = skillsAtStart(*info, state);
    if (!skills) return refuse("Trying to create DungeonWeaponInstance with invalid Skills : " + state.id);
    // The new weapon is handed out through the future alone, so nobody holds it before its
    // deployers are registered.
    return addDeployers(*skills, makePtr<DungeonWeaponInstance>(state.id), true, request);
}

Future<Weapon> DungeonWeaponInstanceFactory::addDeployers(const Skills& skills, const Weapon& weapon,
                                                          bool atTheirLevels, Request request) {
    std::vector<Future<Deployer>> requests;
    for (auto& skill : skills) requests.push_back(request(skill.id));
    // The capture copies the skill list and shares the weapon, since the caller's references may
    // be gone when the deployers arrive. Deployer i is matched with skill i, which relies on the
    // results keeping the order of the requests.
    return futures::sequence(requests).map([=](const List<Deployer>& deployers) {
        for (std::size_t i = 0; i < deployers.size(); ++i)
            if (atTheirLevels && deployers[i])
                AttackSkillDeployerManager::instance().tryUpdateDeployer(deployers[i], skills[i].id,
                                                                         skills[i].level);
        // Comes after the levels are set, so a deployer joins the weapon at the level it was asked
        // for.
        weapon->registerDeployer(deployers);
        return weapon;
    });
}

void DungeonWeaponInstanceFactory::updateRuntimeWeaponData(const Weapon& weaponIns,
                                                           const ISkillSource& state) {
    if (state.skillSourceType() != SkillSourceType::Weapon) return;
    Info<WeaponInfo> info;
    if (!WeaponInfo::manager().tryGetValue(weaponIns->id, info))
        return logBadUpdate("with invalid ID " + state.id + " ");
    auto* equipment = dynamic_cast<const IEquipmentSource*>(&state);
    if (!equipment) return logBadUpdate("with invalid State " + state.id + " ");
    // From here on skills points into the level row, and the callback below keeps that pointer, so
    // the row has to stay in place until the deployers have arrived.
    const Skills* skills = getAttackSkillsFromState(*info, *equipment);
    if (!skills) return logBadUpdate("with invalid Skills : " + state.id);

    ensureWeaponDeployers(weaponIns, *skills).onSuccess([skills](const Weapon& weapon) {
        updateWeaponDeployers(weapon, *skills);
    });
}

const Skills* DungeonWeaponInstanceFactory::getAttackSkillsFromState(const WeaponInfo&,
                                                                     const IEquipmentSource& state) {
    const IEquipmentLevelInfo* level = state.getLevelInfo();
    return level && level->equipmentType == EquipmentType::Weapon ? &level->skills : nullptr;
}

// With a deployer for A at hand and a list of A at level 3 and B at level 2, just B is requested,
// and it stays at its first level. updateWeaponDeployers then takes A to 3 and B to 2.
Future<Weapon> DungeonWeaponInstanceFactory::ensureWeaponDeployers(const Weapon& weaponIns,
                                                                   const Skills& atkSkills) {
    Skills missing = atkSkills;
    std::erase_if(missing,
                  [&](const SkillLevelPair& skill) { return weaponIns->hasSkillDeployer(skill.id); });
    return createUnitAttackSkillDeployer<CharacterAttackSkillDeployer>(missing, weaponIns, false);
}

void DungeonWeaponInstanceFactory::updateWeaponDeployers(const Weapon& weaponIns, const Skills& atkSkills) {
    for (auto& skill : atkSkills) {
        Deployer deployer = weaponIns->getSkillDeployer(skill.id);
        // A skill without a deployer is passed over without a word, which is why
        // ensureWeaponDeployers has to be done first.
        if (!deployer ||
            AttackSkillDeployerManager::instance().tryUpdateDeployer(deployer, skill.id, skill.level))
            continue;
        logBadUpdate("with invalid Skills : " + deployer->id);
        createUnitAttackSkillDeployer<CharacterAttackSkillDeployer>(atkSkills, weaponIns, true)
            .onFailure([id = weaponIns->id](const std::exception_ptr&) { logBadUpdate(": " + id); });
    }
}

}
