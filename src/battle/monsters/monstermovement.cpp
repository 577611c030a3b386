/*
 * Turns a movement type and its options into one behaviour object and asks it for a velocity at
 * each turn. The constructors read their numbers out of the options and keep no reference to them.
 * A move that returns false makes updateMovement stop the body, so a behaviour that wants to go on
 * must set a velocity and return true. Most of them also test for contact with the hero on the
 * way, which leaves the mark by which the manager lets the monster bite.
 */
#include "battle/monsters/monstermovement.h"

#include "battle/combat/shapearea.h"
#include "battle/effects/areaindicator.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/monsters/surroundings.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/units/gloamrunlayerid.h"

namespace Tavik {

// In table units, for Surround and Dash when the option is left out.
static constexpr float USUAL_DISTANCE = 25;

// An index past the end and a text that is no number both give nothing, so callers need only one
// fallback.
static std::optional<float> numberAt(MovementOptions options, std::size_t index) {
    return index < options.size() ? parseNumber<float>(options[index]) : std::nullopt;
}

// The layer is read once, so the object must be on its final layer before the movement is set.
MonsterMovementBehaviourBase::MonsterMovementBehaviourBase(MonsterUnit& monster)
    : monsterUnit(monster), isGhost(monster.object().layer == GloamrunLayerID::LayerID().GhostLayer) {}

// Without stats the speed is zero, and so the monster does not walk.
Vec2 MonsterMovementBehaviourBase::getVelocityFromDirection(Vec2 direction) const {
    return getVelocityFromDirection(direction, hasStats() ? monsterUnit.statData()->MoveSpeed : 0.0f);
}

// Only the way of the direction counts, not its length, so an offset can be passed as it is. It
// needs the manager of the scene, whose multiplier applies to walks and dashes alike.
Vec2 MonsterMovementBehaviourBase::getVelocityFromDirection(Vec2 direction, float speed) {
    return direction.normalized() *
           (speed * MonsterInstanceManager::instance()->speedMultiplier * DUNGEON_SCALE);
}

bool MonsterMovementBehaviourBase::hasStats() const { return monsterUnit.statData(); }

Vec2 MonsterMovementBehaviourBase::offsetTo(const DamageableUnit& character) const {
    return character.transform().at() - monsterUnit.transform().at();
}

// More than a question: it also sets the monster's isCollidingPlayer, which giveTurn reads.
// Leaving the call out would leave the old mark standing.
bool MonsterMovementBehaviourBase::touches(const DamageableUnit& character) const {
    return monsterUnit.checkAndSetIsCollidingPlayer(touchRadiusOf(character), offsetTo(character));
}

// A body keeps its velocity when it is given none, so who is slowed down to nothing is stopped by hand.
void MonsterMovementBehaviourBase::walk(Vec2 direction) const {
    Vec2 velocity = getVelocityFromDirection(direction);
    if (velocity == Vec2()) monsterUnit.stopMove();
    monsterUnit.movement.moveByVelocity_Rb(velocity, true);
}

bool MonsterMoveIdleBehaviour::move(float, DamageableUnit* characterUnit) {
    if (!characterUnit) return false;
    monsterUnit.lookTarget = characterUnit->position();
    monsterUnit.stopMove();  // from the push that throws everybody back
    return !touches(*characterUnit);
}

bool MonsterMoveFollowPlayerBehaviour::move(float, DamageableUnit* characterUnit) {
    if (!characterUnit) return false;
    monsterUnit.lookTarget = characterUnit->position();
    if (!hasStats() || touches(*characterUnit)) return false;
    Vec2 way = offsetTo(*characterUnit);
    // Ghosts skip the test for obstacles.
    if (!isGhost && monsterUnit.checkIsNotMovable(way)) return false;
    walk(way);
    return true;
}

// Without an angle the offset to the hero is taken here, so the monster must already stand at its
// place. With neither angle nor hero the direction stays zero, and it stands.
MonsterMoveStraightBehaviour::MonsterMoveStraightBehaviour(MonsterUnit& monster, MovementOptions options)
    : MonsterMovementBehaviourBase(monster) {
    if (auto degrees = numberAt(options, 0))
        cachedDir = Vec2::fromAngle(*degrees);
    else if (auto hero = Surroundings::hero())
        cachedDir = offsetTo(*hero).normalized();
    // So far off that it looks the same way wherever it walks; half of the maximum leaves room for
    // sums with its position.
    monster.lookTarget = cachedDir * (std::numeric_limits<float>::max() / 2);
}

bool MonsterMoveStraightBehaviour::move(float, DamageableUnit* characterUnit) {
    if (!hasStats()) return false;
    // The contact is tested before the ghost, so a ghost passes through the hero but is still
    // marked for its bite.
    if (characterUnit && touches(*characterUnit) && !isGhost) return false;
    walk(cachedDir);
    return true;
}

MonsterMoveSurroundBehaviour::MonsterMoveSurroundBehaviour(MonsterUnit& monster, MovementOptions options)
    : MonsterMovementBehaviourBase(monster), distance(numberAt(options, 0).value_or(USUAL_DISTANCE)) {}

bool MonsterMoveSurroundBehaviour::move(float, DamageableUnit* characterUnit) {
    if (!hasStats() || !characterUnit) return false;
    monsterUnit.lookTarget = characterUnit->position();
    if (touches(*characterUnit) && !isGhost) return false;
    // The ring lies at 0.577 of the distance, not at a third: the waves are tuned to that.
    Vec2 offset = offsetTo(*characterUnit);
    float ring = distance * DUNGEON_SCALE;
    // With a scale of a third and a distance of 25 the ring is 8.33 and its square 69.4. The
    // squared offset may then be up to 208.3, which is 14.4 world units. Inside of that it stands,
    // and does not back away.
    if (offset.lengthSquared() * DUNGEON_SCALE <= ring * ring) return false;
    walk(offset);
    return true;
}

MonsterMoveDashBehavior::MonsterMoveDashBehavior(MonsterUnit& monster, MovementOptions options)
    : MonsterMovementBehaviourBase(monster),
      distance(numberAt(options, 0).value_or(USUAL_DISTANCE)),
      dashSpeed(numberAt(options, 1).value_or(0)),
      dashDelay(numberAt(options, 2).value_or(0)),
      dashTimeDuration(numberAt(options, 3).value_or(0)) {}

bool MonsterMoveDashBehavior::move(float deltaTime, DamageableUnit* characterUnit) {
    if (!hasStats() || !characterUnit) return false;
    touches(*characterUnit);  // it bites whom it meets, and is not stopped by that
    Vec2 offset = offsetTo(*characterUnit);
    // On the hero's very spot there is no way to dash along.
    bool isInRange = offset != Vec2() && offset.length() <= distance * DUNGEON_SCALE;
    // Before the timer is tested, so the warning begins in this very turn. If delay and duration
    // are both zero, the timer stays at zero and it merely follows.
    if (dashDir == Vec2() && isInRange) windUp(offset);

    if (dashTimer <= 0) {
        monsterUnit.lookTarget = characterUnit->position();
        dashDir = {};
        walk(offset);
        return true;
    }
    // Settled before the timer goes down, so the result fits what was done in this turn. False
    // during the warning keeps it standing.
    bool isDarting = dashTimer <= dashTimeDuration;
    if (isDarting)
        monsterUnit.movement.moveByVelocity_Rb(getVelocityFromDirection(dashDir, dashSpeed), false);
    dashTimer -= deltaTime;
    return isDarting;
}

// Or it would dart when the band that has shown its way is long gone.
void MonsterMoveDashBehavior::interrupt() {
    dashTimer = 0;
    dashDir = {};
}

void MonsterMoveDashBehavior::windUp(Vec2 offset) {
    dashTimer = dashDelay + dashTimeDuration;
    dashDir = offset;
    Vec2 from = monsterUnit.transform().at(),
         way = getVelocityFromDirection(offset, dashSpeed) * dashTimeDuration;
    // Twice as far as the dash goes, so that the point still lies ahead when it ends.
    monsterUnit.lookTarget = from + way * 2;
    if (dashDelay <= 0) return;  // its band would flicker for one frame

    AreaIndicatorParam band;
    band.setForward(dashDelay, from, from + way, 2 * monsterUnit.colliderRadius(), true);
    if (AreaIndicator::tryShowAtOnce(band, monsterUnit)) return;
    // The band may come later, when the monster is gone. So the entity is captured by value, and a
    // band without a living one goes back at once.
    AreaIndicator::quickShow(band, monsterUnit).onSuccess([entity = monsterUnit.entity](auto& indicator) {
        if (!entity.isValid()) indicator->recycle();
    });
}

MonsterUnit* MonsterComponent::monster() const { return dynamic_cast<MonsterUnit*>(owner.orNull()); }

void MonsterMoveBehaviorComponent::setMovement(MovementType type, MovementOptions movementParams) {
    MonsterUnit& unit = *Ref<MonsterUnit>(monster());
    // The fallback for types that the switch does not replace. Each emplace destroys the behaviour
    // before it, so the pointer into the storage must be set anew every time.
    _movementAction = &_storage.emplace<MonsterMoveFollowPlayerBehaviour>(unit);
    switch (type) {
        case MovementType::Idle:
            _movementAction = &_storage.emplace<MonsterMoveIdleBehaviour>(unit);
            break;
        case MovementType::Straight:
            _movementAction = &_storage.emplace<MonsterMoveStraightBehaviour>(unit, movementParams);
            break;
        case MovementType::Surround:
            _movementAction = &_storage.emplace<MonsterMoveSurroundBehaviour>(unit, movementParams);
            break;
        case MovementType::Dash:
            _movementAction = &_storage.emplace<MonsterMoveDashBehavior>(unit, movementParams);
            break;
        case MovementType::FollowPlayer:
        case MovementType::IdleShoot:  // these have been taken apart before (monsterspawnparam.cpp)
        case MovementType::FollowPlayerShoot:
        case MovementType::StraightShoot:
        case MovementType::SurroundShoot:
        case MovementType::DashShoot:
            break;
    }
}

// The one place where a refused move becomes a stop. A missing behaviour is logged and also ends
// in standing still.
void MonsterMoveBehaviorComponent::updateMovement(float deltaTime, DamageableUnit* characterUnit) {
    if (!_movementAction)
        LogUtil::logError("MonsterMoveBehaviorComponent.updateMovement: _moveAction is missing");
    if (!_movementAction || !_movementAction->move(deltaTime, characterUnit))
        static_cast<MonsterUnit&>(*owner).stopMove();
}

}
