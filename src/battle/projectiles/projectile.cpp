/*
 * Runs one life of a pooled projectile: setParameters arms it, onFrame runs the events that are
 * due and notices old age, and onLateFrame adds to the age and, once _pendingRecycle is set, waits
 * out the delay and sends it back. Hits come in through reportHit and may end the life early by
 * way of trigger and expire. clear() then drops the callbacks, counters and target of that life.
 */
#include "battle/projectiles/projectile.h"

#include "battle/clock/dungeontime.h"
#include "battle/projectiles/actioneventhandler.h"
#include "battle/space/geometry.h"

namespace Tavik {

// By index: a callback may send the projectile to its pool, which empties the list.
template <class Callbacks, class... Args> static void callAll(const Callbacks& callbacks, Args&&... args) {
    for (std::size_t i = 0; i < callbacks.size(); ++i) callbacks[i](args...);
}

void Projectile::EventBlock::clear() {
    onHitCbEvents.clear();
    onExpireCbEvents.clear();
    onRecycling.clear();
    owner = nullptr;
}

void Projectile::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("timeToLive", timeToLive)("destroyCondition", destroyCondition)("maxHitCount", maxHitCount);
    f("lookAtTarget", lookAtTarget)("lookAtXOnly", lookAtXOnly)("origin", origin);
    f("recycleDelay", recycleDelay)("onSpawnEvents", onSpawnEvents)("onExpireEvents", onExpireEvents);
}

void Projectile::onCreated() {
    // onFrame walks this list once with a rising index, and so needs it in order of delay; the
    // stable sort leaves events of equal delay in the order they were written.
    std::stable_sort(onSpawnEvents.begin(), onSpawnEvents.end(),
                     [](auto& a, auto& b) { return a.delay < b.delay; });
    _statsConsumers = object().getAllInChildren<IStatsConsumer>(true);
    DungeonTime::onDungeonDisable().AddListener({this, &Projectile::forceRecycle}, true);
}

void Projectile::onDestroyed() {
    DungeonTime::onDungeonDisable().RemoveListener({this, &Projectile::forceRecycle});
}

void Projectile::getChildActionEvents(std::vector<const ActionEventHolder*>& buffer) const {
    for (auto& holder : onSpawnEvents) buffer.push_back(&holder);
    for (auto& holder : onExpireEvents) buffer.push_back(&holder);
}

// ---- arming

void Projectile::start() {
    // Undoes the end of the last life, where onLateFrame disabled the component and clear() the
    // transformHolder.
    setEnabled(true);
    transformHolder->setEnabled(true);
}

void Projectile::setParameters(Vec2 spawnPos, Vec2 offset, float rotation, const TargetingStats& stats,
                               Ref<ITarget> target, Vec2 fallbackPos) {
    targetingStats = stats;
    _target = target;
    _targetPos = _fallbackPos = fallbackPos;
    _extraRotation = rotation;
    // Comes before the placing, because OriginOpt::Target and the lookAt below both need the
    // target's position.
    updateTargetPos();

    // With an offset of (1, 0) and an owner at (3, 2), Owner gives (4, 2) and World gives (1, 0).
    Vec2 base = origin == OriginOpt::Owner ? spawnPos : origin == OriginOpt::Target ? _targetPos : Vec2();
    transform().setPosition(base + offset);
    transform().setAngle(rotation);
    for (auto& consumer : _statsConsumers) consumer->setStats(targetingStats);
    if (lookAtTarget != LookAtTargetOpt::Disabled) lookAt(_targetPos, transform().at());
    transformHolder->setFromTransform(transform());
}

void Projectile::setParameters(const ProjectileParam& param) {
    setParameters(param.spawnPos, param.offset, param.rotation, param.targetingStats, param.target,
                  param.fallbackPos);
    timeToLive = param.lifeTime;
    destroyCondition = param.destroyCondition;
    maxHitCount = param.maxHitCount;

    _callbacks.owner = param.callbackOwner;
    // Runs at once, before the expire and hit callbacks are added, and gets the bare spawnPos
    // without the offset.
    if (param.emitCallback) param.emitCallback(param.spawnPos, *this);
    if (param.expireCallback) _callbacks.onExpireCbEvents.push_back(param.expireCallback);
    if (param.hitCallback) _callbacks.onHitCbEvents.push_back(param.hitCallback);
}

void Projectile::setRecycleCallback(Callback<Projectile&> callback) {
    _callbacks.onRecycling.push_back(std::move(callback));
}

