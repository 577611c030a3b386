/*
 * Drives the deployers of one weapon and reports its casts. They share the weapon's owner and hit
 * channel, whichever comes first, the owner or the deployer. In update they follow their own
 * cooldowns and the first one decides whether weaponCasted fires; castSkill makes them all cast
 * and fires it once. An upgrade clears the field and the cooldowns before the factory changes the
 * levels.
 */
#include "battle/weapons/weaponinstance.h"

#include "battle/skills/behaviour.h"
#include "battle/units/unit.h"
#include "battle/weapons/weaponfactory.h"

namespace Tavik {

void DungeonWeaponInstance::setOwner(Ref<Unit> unit, HitChannel::SourceType weaponType) {
    owner = unit;
    // Has to be set before the loop, because hitChannel reads it.
    _weaponType = weaponType;
    for (auto& deployer : _deployers) deployer->setOwner(unit, hitChannel());
}

DungeonWeaponInstance::Deployer DungeonWeaponInstance::getSkillDeployer(const std::string& skillId) const {
    for (auto& deployer : _deployers)
        if (deployer->id == skillId) return deployer;
    return {};
}

void DungeonWeaponInstance::registerDeployer(const Deployer& deployer) {
    if (!deployer || hasSkillDeployer(deployer->id)) return;
    // Without an owner yet, the deployer waits for setOwner, which passes over the whole list.
    if (owner) deployer->setOwner(owner, hitChannel());
    _deployers.push_back(deployer);
}

void DungeonWeaponInstance::registerDeployer(const List<Deployer>& deployers) {
    for (auto& deployer : deployers) registerDeployer(deployer);
}

void DungeonWeaponInstance::update(float deltaTime) {
    bool hasLeadCast = false;
    // updateSkill stands before the test of i, so the later deployers get their time too although
    // their casts do not count for the weapon.
    for (std::size_t i = 0; i < _deployers.size(); ++i)
        if (_deployers[i]->updateSkill(deltaTime) && i == 0) hasLeadCast = true;
    if (hasLeadCast) weaponCasted.fire(*this);
}

void DungeonWeaponInstance::castSkill(float) {
    // The cast parameters are taken from the owner, so without one there is no cast and no event.
    if (!owner) return;
    CastParam cast = CastParam::from(*owner);
    for (std::size_t i = 0; i < _deployers.size(); ++i) _deployers[i]->castSkill(cast);
    weaponCasted.fire(*this);
}

float DungeonWeaponInstance::getCurrentCooldownRatio() const {
    return _deployers.empty() ? 0 : _deployers.front()->getCurrentCooldownRatio();
}

void DungeonWeaponInstance::dismissAllDeployedSkills(bool resetCd) {
    for (auto& deployer : _deployers) {
        if (deployer->skillStat && deployer->skillStat->dismissOnUpgrade()) deployer->dismissDeployedSkill();
        if (resetCd && deployer->behaviour) deployer->behaviour->resetCoolDown();
    }
}

void DungeonWeaponInstance::onUpgradeWeaponState(const ISkillSource& state) {
    // Goes first, so that dismissOnUpgrade is asked while the deployers are still at their old
    // level.
    dismissAllDeployedSkills(true);
    // shared_from_this needs a weapon that is already held by a shared pointer.
    DungeonWeaponInstanceFactory::updateRuntimeWeaponData(shared_from_this(), state);
}

void DungeonWeaponInstance::clear() {
    // Others may still hold a deployer, so it is switched off and not merely dropped. The weapon
    // keeps its owner, who is passed on to deployers registered later.
    for (auto& deployer : _deployers) deployer->Enabled = false;
    _deployers.clear();
}

}
