/*
 * Arms monsters and fires their weapons while the hero is within range. A new component takes a
 * spare weapon if there is one, else it asks the factory and stays unarmed until loading ends. The
 * system passes the hero's targeting position to every component, and each runs its own timer. At
 * disposal a weapon still held goes to the spares.
 */
#include "battle/monsters/monsterattack.h"

#include "battle/monsters/monsterunit.h"
#include "battle/monsters/spareweapons.h"
#include "battle/monsters/surroundings.h"
#include "battle/weapons/weaponfactory.h"

namespace Tavik {

std::string MonsterSkillState::toText() const {
    return "MonsterSkillState { id = " + id + ", skillSourceType = Weapon, level = " + std::to_string(level) +
           " }";
}

Ptr<MonsterAttackComponentData> MonsterAttackComponentData::getInstance(const std::string& skillId,
                                                                        float attackRange,
                                                                        MonsterUnit& monsterUnit) {
    auto attack = DataFactory<MonsterAttackComponentData>::createInstance();
    attack->_attackRange = attackRange;
    attack->targetUnit = Surroundings::hero();
    attack->body = monsterUnit;
    if (auto spare = SpareWeapons::take(skillId)) {
        attack->arm(spare);
        return attack;
    }

    auto weapon = DungeonWeaponInstanceFactory::createRuntimeWeapon<MonsterAttackSkillDeployer>(
        MonsterSkillState(skillId));
    weapon.onFailure([](const std::exception_ptr& error) { LogUtil::logError(error); });
    // The weak pointer keeps a pending load from holding the component alive; if that is gone by
    // then, nothing is armed.
    weapon.onSuccess([weak = std::weak_ptr(attack)](const Ptr<DungeonWeaponInstance>& loaded) {
        if (auto waiting = weak.lock()) waiting->arm(loaded);
    });
    return attack;
}

void MonsterAttackComponentData::arm(const Ptr<DungeonWeaponInstance>& weapon) {
    weaponInstance = weapon;
    weapon->setOwner(body, HitChannel::SourceType::Monster);
    auto& deployers = weapon->skillDeployerList();
    if (!deployers.empty()) castFrequency = deployers[0]->skillStat->castFrequency();
}

// The entity outlasts its death by a second, and by then the body may be another monster's.
bool MonsterAttackComponentData::hasLivingBody() const {
    return body && body->entity == owner() && !body->isDying();
}

void MonsterAttackComponentData::update(float deltaTime, Vec3 targetPos) {
    if (!hasLivingBody() || (targetPos - body->position()).length() >= _attackRange) {
        // Out of range the wait starts over, so a hero who steps back in has the full interval
        // before the first shot.
        timer = 0;
    } else if (timer > castFrequency) {
        // The timer must exceed the interval: at 1 second and steps of 0.25 it reaches 1.25 in the
        // fifth update, and the sixth fires.
        attack(deltaTime);
        timer = 0;
    } else {
        timer += deltaTime;
    }
}

void MonsterAttackComponentData::attack(float deltaTime) {
    if (weaponInstance && hasLivingBody()) weaponInstance->castSkill(deltaTime);
}

void MonsterAttackComponentData::reset() {
    UnitComponentData::reset();
    // Taken out of the member first, so a later disposal finds no weapon to keep as a spare.
    if (auto weapon = std::exchange(weaponInstance, nullptr)) weapon->clear();
}

void MonsterAttackComponentData::onDispose() {
    if (weaponInstance) SpareWeapons::keep(std::move(weaponInstance));
}

void MonsterAttackSystem::initialize(UnitWorld& world) {
    if (world.isValid()) _query = world.createQuery().has<MonsterAttackComponentData>();
}

void MonsterAttackSystem::update(float deltaTime) {
    auto hero = Surroundings::hero();
    // Without a hero the timers stand still and are not reset.
    if (!hero) return;
    Vec2 target = hero->targetingPosition();
    for (auto& attack : _query.getComponentData<MonsterAttackComponentData>())
        attack.update(deltaTime, target);
}

}