// ---- living

void Projectile::onFrame() {
    if (_pendingRecycle) return;
    // Several can be due in one frame: if the age leaps from 0.1 to 0.5, delays of 0.2 and 0.4
    // both run now. The lifetime is tested afterwards, so an event whose delay equals timeToLive
    // still runs.
    while (_nextSpawnEvent < onSpawnEvents.size() && onSpawnEvents[_nextSpawnEvent].delay <= _age)
        run(onSpawnEvents[_nextSpawnEvent++]);

    if (_age >= timeToLive) {
        expire();
    } else if (lookAtTarget == LookAtTargetOpt::Continuous) {
        updateTargetPos();
        lookAt(_targetPos, transform().at());
    }
}

void Projectile::onLateFrame() {
    _age += DungeonTime::deltaTime();
    if (!_pendingRecycle) return;
    _recycleTimer += DungeonTime::deltaTime();
    if (_recycleTimer < recycleDelay) return;
    setEnabled(false);
    recycle();
}

float Projectile::normalizedAge() const { return VoMath::safeDivide(_age, timeToLive); }

void Projectile::updateTargetPos() {
    // A lost target leaves _targetPos at its last place, so the projectile goes on aiming there.
    if (_target && _target->isValid())
        _targetPos = _target->targetingPosition();
    else
        _target = nullptr;
}

void Projectile::lookAt(Vec2 position, Vec2 myPosition) {
    Vec2 direction = position - myPosition;
    if (lookAtXOnly) direction.y = 0;
    transform().setAngle(direction.angle() + _extraRotation);
}

void Projectile::run(const ActionEventHolder& holder) {
    ActionEventHandler::active().doAction(holder, transform().position(), transform().angle(), targetingStats,
                                          _target, DungeonTime::timeScale(), _fallbackPos, false);
}

void Projectile::reportHit(Ref<ITargetSceneObject> target) {
    // A callback may send the projectile to its pool, where clear() lets go of the owner; this
    // copy keeps the owner alive until the loop is through.
    auto keptAlive = _callbacks.owner;
    onHitSceneEvents.fire();
    callAll(_callbacks.onHitCbEvents, target, *this);
    // In the pool _hits is already back at 0; counting now would carry a hit into the next life.
    if (!inPool()) trigger(DamageAreaTriggers::OnDamage, timeToLive);
}

// ---- ending

bool Projectile::endsBy(ProjectileDestroyCondition condition) const {
    return UnsafeEnumExtension::hasFlag(destroyCondition, condition);
}

void Projectile::trigger(DamageAreaTriggers id, float param) {
    if (id == DamageAreaTriggers::OnDuration && endsBy(ProjectileDestroyCondition::Duration))
        timeToLive = param;
    if (id == DamageAreaTriggers::OnDamage && endsBy(ProjectileDestroyCondition::OnDamage))
        if (++_hits >= maxHitCount && maxHitCount != 0) expire();
}

void Projectile::expire() {
    // The flag is set before the reactions run, so one that calls expire() again does not start
    // them twice.
    if (!std::exchange(_pendingRecycle, true)) onExpire();
}

void Projectile::onExpire() {
    auto keptAlive = _callbacks.owner;
    for (auto& holder : onExpireEvents) run(holder);
    onExpireSceneEvents.fire();
    callAll(_callbacks.onExpireCbEvents, transform().position(), *this);
}

void Projectile::forceRecycle() {
    if (inPool() || !enabled()) return;
    _pendingRecycle = true;
    // Counts the wait as over, so that it goes back even if the battle's clock stands still.
    _recycleTimer = recycleDelay;
}

void Projectile::clear() {
    // Comes first, while the listeners can still read the age and stats of the life that ends.
    callAll(_callbacks.onRecycling, *this);
    _callbacks.clear();
    _pendingRecycle = false;
    _age = _recycleTimer = _extraRotation = 0;
    _nextSpawnEvent = 0;
    _hits = 0;
    _target = nullptr;
    _targetPos = {};
    transform().setAngle(0);
    transformHolder->setEnabled(false);
    targetingStats.Dispose();
}

void ProjectileImmediate::onCreated() {
    Projectile::onCreated();
    // Relies on the sorting in the base's onCreated: the last event has the longest delay, so
    // delays of 0.3 and 0.1 give a lifetime of 0.3.
    timeToLive = onSpawnEvents.empty() ? 0 : onSpawnEvents.back().delay;
}

}
