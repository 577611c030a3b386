/*
 * Passes time and cast requests on to a deployer's behaviour, and keeps owner, channel and
 * provider the same down the tree of sub-deployers. setOwner walks that tree, and a sub-deployer
 * that is added later gets the owner in setSubDeployer. Disabled or without a behaviour, a
 * deployer answers false to both updating and casting.
 */
#include "battle/skills/deployer.h"

#include "battle/skills/behaviour.h"
#include "battle/units/unit.h"
#include "data/records/unitstat.h"

namespace Tavik {

CastParam::CastParam(Ptr<TransformHolder2D> from, Vec2 castPosition, Ref<ITargetSceneObject> hitTarget)
    : pivot(std::move(from)),
      castPosition(castPosition),
      initialPivotGeneration(pivot ? pivot->generation : 0),
      hitTarget(hitTarget) {}

CastParam CastParam::from(const Unit& caster) {
    return {caster.transformHolder, caster.transformHolder->position};
}

Vec2 CastParam::initialPivotPosition() const {
    if (!pivot) return castPosition;
    // A cast made at generation 3 follows the pivot as long as that is at 3. Once it has moved on
    // to 4, its position belongs to another life, and the place where it was last disabled counts.
    return pivot->generation == initialPivotGeneration ? pivot->position : pivot->lastDisabledPosition;
}

Vec2 CastParam::targetPosition() const {
    return hitTarget ? hitTarget->targetingPosition() : initialPivotPosition();
}

template <class Action> void UnitAttackSkillDeployer::forEachSubDeployer(Action action) const {
    for (auto* sub : {subDeployer_OnEmit.get(), subDeployer_OnHit.get(), subDeployer_OnExpire.get()})
        if (sub) action(*sub);
}

void UnitAttackSkillDeployer::setOwner(Ref<Unit> newOwner, HitChannel channel) {
    // Compared before the channel is overwritten: afterwards the source types would always match,
    // and the provider would never change.
    bool hasItsProvider = skillStat && channel.sourceType == hitChannel.sourceType;
    owner = newOwner;
    hitChannel = channel;
    forEachSubDeployer([&](UnitAttackSkillDeployer& sub) { sub.setOwner(newOwner, channel); });
    if (!hasItsProvider) setSkillStatProvider(channel.sourceType);
}

void UnitAttackSkillDeployer::setSkillStatProvider(HitChannel::SourceType sourceType) {
    skillStat = UnitStat::getSkillStatProvider(sourceType);
    if (skillStat) skillStat->init(*this);
}

void UnitAttackSkillDeployer::setSkillBehaviour(Ptr<AttackSkillBehaviour> newBehaviour) {
    behaviour = std::move(newBehaviour);
    // shared_from_this throws unless a shared pointer already owns the deployer, so a constructor
    // cannot call this. The behaviour keeps only a weak pointer, so the two do not hold each other
    // alive.
    if (behaviour) behaviour->setDeployer(shared_from_this());
}

void UnitAttackSkillDeployer::setSubDeployer(Shared deployer, SubDeployerType type) {
    if (type == SubDeployerType::OnEmit)
        subDeployer_OnEmit = deployer;
    else if (type == SubDeployerType::OnExpire)
        subDeployer_OnExpire = deployer;
    else if (type == SubDeployerType::OnHit)
        subDeployer_OnHit = deployer;
    else
        throw ArgumentOutOfRangeException("type");
    // An empty deployer is allowed and clears the slot. Where there is no owner yet, setOwner will
    // reach the sub-deployer later.
    if (owner && deployer) deployer->setOwner(owner, hitChannel);
}

const AttackSkillLevelInfo& UnitAttackSkillDeployer::currentSkillLevelInfo() const {
    bool isCached = levelPreloadedCache && levelPreloadedCache->skillInfoRef;
    // A deployer without a cache, such as one made by hand, looks its skill up by id at each call.
    auto& skill = isCached ? levelPreloadedCache->skillInfoRef : AttackSkillInfo::manager().get(id);
    return skill->getLevelInfo(currentlevel);
}

bool UnitAttackSkillDeployer::updateSkill(float deltaTime) {
    return Enabled && behaviour && behaviour->updateBehaviour(deltaTime);
}

bool UnitAttackSkillDeployer::castSkill(const CastParam& castParam) {
    return Enabled && behaviour && behaviour->castSkill(castParam);
}

void UnitAttackSkillDeployer::dismissDeployedSkill() {
    if (behaviour) behaviour->dismissDeployedSkill();
    // Each sub-deployer does the same for its own, so a circle among them would never end.
    forEachSubDeployer([](UnitAttackSkillDeployer& sub) { sub.dismissDeployedSkill(); });
}

float UnitAttackSkillDeployer::getCurrentCooldownRatio() const {
    return behaviour ? behaviour->getCooldownRatio() : 0;
}

}
