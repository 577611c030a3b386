/*
 * Makes, fills and clears the components of a unit's life. The getInstance functions take an
 * instance from DataFactory and pass their arguments to init, while a death is filled in by its
 * setters and counted afterwards by died(). Each reset clears the base first, then the fields
 * declared here.
 */
#include "battle/stats/lifecomponents.h"

#include "battle/units/unit.h"

namespace Tavik {

Ptr<UnitBodyComponentData> UnitBodyComponentData::getInstance(Ref<Unit> unit) {
    auto component = DataFactory<UnitBodyComponentData>::createInstance();
    component->init(unit);
    return component;
}

// An entity outlasts its death by a moment, in which its body may be somebody else's already.
Ref<Unit> UnitBodyComponentData::of(UnitEntity entity) {
    auto* link = entity.tryGet<UnitBodyComponentData>();
    // Tested from left to right, so body->entity is read only when both the link and the body
    // exist.
    return link && link->body && link->body->entity == entity ? link->body : nullptr;
}

void UnitBodyComponentData::reset() {
    UnitComponentData::reset();
    body = nullptr;
}

Ptr<ExpireComponentData> ExpireComponentData::getInstance(float lifetime) {
    auto component = DataFactory<ExpireComponentData>::createInstance();
    component->init(lifetime);
    return component;
}

void ExpireComponentData::reset() {
    UnitComponentData::reset();
    aliveTime = 0;
    // 2 to the 31st seconds, about 68 years, so isExpired() is false. The 0 that the field starts
    // with would count as expired.
    lifetime = 2147483648.f;
}

Ptr<DeathComponentData> DeathComponentData::createInstance() {
    return DataFactory<DeathComponentData>::createInstance();
}

void DeathComponentData::setKiller(UnitEntity entity, Vec2 position) {
    killerUnitEntity = entity;
    killerPosition = position;
}

void DeathComponentData::setDeathPosition(Vec2 position, Vec2 direction) {
    deathPosition = position;
    deathDirection = direction;
}

void DeathComponentData::setDeath(float time, float duration) {
    deathTime = time;
    deathDuration = duration;
}

void DeathComponentData::died() {
    // exchange returns the former flag: the first call sees false and raises deadCount, a second
    // sees true and leaves it.
    if (!std::exchange(isDead, true)) ++deadCount;
}

void DeathComponentData::reset() {
    UnitComponentData::reset();
    setKiller({}, {});
    setDeathPosition({}, {});
    setDeath(0, 0);
    isDead = isRevive = false;
    // deadCount has to go back to 0 together with isDead, since DeathSystem::onComponentSet passes
    // over a component that has either of them set.
    deadCount = reviveCount = 0;
    reviveTime = reviveDuration = 0;
}

Ptr<DropItemComponentData> DropItemComponentData::getInstance(DropItemTime time, Items items,
                                                              DropPositionType positionType) {
    auto component = DataFactory<DropItemComponentData>::createInstance();
    component->init(time, std::move(items), positionType);
    return component;
}

DropItemComponentData& DropItemComponentData::init(DropItemTime time, Items items,
                                                   DropPositionType positionType) {
    // Undoes afterDrop(), so a component that is filled anew counts as not dropped yet.
    isDropped = false;
    dropItemTime = time;
    dropItems = std::move(items);
    dropPositionType = positionType;
    return *this;
}

void DropItemComponentData::reset() {
    UnitComponentData::reset();
    init(DropItemTime::WhenDead, {}, DropPositionType::KillerPosition);
}

}
