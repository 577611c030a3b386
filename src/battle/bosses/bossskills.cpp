/*
 * Builds the skills of a boss from the records in his template and casts them by id. On
 * registration each record becomes a deployer, together with its nested ones, and is kept in a map
 * under its skillId. castSkill() looks the deployer up there, and recycling the boss dismisses
 * what his deployers have sent out. The damage side reads its numbers from the same record,
 * through the deployer.
 */
#include "battle/bosses/bossskills.h"

#include "battle/skills/projectilebehaviour.h"
#include "battle/units/gloamrunlayerid.h"

namespace Tavik {

void UnitSkillConfigSO::fields(FieldList& f) {
    // The member has an underscore because "template" is a C++ keyword; the key in the data has
    // none.
    f("skillId", skillId)("template", template_)("damageMultiplier", damageMultiplier);
    f("hitLimit", hitLimit)("hitCooldown", hitCooldown)("hitBox", hitBox);
    f("castFrequency", castFrequency)("castProbability", castProbability)("castDelay", castDelay);
    f("emitCount", emitCount)("emitDelay", emitDelay)("emitMode", emitMode)("emitOrigin", emitOrigin);
    f("emitRandom", emitRandom)("emitRange", emitRange)("coneAngle", coneAngle);
    f("lifetime", lifetime)("projectileSpeed", projectileSpeed)("travelDistance", travelDistance);
    f("positionSpace", positionSpace)("directionSpace", directionSpace)("orbitType", orbitType);
    f("knockBackRange", knockBackRange)("ricochet", ricochet)("combatEffects", combatEffects);
    f("onHit", onHit)("onEmit", onEmit)("onExpire", onExpire);
    f("knockBackSpeed", knockBackSpeed)("hitEffectChance", hitEffectChance);
}

void MonsterSkillConfigHolder::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("skillConfigs", skillConfigs);
}

const UnitSkillConfigSO& BossAttackSkillDeployer::SkillStatProvider::row() const {
    // The cast gives null for a deployer of another kind, and also when there is none, so both
    // cases end in the exception.
    auto* boss = dynamic_cast<const BossAttackSkillDeployer*>(dep);
    if (!boss) throw InvalidOperationException("Only the deployer of a boss can hit as a boss.");
    return *boss->_cacheUnitSkillData;
}

LayerMask BossAttackSkillDeployer::hitLayerMask() const {
    return GloamrunLayerID::maskOf(GloamrunLayerID::LayerID().CharacterLayer);
}

// Point has a behaviour of its own; every other orbit type shares the general projectile one.
Ptr<AttackSkillBehaviour> MonsterSkillDeployerBuilder::getBehaviour(SkillOrbitType type) {
    if (type == SkillOrbitType::Point) return makePtr<PointProjectileAttackSkillBehaviour>();
    return makePtr<ProjectileAttackSkillBehaviour>();
}

Ptr<BossAttackSkillDeployer> MonsterSkillDeployerBuilder::BuildDeployer(
    const Ptr<UnitSkillConfigSO>& unitSkillConfigSo, Ref<Unit> owner) {
    if (!unitSkillConfigSo) {
        LogUtil::logError("Missing Skill Config");
        return {};
    }
    const UnitSkillConfigSO& record = *unitSkillConfigSo;
    auto deployer = makePtr<BossAttackSkillDeployer>();
    deployer->setID(record.skillId);
    // templateSO() and row() dereference this record, so it has to be set before either is used.
    deployer->setCachedSkillData(unitSkillConfigSo);
    deployer->setOwner(owner, {record.skillId, HitChannel::SourceType::Boss});
    deployer->setSkillBehaviour(getBehaviour(record.orbitType));
    // Sub-deployers are built by the same function with the same owner, so they can have their own
    // in turn. The chain of records must end somewhere, or the building would not.
    if (record.onHit) deployer->setSubDeployer(BuildDeployer(record.onHit, owner), SubDeployerType::OnHit);
    if (record.onEmit) deployer->setSubDeployer(BuildDeployer(record.onEmit, owner), SubDeployerType::OnEmit);
    if (record.onExpire)
        deployer->setSubDeployer(BuildDeployer(record.onExpire, owner), SubDeployerType::OnExpire);
    return deployer;
}

void MonsterSkillControlComponent::onRegisterComponent(Unit& boss) {
    auto holder = boss.object().getInChildren<MonsterSkillConfigHolder>();
    // Without a holder the map stays empty, and castSkill() answers false for every id.
    if (!holder) return LogUtil::logError(boss.object().name + " has no MonsterSkillConfigHolder");
    // The check for null comes first because the id is read from the record itself.
    for (auto& record : holder->skillConfigs)
        if (record)
            _deployerMap.add(record->skillId, MonsterSkillDeployerBuilder::BuildDeployer(record, boss));
}

bool MonsterSkillControlComponent::castSkill(const Unit& unit, const std::string& skillId,
                                             Ptr<TransformHolder2D> customHolder2D) {
    auto* deployer = _deployerMap.find(skillId);
    if (!deployer) return false;
    // The deployer gets the holder itself as well as the position it has at this moment.
    auto& pivot = customHolder2D ? customHolder2D : unit.transformHolder;
    (*deployer)->castSkill({pivot, pivot->position});
    return true;
}

void MonsterSkillControlComponent::onUnitRecycling() {
    // Only the deployed shots are dismissed; the deployers stay in the map.
    for (auto& deployer : _deployerMap.values()) deployer->dismissDeployedSkill();
}

}
