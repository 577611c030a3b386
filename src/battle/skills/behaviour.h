#pragma once
// The part of a deployer that does the casting: it counts the cooldown down, finds targets, and answers what
// happens to its projectiles with sub-casts and effects. How they are sent out is for the kinds to say: see
// projectilebehaviour.h. Make behaviours by makePtr.
#include "battle/combat/targetingstats.h"
#include "battle/skills/deployer.h"

namespace Tavik {

class ICanAutoTarget;
class Projectile;
struct VFXTemplate;

class AttackSkillBehaviour : public std::enable_shared_from_this<AttackSkillBehaviour> {
public:
    using CastParam = Tavik::CastParam;
    virtual ~AttackSkillBehaviour() = default;

    // Whether a cast has begun.
    virtual bool castSkill(const CastParam& castParam) = 0;
    // A fresh one of the same kind.
    virtual Ptr<AttackSkillBehaviour> clone() const = 0;
    virtual void dismissDeployedSkill() {}
    // As it was made: without a deployer, and ready to cast.
    virtual void reset();

    // None once it is gone.
    Ptr<UnitAttackSkillDeployer> deployer() const { return _deployer.lock(); }
    void setDeployer(const Ptr<UnitAttackSkillDeployer>& deployer) { _deployer = deployer; }
    Ref<Unit> getOwner() const;

    float currentCd = 0;  // seconds until the next attempt
    float cooldownDuration() const;
    float getCooldownRatio() const;
    void resetCoolDown() { currentCd = 0; }
    // When the cooldown has run out it tries a cast and starts again, whether that came off or not.
    bool updateBehaviour(float deltaTime);
    virtual bool onUpdateCoolDown(float deltaTime);

    // The angle is that from the owner to the target; without one it is the fallback, or 0.
    TargetInfo getClosetTargetOnScreenAt(Vec2 origin, float fallBackAngle,
                                         Ref<ITargetSceneObject> excludeTarget) const;
    TargetInfo getRandomTargetOnScreen() const;

    // What a shot of the deployer does: damage, a push, and the effects that luck grants.
    static void appendEffect(TargetingStats& targetingStats, const UnitAttackSkillDeployer& deployer);
    static void castSubEmitDeployer(const Ptr<UnitAttackSkillDeployer>& subDeployer, Vec2 spawnPos,
                                    const Ptr<TransformHolder2D>& parent, Ref<ITargetSceneObject> target);

    void onCastEvent(Vec2 pos, const TargetInfo& targetInfo);
    void onEmitEvent(Vec3 spawnPos, Projectile& projectile);
    void onHitEvent(Ref<ITargetSceneObject> hitTarget, Projectile& projectile);
    void onExpireEvent(Vec3 expirePos, Projectile& projectile);

private:
    ICanAutoTarget* autoTargeting() const;
    TargetInfo aimAt(Ref<ITargetSceneObject> target, float fallBackAngle) const;

    std::weak_ptr<UnitAttackSkillDeployer> _deployer;
};

class EmptyAttackSkillBehaviour final : public AttackSkillBehaviour {
public:
    bool castSkill(const CastParam&) override { return false; }
    Ptr<AttackSkillBehaviour> clone() const override { return makePtr<EmptyAttackSkillBehaviour>(); }
};

// Whether two numbers differ by no more than rounding does.
inline bool isApproximately(float a, float b) {
    return std::abs(a - b) <= 1e-6f * std::max(std::abs(a), std::abs(b));
}

}
