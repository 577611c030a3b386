/*
 * Turns a cast into projectiles, spread over time where needed. castSkill checks that the skill
 * can be cast, then emitRoutine hands a copy of the cast to an errand, a Fan or a Rain, whose step
 * returns false once it is done. Each shot goes through shootProjectile2D, which fills in the
 * parameters and has the active handler spawn the projectile. Behaviour and errand share the count
 * of dismissals: raising it ends the casts under way. Projectiles that an upgrade dismisses are
 * also kept in slots, found by their shot number.
 */
#include "battle/skills/projectilebehaviour.h"

#include "battle/clock/deadline.h"
#include "battle/clock/errands.h"
#include "battle/projectiles/actioneventhandler.h"
#include "battle/skills/skilltemplate.h"
#include "battle/space/geometry.h"
#include "battle/units/unit.h"
#include "runtime/random.h"

namespace Tavik {

static Vec2 originOf(SkillEmitOrigin origin, const CastParam& cast, const TargetInfo& aim) {
    switch (origin) {
        case SkillEmitOrigin::Self:
            return cast.initialPivotPosition();
        case SkillEmitOrigin::Target:
            return aim.target ? aim.target->targetingPosition() : cast.targetPosition();
        case SkillEmitOrigin::HitTarget:
            return cast.targetPosition();
    }
    throw ArgumentOutOfRangeException("emitOrigin");
}

namespace {

// A cast under way: it waits for its delay, then sends out its shots, all at once or one by one. The numbers
// are those of the moment at which it began.
class Volley {
public:
    // Shares ownership of the behaviour, which must itself be held by a shared pointer, so that it
    // outlives a waiting cast. Count, delay and spacing are fixed here, while shootProjectile2D
    // asks for speed and lifetime anew at each shot.
    Volley(ProjectileAttackSkillBehaviour& behaviour, const CastParam& cast)
        : _behaviour(std::static_pointer_cast<ProjectileAttackSkillBehaviour>(behaviour.shared_from_this())),
          _deployer(behaviour.deployer()),
          _owner(_deployer->owner),
          _look(_deployer->templateSO()),
          _cast(cast),
          _count(stat().emitCount()),
          _directionSpace(stat().directionSpace()),
          _castDelay(stat().castDelay()),
          _spacing(stat().emitMode() == SkillEmitMode::Sequence ? stat().emitDelay() : 0) {}

protected:
    const ISkillStatProvider& stat() const { return *_deployer->skillStat; }
    // Its owner has left, maybe to be somebody else by now, or it has been dismissed with what it has sent
    // out.
    bool isCalledOff() const {
        return !_owner || !_owner->object().isActive() || _owner->entity != _caster ||
               _behaviour->dismissals() != _dismissals;
    }

    // Counts this frame as waited.
    bool isDelayed() {
        // The test comes before the addition, so a delay of 0 costs no frame, and the frame that
        // completes the wait still counts as waiting: with a delay of 0.05 and frames of 0.02,
        // three steps wait and the fourth may shoot.
        if (_waited >= _castDelay) return false;
        _waited += DungeonTime::deltaTime();
        return true;
    }
    bool mustWait() const { return Time::time() < _nextShotAt || DungeonTime::isPaused(); }
    void shoot(Vec2 from, const TargetInfo& aim) {
        _behaviour->shootProjectile2D(from, *_look, aim, _cast);
        _nextShotAt = deadlineIn(_spacing);
    }

    // Members are initialised in this order, whatever the constructor says: stat() needs
    // _deployer, _caster needs _owner, and _dismissals needs _behaviour.
    Ptr<ProjectileAttackSkillBehaviour> _behaviour;
    Ptr<UnitAttackSkillDeployer> _deployer;
    Ref<Unit> _owner;
    UnitEntity _caster = _owner ? _owner->entity : UnitEntity();
    Ptr<SkillTemplateSO> _look;
    CastParam _cast;
    int _count, _shot = 0;
    DirectionType _directionSpace;

private:
    int _dismissals = _behaviour->dismissals();
    float _castDelay, _spacing;
    float _waited = 0;
    double _nextShotAt = 0;
};

// Aims once, and spreads its shots over the cone around that.
class Fan : Volley {
public:
    using Volley::Volley;

