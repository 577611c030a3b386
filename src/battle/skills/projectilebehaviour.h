#pragma once
// The two ways in which a skill sends out its projectiles: in a fan from where it is cast, or each right on
// top of somebody in view. A cast may take a while, and several may be under way at once.
#include <array>

#include "battle/combat/requestnumbers.h"
#include "battle/projectiles/projectile.h"
#include "battle/skills/behaviour.h"

namespace Tavik {

class ProjectileAttackSkillBehaviour : public AttackSkillBehaviour {
public:
    ProjectileAttackSkillBehaviour();

    bool castSkill(const CastParam& castParam) override;
    Ptr<AttackSkillBehaviour> clone() const override { return makePtr<ProjectileAttackSkillBehaviour>(); }
    // Ends its casts under way, too.
    void dismissDeployedSkill() override;
    int dismissals() const { return _dismissals; }
    void reset() override;

    // It has a template, numbers and something to send out, and the dice agree.
    bool isAbleToCast() const;
    // Whole degrees between two shots. The first and the last lie on the edges of the cone, unless it is a
    // circle.
    static int getConeAngleStep(float coneAngle, int emitCount);

    void shootProjectile2D(Vec2 spawnPos, const SkillTemplateSO& template_, const TargetInfo& targetInfo,
                           const CastParam& castParam);
    // The number by which targets tell one shot from another.
    int nextProjectileIdx() { return _projectileIndex.next(); }

    // Projectiles that are to vanish when the weapon gets better, at most 32.
    void trackProjectileInstance(Ref<Projectile> projectile, int index);
    void untrackProjectile(Projectile& projectile);

protected:
    // Starts a cast. One that waits ends when its owner leaves, or its deployer is disabled or changes its
    // level.
    virtual void emitRoutine(const CastParam& castParam);

private:
    Ref<Projectile>& trackingSlot(int index) { return _tracked[std::size_t(index) % _tracked.size()]; }
    void warn(const std::string& what) const;

    ProjectileHitCallback _onHitCb;
    ProjectilePlaceCallback _onExpireCb, _onEmitCb;
    Callback<Projectile&> _unTrackCb;
    int _dismissals = 0;
    RequestNumbers _projectileIndex;
    std::array<Ref<Projectile>, 32> _tracked;
};

class PointProjectileAttackSkillBehaviour final : public ProjectileAttackSkillBehaviour {
public:
    Ptr<AttackSkillBehaviour> clone() const override {
        return makePtr<PointProjectileAttackSkillBehaviour>();
    }

protected:
    // Only its dismissal and the owner's leaving end it.
    void emitRoutine(const CastParam& castParam) override;
};

}
