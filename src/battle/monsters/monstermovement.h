#pragma once
// The ways in which monsters get about. A wave names one, with its options in table units and seconds:
//
//   Idle            stands
//   FollowPlayer    walks at the hero, around whatever is in the way
//   Straight        [degrees]  never turns; without an angle, towards where the hero stood
//   Surround        [distance]  walks in until it is that near
//   Dash            [distance, speed, warning, duration]  follows; when near it shows its way, and then darts
#include <span>
#include <variant>

#include "battle/units/unit.h"

namespace Tavik {

class DamageableUnit;
class MonsterUnit;

using MovementOptions = std::span<const std::string>;

class MonsterMovementBehaviourBase {
public:
    explicit MonsterMovementBehaviourBase(MonsterUnit& monster);
    virtual ~MonsterMovementBehaviourBase() = default;

    // False when the monster must stand. The character may be none.
    virtual bool move(float deltaTime, DamageableUnit* characterUnit) = 0;
    // It is thrown off its way, and begins anew.
    virtual void interrupt() {}

    // In world units a second: at the monster's own speed, or at one in table units.
    Vec2 getVelocityFromDirection(Vec2 direction) const;
    static Vec2 getVelocityFromDirection(Vec2 direction, float speed);

protected:
    bool hasStats() const;
    Vec2 offsetTo(const DamageableUnit& character) const;
    bool touches(const DamageableUnit& character) const;
    void walk(Vec2 direction) const;

    MonsterUnit& monsterUnit;
    const bool isGhost;
};

class MonsterMoveIdleBehaviour final : public MonsterMovementBehaviourBase {
public:
    using MonsterMovementBehaviourBase::MonsterMovementBehaviourBase;
    bool move(float deltaTime, DamageableUnit* characterUnit) override;
};

class MonsterMoveFollowPlayerBehaviour final : public MonsterMovementBehaviourBase {
public:
    using MonsterMovementBehaviourBase::MonsterMovementBehaviourBase;
    bool move(float deltaTime, DamageableUnit* characterUnit) override;
};

class MonsterMoveStraightBehaviour final : public MonsterMovementBehaviourBase {
public:
    MonsterMoveStraightBehaviour(MonsterUnit& monster, MovementOptions options);
    bool move(float deltaTime, DamageableUnit* characterUnit) override;

private:
    Vec2 cachedDir;
};

class MonsterMoveSurroundBehaviour final : public MonsterMovementBehaviourBase {
public:
    MonsterMoveSurroundBehaviour(MonsterUnit& monster, MovementOptions options);
    bool move(float deltaTime, DamageableUnit* characterUnit) override;

private:
    float distance;
};

class MonsterMoveDashBehavior final : public MonsterMovementBehaviourBase {
public:
    MonsterMoveDashBehavior(MonsterUnit& monster, MovementOptions options);
    bool move(float deltaTime, DamageableUnit* characterUnit) override;
    void interrupt() override;

private:
    void windUp(Vec2 offset);

    float distance, dashSpeed, dashDelay, dashTimeDuration;
    Vec2 dashDir;         // zero: it may dash again
    float dashTimer = 0;  // what is left of warning and dash together
};

// The base of a monster's sub-components.
class MonsterComponent : public Unit::Component {
public:
    MonsterUnit* monster() const;  // none when the owner is something else
};

class MonsterMoveBehaviorComponent final : public MonsterComponent {
public:
    // 8 is a flag: the monster also shoots.
    MEMBER_ENUM(MovementType, std::uint8_t, Idle = 0, FollowPlayer = 1, Straight = 2, Surround = 4, Dash = 6,
                Shoot = 8, IdleShoot = 8, FollowPlayerShoot = 9, StraightShoot = 10, SurroundShoot = 12,
                DashShoot = 14, );

    // A type that names no way of its own follows. An option that is no number counts as left out.
    void setMovement(MovementType type, MovementOptions movementParams);
    void updateMovement(float deltaTime, DamageableUnit* characterUnit);
    void interrupt() {
        if (_movementAction) _movementAction->interrupt();
    }

private:
    std::variant<std::monostate, MonsterMoveIdleBehaviour, MonsterMoveFollowPlayerBehaviour,
                 MonsterMoveStraightBehaviour, MonsterMoveSurroundBehaviour, MonsterMoveDashBehavior>
        _storage;  // in place, so that a spawn allocates nothing for it
    MonsterMovementBehaviourBase* _movementAction = nullptr;
};

}