    bool step() {
        if (isCalledOff() || !_deployer->Enabled || _deployer->currentlevel != _level) return false;
        if (isDelayed()) return true;
        // Aims only after the delay, so the target is chosen when the shooting starts and not at
        // the cast.
        if (!std::exchange(_hasAimed, true)) aim();
        for (; _shot < _count; ++_shot) {
            if (mustWait()) return true;
            emit();
        }
        return false;
    }

private:
    void aim() {
        float facing = _cast.pivot ? _cast.pivot->angle : 0;
        if (_directionSpace == DirectionType::Local)
            _aim.angle = facing;
        else if (_directionSpace == DirectionType::Target || _directionSpace == DirectionType::TargetAlways)
            _aim =
                _behaviour->getClosetTargetOnScreenAt(originOf(_origin, _cast, {}), facing, _cast.hitTarget);
        else if (_directionSpace != DirectionType::World)
            throw ArgumentOutOfRangeException("directionSpace");

        _target = _aim.target;
        _middleAngle = _aim.angle;
        // Without a target this is a point ahead of the origin, so that aimAgain still has
        // something to head for.
        _lastAimedAt = _aim.target ? _aim.target->targetingPosition()
                                   : originOf(_origin, _cast, {}) + _aim.getAngleVector();
    }

    // The shots run from the larger angle down: around 90 degrees, a cone of 60 with four shots
    // gives 120, 100, 80 and 60. A random shot ignores its number and falls anywhere in the cone.
    float nextAngle() const {
        float half = _coneAngle / 2;
        if (stat().emitRandom()) return _middleAngle + AngleExtension::clamp0360(Random::range(-half, half));
        if (_count < 2) return _middleAngle;
        int between = ProjectileAttackSkillBehaviour::getConeAngleStep(_coneAngle, _count);
        return AngleExtension::clamp0360(_middleAngle + half - float(_shot * between));
    }

    void emit() {
        // Time may pass between shots, so the target is taken afresh from _target, which lets go
        // of one that is gone.
        _aim.target = _target;
        _aim.angle = nextAngle();
        Vec2 from = originOf(_origin, _cast, _aim) + _aim.getAngleVector() * (_emitRange * DUNGEON_SCALE);
        // Comes after the starting point is worked out: the shot still leaves from its own place
        // in the fan, and only then turns to the target.
        if (_directionSpace == DirectionType::TargetAlways) aimAgain(from);
        shoot(from, _aim);
    }

    void aimAgain(Vec2 from) {
        _target = _aim.target = _behaviour->getClosetTargetOnScreenAt(from, 0, _cast.hitTarget).target;
        if (_aim.target) _lastAimedAt = _aim.target->targetingPosition();
        _aim.angle = AngleExtension::angle0360(_lastAimedAt - from, {1, 0});
    }

    int _level = _deployer->currentlevel;
    SkillEmitOrigin _origin = stat().emitOrigin();
    float _coneAngle = stat().coneAngle(), _emitRange = stat().emitRange();
    bool _hasAimed = false;
    TargetInfo _aim;
    KeptTarget<ITarget> _target;  // whom it means, until he is dead and gone
    float _middleAngle = 0;
    Vec2 _lastAimedAt;
};

// Drops each shot on anybody in view. One that finds nobody is lost.
class Rain : Volley {
public:
    using Volley::Volley;

