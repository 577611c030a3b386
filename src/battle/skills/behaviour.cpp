/*
 * Runs the cooldown of a skill, aims its casts and carries out what its projectiles set off.
 * updateBehaviour() counts down and casts when the time is up; the aiming methods turn the owner's
 * choice of target into a target with an angle; the event methods cast sub-skills and show
 * effects. All of them reach the skill through deployer(), which can be null once reset() has let
 * go of it.
 */
#include "battle/skills/behaviour.h"

#include "battle/effects/vfxmanager.h"
#include "battle/projectiles/projectile.h"
#include "battle/skills/skilltemplate.h"
#include "battle/space/geometry.h"
#include "battle/units/targetableunit.h"
#include "data/battle/attackskillinfoextension.h"
#include "runtime/random.h"

namespace Tavik {

void AttackSkillBehaviour::reset() {
    _deployer.reset();
    resetCoolDown();
}

Ref<Unit> AttackSkillBehaviour::getOwner() const {
    auto skill = deployer();
    return skill ? skill->owner : nullptr;
}

// ---- the cooldown

float AttackSkillBehaviour::cooldownDuration() const {
    auto skill = deployer();
    return skill && skill->skillStat ? skill->skillStat->castFrequency() : 0;
}

float AttackSkillBehaviour::getCooldownRatio() const {
    // With 3 seconds left of 10 this is 0.7; it reaches 1 when the skill is ready.
    return 1 - VoMath::safeDivide(currentCd, cooldownDuration());
}

bool AttackSkillBehaviour::updateBehaviour(float deltaTime) {
    auto skill = deployer();
    if (!skill || !skill->skillStat) return false;
    // The flag is tested first, so a skill that does not recover by time never has its cooldown
    // counted down here. The result tells whether a cast took place in this call.
    return AttackSkillInfoExtension::hasFlag(skill->skillStat->coolDownRecoveryType(),
                                             CoolDownRecoveryType::ByTime) &&
           onUpdateCoolDown(deltaTime);
}

bool AttackSkillBehaviour::onUpdateCoolDown(float deltaTime) {
    currentCd -= deltaTime;
    if (currentCd > 0) return false;
    auto owner = getOwner();
    bool hasCast = owner && castSkill(CastParam::from(*owner));
    // The cooldown starts over even if the cast failed or there was no owner. Its length is read
    // after the cast, and time overshot is dropped: with 0.1 left and a step of 0.25, the next one
    // still runs in full.
    currentCd = cooldownDuration();
    return hasCast;
}

// ---- aiming

ICanAutoTarget* AttackSkillBehaviour::autoTargeting() const {
    Unit* owner = getOwner().orNull();
    auto* targeting = dynamic_cast<ICanAutoTarget*>(owner);
    // A missing owner gives null in silence; only an owner of the wrong kind is logged.
    if (owner && !targeting) LogUtil::logWarning(typeName(typeid(*owner)) + " is not ICanAutoTarget!");
    return targeting;
}

TargetInfo AttackSkillBehaviour::aimAt(Ref<ITargetSceneObject> target, float fallBackAngle) const {
    if (!target) return {nullptr, fallBackAngle};
    // Measured from the owner, who must exist whenever there is a target. The callers here get
    // their target from that same owner.
    Vec2 way = target->targetingPosition() - getOwner()->position().xy();
    return {target, AngleExtension::angle0360(way, {1, 0})};
}

// The origin only decides which target is the closest. The angle still runs from the owner to that
// target, even when the search starts elsewhere.
TargetInfo AttackSkillBehaviour::getClosetTargetOnScreenAt(Vec2 origin, float fallBackAngle,
                                                           Ref<ITargetSceneObject> excludeTarget) const {
    auto* targeting = autoTargeting();
    return aimAt(targeting ? targeting->getClosestTarget(origin, excludeTarget) : nullptr, fallBackAngle);
}

TargetInfo AttackSkillBehaviour::getRandomTargetOnScreen() const {
    auto* targeting = autoTargeting();
    return aimAt(targeting ? targeting->getRandomTarget(nullptr) : nullptr, 0);
}

// ---- what projectiles do

void AttackSkillBehaviour::appendEffect(TargetingStats& targetingStats,
                                        const UnitAttackSkillDeployer& deployer) {
    // The deployer passed in must have its skillStat set.
    const ISkillStatProvider& stat = *deployer.skillStat;
    targetingStats.addDamage(stat.damageMultiplier());
    if (float range = stat.knockBackRange(); range > 0)
        targetingStats.addEffect(HitEffect::EffectType::KnockBack, range * DUNGEON_SCALE, 0);

    if (stat.combatEffects().empty()) return;
    float luck = Random::value();  // one draw for them all
    // Sharing the draw ties the effects together: at 0.3, chances of 0.5 and 0.4 both land and 0.2
    // does not, so a rarer effect comes only along with the likelier ones. A chance of 1 has its
    // own test, because a draw of 1 would fail the strict comparison.
    for (auto& effect : stat.combatEffects())
        if (effect.chance > luck || isApproximately(effect.chance, 1))
            targetingStats.addEffect(effect.type, effect.value, effect.duration);
}

void AttackSkillBehaviour::castSubEmitDeployer(const Ptr<UnitAttackSkillDeployer>& subDeployer, Vec2 spawnPos,
                                               const Ptr<TransformHolder2D>& parent,
                                               Ref<ITargetSceneObject> target) {
    // A skill without a sub-skill for the event passes null, and nothing happens.
    if (subDeployer) subDeployer->castSkill({parent, spawnPos, target});
}

// As large as the hit box and turned like the projectile, where the effect cares.
static void showEffect(const UnitAttackSkillDeployer& skill, VFXTemplate SkillTemplateSO::*effect, Vec3 at,
                       const Projectile& projectile) {
    // The member pointer lets hits and expiry share this code. The stat is needed as well as the
    // template, because the size comes from its hit box.
    auto look = skill.templateSO();
    if (!look || !skill.skillStat || !((*look).*effect).assetTemplate) return;
    Vec3 size = skill.skillStat->hitBox().getDungeonScaled(1);
    VFXmanager::emit({at, size, projectile.transform().angle(), (*look).*effect});
}

void AttackSkillBehaviour::onCastEvent(Vec2 pos, const TargetInfo& targetInfo) {
    if (auto look = deployer()->templateSO())
        VFXmanager::emit({pos, Vec3(), targetInfo.angle, look->onCastEffectTemplate});
}

void AttackSkillBehaviour::onEmitEvent(Vec3 spawnPos, Projectile& projectile) {
    // The projectile's own holder becomes the parent, so the sub-skill has the projectile as its
    // pivot rather than the owner.
    if (auto skill = deployer())
        castSubEmitDeployer(skill->subDeployer_OnEmit, spawnPos.xy(), projectile.transformHolder, nullptr);
}

void AttackSkillBehaviour::onHitEvent(Ref<ITargetSceneObject> hitTarget, Projectile& projectile) {
    auto skill = deployer();
    // A target no longer valid after the hit brings neither sub-skill nor effect.
    if (!skill || !hitTarget || !hitTarget->isValid()) return;
    // The sub-skill starts where the projectile is, while the effect below appears on the target.
    castSubEmitDeployer(skill->subDeployer_OnHit, projectile.transform().at(), projectile.transformHolder,
                        hitTarget);
    showEffect(*skill, &SkillTemplateSO::hitTemplate, hitTarget->targetingPosition(), projectile);
}

void AttackSkillBehaviour::onExpireEvent(Vec3 expirePos, Projectile& projectile) {
    auto skill = deployer();
    if (!skill) return;
    // Uses the position handed in, not the projectile's current one, for both the sub-skill and
    // the effect.
    castSubEmitDeployer(skill->subDeployer_OnExpire, expirePos.xy(), projectile.transformHolder, nullptr);
    showEffect(*skill, &SkillTemplateSO::expireTemplate, expirePos, projectile);
}

}
