#pragma once
// The small components of a unit's life: its body in the scene, how long it lasts, how it died, and what it
// leaves behind.
#include "battle/entities/unitcomponentdata.h"
#include "runtime/names.h"

namespace Tavik {

class Unit;
struct PickupsInfo;

struct UnitBodyComponentData : UnitComponentData {
    Ref<Unit> body;

    static Ptr<UnitBodyComponentData> getInstance(Ref<Unit> unit);
    // None for an entity that has no body, such as the team.
    static Ref<Unit> of(UnitEntity entity);
    void init(Ref<Unit> unit) { body = unit; }
    void reset() override;
};

struct ExpireComponentData : UnitComponentData {
    float aliveTime = 0;
    float lifetime = 0;

    static Ptr<ExpireComponentData> getInstance(float lifetime);
    void init(float seconds) { lifetime = seconds; }
    void update(float deltaTime) { aliveTime += deltaTime; }
    // Negative once the unit has outlived its time.
    float remainTime() const { return lifetime - aliveTime; }
    // Only when the lifetime has been taken away; growing old is not enough.
    bool isExpired() const { return lifetime <= 0; }
    // To a life without end.
    void reset() override;

protected:
    void onDispose() override { reset(); }
};

// Set on a unit when it dies.
struct DeathComponentData : UnitComponentData {
    Vec2 deathPosition, deathDirection;
    UnitEntity killerUnitEntity;
    Vec2 killerPosition;
    bool isDead = false;
    int deadCount = 0;
    float deathTime = 0;
    float deathDuration = 0;  // seconds left until the entity is removed
    bool isRevive = false;
    int reviveCount = 0;
    float reviveTime = 0, reviveDuration = 0;

    static Ptr<DeathComponentData> createInstance();
    void setKiller(UnitEntity entity, Vec2 position);
    void setDeathPosition(Vec2 position, Vec2 direction);
    void setDeath(float time, float duration);
    // Counts the death, once.
    void died();
    void processDeath(float deltaTime) { deathDuration -= deltaTime; }
    void reset() override;
};

NAMED_ENUM(DropItemTime, std::int32_t, WhenDead, WhenKillByPlayer);
NAMED_ENUM(DropPositionType, std::int32_t, KillerPosition, DiePosition, DiePosition_Ghost);

struct DropItemComponentData : UnitComponentData {
    using Items = std::vector<Ptr<const PickupsInfo>, ComponentAllocator<Ptr<const PickupsInfo>>>;

    bool isDropped = false;
    DropItemTime dropItemTime{};
    Items dropItems;
    DropPositionType dropPositionType{};
    Vec2 dropPosition;

    static Ptr<DropItemComponentData> getInstance(DropItemTime time, Items items,
                                                  DropPositionType positionType);
    DropItemComponentData& init(DropItemTime time, Items items, DropPositionType positionType);
    void addDropItem(Ptr<const PickupsInfo> item) { dropItems.push_back(std::move(item)); }
    void afterDrop() { isDropped = true; }
    void reset() override;
};

}
