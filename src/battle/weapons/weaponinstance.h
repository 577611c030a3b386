#pragma once
// A weapon in a battle: the deployers of its attack skills, which all hit in its name.
// DungeonWeaponInstanceFactory makes them.
//
//   weapon->setOwner(hero, HitChannel::SourceType::MainWeapon);
//   weapon->update(deltaTime);  // in every frame: it fires by itself
#include "battle/skills/deployer.h"
#include "battle/weapons/skillsource.h"
#include "reactive/event.h"

namespace Tavik {

class DungeonWeaponInstance : public std::enable_shared_from_this<DungeonWeaponInstance> {
public:
    using Deployer = Ptr<UnitAttackSkillDeployer>;
    explicit DungeonWeaponInstance(std::string weaponId) : id(std::move(weaponId)) {}

    const std::string id;
    Ref<Unit> owner;
    HitChannel hitChannel() const { return {id, _weaponType}; }
    // Also for the deployers that come later.
    void setOwner(Ref<Unit> unit, HitChannel::SourceType weaponType);

    // The first one leads: its casts are those of the weapon.
    const List<Deployer>& skillDeployerList() const { return _deployers; }
    Deployer getSkillDeployer(const std::string& skillId) const;  // or none
    bool hasSkillDeployer(const std::string& skillId) const { return bool(getSkillDeployer(skillId)); }
    // A second one for the same skill is ignored.
    void registerDeployer(const Deployer& deployer);
    void registerDeployer(const List<Deployer>& deployers);

    // Each skill casts when its own cooldown has run out.
    void update(float deltaTime);
    // All skills at once, whatever their cooldowns say: the way of monsters.
    void castSkill(float deltaTime);
    VoEvent<DungeonWeaponInstance&> weaponCasted;
    float getCurrentCooldownRatio() const;

    // Takes the projectiles off the field that must not outlive their level.
    void dismissAllDeployedSkills(bool resetCd);
    // The skills of the new level cast in the next update. Those that it no longer lists go on as they were.
    void onUpgradeWeaponState(const ISkillSource& state);
    void onEvolveWeaponState(const ISkillSource& state) { onUpgradeWeaponState(state); }

    // Drops its deployers; their casts under way end.
    void clear();

private:
    List<Deployer> _deployers;
    HitChannel::SourceType _weaponType{};
};

}