    bool step() {
        if (isCalledOff()) return false;
        if (isDelayed()) return true;
        for (; _shot < _count; ++_shot) {
            if (mustWait()) return true;
            TargetInfo aim = _behaviour->getRandomTargetOnScreen();
            if (_directionSpace != DirectionType::Local) aim.angle = 0;
            // A shot without a target sets no new deadline, so the loop goes on to the next one in
            // the same frame.
            if (aim.target) shoot(aim.target->targetingPosition(), aim);
        }
        return false;
    }
};

}

ProjectileAttackSkillBehaviour::ProjectileAttackSkillBehaviour()
    : _onHitCb(this, &AttackSkillBehaviour::onHitEvent),
      _onExpireCb(this, &AttackSkillBehaviour::onExpireEvent),
      _onEmitCb(this, &AttackSkillBehaviour::onEmitEvent),
      _unTrackCb(this, &ProjectileAttackSkillBehaviour::untrackProjectile) {}

// Forgets the tracked projectiles without recycling them. _dismissals keeps its value, since
// waiting casts compare against it: starting again at 0 could make an old count look current.
void ProjectileAttackSkillBehaviour::reset() {
    AttackSkillBehaviour::reset();
    _projectileIndex = {};
    _tracked = {};
}

bool ProjectileAttackSkillBehaviour::isAbleToCast() const {
    auto skill = deployer();
    if (!skill || !skill->templateSO() || !skill->skillStat || skill->skillStat->emitCount() < 1)
        return false;
    // Each call rolls again. castSkill does so itself, so a caller who asks first turns a
    // probability of 0.5 into 0.25. From 1 upwards no random number is drawn.
    float probability = skill->skillStat->castProbability();
    return probability >= 1 || Random::value() <= probability;
}

bool ProjectileAttackSkillBehaviour::castSkill(const CastParam& castParam) {
    if (!isAbleToCast()) return false;
    emitRoutine(castParam);
    return true;
}

void ProjectileAttackSkillBehaviour::emitRoutine(const CastParam& castParam) {
    Errands<Fan>::start(Fan(*this, castParam));
}

void PointProjectileAttackSkillBehaviour::emitRoutine(const CastParam& castParam) {
    Errands<Rain>::start(Rain(*this, castParam));
}

int ProjectileAttackSkillBehaviour::getConeAngleStep(float coneAngle, int emitCount) {
    constexpr float WIDEST = 1e6f;
    if (emitCount <= 1) return 0;
    // A circle has as many gaps as shots, or the last would fall on the first: four shots lie 90
    // degrees apart there, but 60 apart in a cone of 180. Fractions are dropped, so a cone of 100
    // with four shots gives 33.
    int gaps = isApproximately(coneAngle, 360) ? emitCount : emitCount - 1;
    // The clamp keeps the quotient within what an int holds, as converting a larger float is
    // undefined.
    return int(std::clamp(coneAngle / float(gaps), -WIDEST, WIDEST));
}

void ProjectileAttackSkillBehaviour::shootProjectile2D(Vec2 spawnPos, const SkillTemplateSO& template_,
                                                       const TargetInfo& targetInfo,
                                                       const CastParam& castParam) {
    constexpr Vec2 FAR_RIGHT{100, 0};
    auto skill = deployer();
    auto stat = skill->skillStat;
    const ActionEventHolder& holder = template_.actionEventHolder;
    // One number serves twice: it goes out with the shot, and untrackProjectile finds the slot by
    // it, so both uses need the same value.
    int index = nextProjectileIdx();

    ProjectileParam shot{
        .spawnPos = spawnPos,
        .offset = holder.offset,
        .fallbackPos = spawnPos + FAR_RIGHT,
        .speed = stat->projectileSpeed() * DUNGEON_SCALE,
        .rotation = targetInfo.angle + holder.rotation,
        .lifeTime = stat->lifetime(),
        .targetingStats = {skill->owner->entity, skill->owner, index, skill->hitChannel, stat->hitCooldown(),
                           template_.playDefaultHitSound},
        .target = targetInfo.target,
        .hitLayerMask = skill->hitLayerMask(),
        .hitBox = stat->hitBox(),
        .destroyCondition = ProjectileDestroyCondition::OnDamage,
        .moveTransformationSpace = stat->positionSpace(),
        .directionSpace = stat->directionSpace(),
        .inheritPivotRotation = template_.inheritPivotDirection,
        .maxHitCount = stat->hitLimit(),
        .pivot = castParam.pivot,
        .initialPivotPos = originOf(stat->emitOrigin(), castParam, targetInfo),
        .initialPivotGeneration = castParam.initialPivotGeneration,
        .travelDistance = stat->travelDistance() * DUNGEON_SCALE,
        .emitRangeOffset = stat->emitRange() * DUNGEON_SCALE,
        .ricochetType = stat->ricochet(),
        .expireCallback = _onExpireCb,
        .hitCallback = _onHitCb,
        .emitCallback = _onEmitCb,
        .callbackOwner = shared_from_this(),
    };
    appendEffect(shot.targetingStats, *skill);
    onCastEvent(spawnPos, targetInfo);

    auto* handler = GloamrunActionEventHandler::active();
    if (!handler) throw NullReferenceException("No GloamrunActionEventHandler is installed.");
    Ref<Projectile> projectile = handler->spawnProjectile(holder, shot);
    if (stat->dismissOnUpgrade()) trackProjectileInstance(projectile, index);
}

// ---- tracking

void ProjectileAttackSkillBehaviour::warn(const std::string& what) const {
    if (auto skill = deployer()) LogUtil::logWarning(skill->id + what);
}

void ProjectileAttackSkillBehaviour::trackProjectileInstance(Ref<Projectile> projectile, int index) {
    if (!projectile) return;
    // Numbers 5 and 37 share slot 5. The newer projectile takes it, and a dismissal no longer
    // reaches the older one.
    if (std::exchange(trackingSlot(index), projectile)) warn(" tracking buffer might be full");
    projectile->setRecycleCallback(_unTrackCb);
}

void ProjectileAttackSkillBehaviour::untrackProjectile(Projectile& projectile) {
    Ref<Projectile>& slot = trackingSlot(projectile.targetingStats.takeEffectRequestIdx);
    // Clears the slot only if it still holds this projectile; a shot 32 numbers later may have
    // taken it.
    if (slot.orNull() == &projectile)
        slot = nullptr;
    else
        warn(" lost a tracking of " + projectile.object().name);
}

void ProjectileAttackSkillBehaviour::dismissDeployedSkill() {
    // Waiting volleys hold the older count and stop at their next step.
    ++_dismissals;
    for (Ref<Projectile>& slot : _tracked) {
        // Recycling may call untrackProjectile, which expects to find the projectile in its slot,
        // so the slot is cleared only afterwards.
        if (slot) slot->recycle();
        slot = nullptr;
    }
}

}
