#pragma once
// What a skill shoots. It comes from a pool, is armed with a ProjectileParam, and lives by the clock of the
// battle:
//
//   armed  ->  flies, reacts and hits  ->  expires  ->  waits for `recycleDelay`  ->  back in its pool
//
// This base stays where it is and hits nothing; the kinds that move begin with projectilemove.h. It grows
// older in the late frame, so that what is due at age 0 happens in its first frame.
#include "battle/battlerow.h"
#include "battle/combat/kepttarget.h"
#include "battle/combat/shapearea.h"
#include "battle/projectiles/actionevent.h"
#include "battle/units/transformholder2d.h"
#include "data/battle/attackskillinfo.h"
#include "reactive/event.h"

namespace Tavik {

class Projectile;

NAMED_ENUM(LookAtTargetOpt, std::uint8_t, Disabled, SpawnOnly, Continuous);
NAMED_ENUM(OriginOpt, std::uint8_t, Owner, Target, World);
// Flags; files write several of them as their sum. Old age ends a projectile whatever they say.
NAMED_ENUM(ProjectileDestroyCondition, std::uint8_t, Duration = 1, OnReached = 2, OnDamage = 4);
enum class DamageAreaTriggers : std::int32_t { OnDamage, OnDuration };

using ProjectileHitCallback = Callback<Ref<ITargetSceneObject>, Projectile&>;
using ProjectilePlaceCallback = Callback<Vec3, Projectile&>;

// One shot. Lengths are units of the world, but for the hit box.
struct ProjectileParam {
    Vec2 spawnPos, offset;
    Vec2 fallbackPos;  // aimed at without a valid target
    float speed = 0, rotation = 0, lifeTime = 0;
    TargetingStats targetingStats;
    Ref<ITarget> target;

    LayerMask hitLayerMask = 0;
    ShapeArea hitBox;
    ProjectileDestroyCondition destroyCondition{};
    TransformationSpace moveTransformationSpace{};  // Local: it goes along with its pivot
    DirectionType directionSpace{};
    bool inheritPivotRotation = false;
    int maxHitCount = 0;  // 0: any number

    Ptr<TransformHolder2D> pivot;
    Vec2 initialPivotPos;
    int initialPivotGeneration = 0;
    float travelDistance = 0;   // after which it stands still; 0: never
    float emitRangeOffset = 0;  // from the pivot
    RicochetType ricochetType{};

    ProjectilePlaceCallback expireCallback;
    ProjectileHitCallback hitCallback;
    ProjectilePlaceCallback emitCallback;
    std::shared_ptr<void> callbackOwner;  // is kept alive for as long as they can be called
};

class Projectile : public ActionEvent {
public:
    static constexpr auto FRAME_ROW = BattleRow::Projectiles;

    // A shot of a skill replaces the first three.
    float timeToLive = 60;
    ProjectileDestroyCondition destroyCondition = ProjectileDestroyCondition::Duration;
    int maxHitCount = 0;
    LookAtTargetOpt lookAtTarget{};
    bool lookAtXOnly = false;
    OriginOpt origin{};
    float recycleDelay = 0;
    std::vector<ActionEventHolderDelayed> onSpawnEvents;
    std::vector<ActionEventHolder> onExpireEvents;
    void fields(FieldList& f);

    // For the other components of its template; these listeners stay through all its lives.
    VoEvent<> onExpireSceneEvents, onHitSceneEvents;

    // Up to date in every frame, so that other shots can have this one as their pivot.
    const Ptr<TransformHolder2D> transformHolder = makePtr<TransformHolder2D>();
    TargetingStats targetingStats;
    float age() const { return _age; }
    float normalizedAge() const;  // 0 to 1 over its lifetime
    bool pendingRecycle() const { return _pendingRecycle; }

    // For a shot of a skill, and for one that a holder spawns.
    virtual void setParameters(const ProjectileParam& param);
    void setParameters(Vec2 spawnPos, Vec2 offset, float rotation, const TargetingStats& stats,
                       Ref<ITarget> target, Vec2 fallbackPos) override;
    // Called once, when it goes back to its pool.
    void setRecycleCallback(Callback<Projectile&> callback);

    // OnDamage counts a hit, OnDuration sets the lifetime; each only where `destroyCondition` names it.
    virtual void trigger(DamageAreaTriggers id, float param);
    void expire();
    // Goes back in the next late frame, without its reactions.
    void forceRecycle();
    void lookAt(Vec2 position, Vec2 myPosition);

    void getChildActionEvents(std::vector<const ActionEventHolder*>& buffer) const override;
    void start() override;
    void clear() override;
    void onCreated() override;
    void onFrame() override;
    void onLateFrame() override;
    void onDestroyed() override;

protected:
    virtual void onExpire();
    // Follows a valid target, and drops one that is not.
    virtual void updateTargetPos();
    void run(const ActionEventHolder& holder);
    bool endsBy(ProjectileDestroyCondition condition) const;
    // Tells who listens of a hit that the target has taken, and counts it.
    void reportHit(Ref<ITargetSceneObject> target);

    KeptTarget<ITarget> _target;
    Vec2 _targetPos;
    float _extraRotation = 0;
    bool _pendingRecycle = false;

private:
    // The listeners of the present life.
    struct EventBlock {
        std::vector<ProjectileHitCallback> onHitCbEvents;
        std::vector<ProjectilePlaceCallback> onExpireCbEvents;
        std::vector<Callback<Projectile&>> onRecycling;
        std::shared_ptr<void> owner;
        void clear();
    };

    EventBlock _callbacks;
    std::vector<Ref<IStatsConsumer>> _statsConsumers;
    Vec2 _fallbackPos;
    std::size_t _nextSpawnEvent = 0;
    float _age = 0, _recycleTimer = 0;
    int _hits = 0;
};

class ProjectileStatic final : public Projectile {};

// Lives just long enough for its last reaction.
class ProjectileImmediate final : public Projectile {
public:
    void onCreated() override;
};

}
