#pragma once
// Builds weapons from the weapon table, and takes them from level to level.
//
//   DungeonWeaponInstanceFactory::createRuntimeWeapon<CharacterAttackSkillDeployer>(state).onSuccess(...);
//
// T is the class of the deployers: CharacterAttackSkillDeployer or MonsterAttackSkillDeployer. A skill whose
// files are at hand is ready when the call returns. What is wrong with a state or a row is logged.
#include "battle/skills/deployermanager.h"
#include "battle/skills/tabledeployers.h"
#include "battle/weapons/weaponinstance.h"

namespace Tavik {

struct WeaponInfo;

class DungeonWeaponInstanceFactory {
public:
    using Weapon = Ptr<DungeonWeaponInstance>;
    using Skills = List<SkillLevelPair>;

    template <class T> static Future<Weapon> createRuntimeWeapon(const ISkillSource& state) {
        return createWeapon(state, requestDeployer<T>);
    }
    // Adds a deployer for each skill, all or none: at the level named, or at the first.
    template <class T> static Future<Weapon> createUnitAttackSkillDeployer(const Skills& atkSkills,
                                                                           const Weapon& ins,
                                                                           bool updateAfterCreation) {
        return addDeployers(atkSkills, ins, updateAfterCreation, requestDeployer<T>);
    }

    // Gives a hero's weapon the skills and levels of the state. States of other things are ignored.
    static void updateRuntimeWeaponData(const Weapon& weaponIns, const ISkillSource& state);
    // None where the state is at no level of a weapon.
    static const Skills* getAttackSkillsFromState(const WeaponInfo& weaponInfo,
                                                  const IEquipmentSource& state);
    // Adds the deployers that it lacks, at level 1.
    static Future<Weapon> ensureWeaponDeployers(const Weapon& weaponIns, const Skills& atkSkills);
    static void updateWeaponDeployers(const Weapon& weaponIns, const Skills& atkSkills);

private:
    using Deployer = DungeonWeaponInstance::Deployer;
    using Request = Future<Deployer> (*)(const std::string& skillId);
    template <class T> static Future<Deployer> requestDeployer(const std::string& skillId) {
        auto deployer = AttackSkillDeployerManager::instance().tryLazyGetClonedSkillDeployer<T>(skillId);
        return deployer.map([](const Ptr<T>& made) { return Deployer(made); });
    }
    static Future<Weapon> createWeapon(const ISkillSource& state, Request request);
    static Future<Weapon> addDeployers(const Skills& skills, const Weapon& weapon, bool atTheirLevels,
                                       Request request);
};

}
