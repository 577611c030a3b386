/*
 * Lets a deployer fire with numbers that can be changed by hand, starting from a copied table row.
 * A row goes in through setParamFromInfo, which parses the hit box, copies the numbers, starts
 * loading the look and then makes provider and behaviour fit. The provider reads numbers and hit
 * box from the deployer itself, but a new orbit type needs onValidate, since the behaviour is an
 * object of its own. The main deployer first does the same for its sub-deployers.
 */
#include "battle/skills/debugdeployer.h"

#include "battle/skills/deployerfactory.h"
#include "battle/skills/skilltemplate.h"
#include "battle/units/gloamrunlayerid.h"
#include "platform/assets/assetmanager.h"

namespace Tavik {

const DebugAttackSkillDeployer& DebugAttackSkillDeployer::SkillStatProvider::tuned() const {
    // A provider is chosen by source type alone, whatever the class of the deployer, so the class
    // has to be checked here.
    auto* deployer = dynamic_cast<const DebugAttackSkillDeployer*>(dep);
    if (!deployer) throw InvalidOperationException("Only a debug deployer can hit as a debug weapon.");
    return *deployer;
}

DebugAttackSkillDeployer::DebugAttackSkillDeployer(std::string identifier) {
    setID(std::move(identifier));
    // With these a fresh deployer gets a projectile behaviour from init, even before a row has
    // been copied.
    numbers.emitMode = SkillEmitMode::Burst;
    numbers.orbitType = SkillOrbitType::Project;
}

LayerMask DebugAttackSkillDeployer::hitLayerMask() const {
    return GloamrunLayerID::LayerID().MonsterAndGhostAndWallMask;
}

void DebugAttackSkillDeployer::updateBehaviourType() {
    setSkillBehaviour(
        AttackSkillDeployerFactory::tryGetUpdatedSkillBehaviourType(behaviour, numbers.orbitType));
}

void DebugAttackSkillDeployer::ensureStatProvider() {
    // A provider that is already there stays, so one that setOwner chose for another source type
    // is not overwritten.
    if (!skillStat) setSkillStatProvider(HitChannel::SourceType::DebugWeapon);
}

void DebugAttackSkillDeployer::onValidate() {
    ensureStatProvider();
    updateBehaviourType();
}

void DebugAttackSkillDeployer::setParamFromInfo(const AttackSkillLevelInfo& info) {
    // Parsed before the numbers are touched: a malformed command throws here and leaves them as
    // they were.
    hitBox = AttackSkillDeployerFactory::parseAreaCommandString(info.hitBox);
    // Kept over the copy of the whole row: a probability set to 1 by hand is still 1 afterwards.
    float castProbability = numbers.castProbability;
    numbers = info;
    numbers.castProbability = castProbability;
    loadLook(info.templatePath);
    onValidate();
}

void DebugAttackSkillDeployer::loadLook(std::string path) {
    std::ranges::replace(path, '\\', '/');
    AssetManager::loadTemplateAsync<SkillTemplateSO>(path, AssetLoadOption::TrackAssetExist)
        .onSuccess(live(this, [this, path](const Ptr<SkillTemplateSO>& loaded) {
            // A missing template leaves the previous look in place.
            if (!loaded) return LogUtil::logWarning("Failed to load template " + path);
            look = loaded;
            LogUtil::log("<color=#bada55>Deployer Updated</color>");
        }));
}

List<MainDebugSkillDeployer::Sub> MainDebugSkillDeployer::debugSubDeployers() const {
    List<Sub> all;
    for (const Sub& sub : {debugSubDeployerOnEmit(), debugSubDeployerOnHit(), debugSubDeployerOnExpire()})
        if (sub) all.push_back(sub);
    return all;
}

void MainDebugSkillDeployer::init() {
    DebugAttackSkillDeployer::init();
    for (auto& sub : debugSubDeployers()) sub->init();
}

void MainDebugSkillDeployer::onValidate() {
    DebugAttackSkillDeployer::onValidate();
    for (auto& sub : debugSubDeployers()) sub->updateBehaviourType();
}

void MainDebugSkillDeployer::setParamFromInfo(const AttackSkillLevelInfo& info) {
    setSubDeployerParam(debugSubDeployerOnEmit(), info.subEmitter_OnEmit, SubDeployerType::OnEmit);
    setSubDeployerParam(debugSubDeployerOnExpire(), info.subEmitter_OnExpire, SubDeployerType::OnExpire);
    setSubDeployerParam(debugSubDeployerOnHit(), info.subEmitter_OnHit, SubDeployerType::OnHit);
    // Ends in the virtual onValidate, which comes back to this class and finds the sub-deployers
    // already in their slots.
    DebugAttackSkillDeployer::setParamFromInfo(info);
}

void MainDebugSkillDeployer::setSubDeployerParam(Sub subDeployer, const SkillLevelPair& emitterID,
                                                 SubDeployerType type) {
    if (!subDeployer) {
        subDeployer = makePtr<DebugAttackSkillDeployer>(formatText("SubDeployer {0})", type));
        subDeployer->testID = subDeployer->id;
    }
    Info<AttackSkillInfo> skill;
    // An id that the table does not know only disables the sub-deployer. It keeps its old numbers,
    // and a later row can enable it again.
    subDeployer->Enabled = AttackSkillInfo::manager().tryGetValue(emitterID.id, skill);
    if (skill) subDeployer->setParamFromInfo(levelAt(skill->levelInfo, emitterID.level));
    setSubDeployer(subDeployer, type);
    // A new sub-deployer without a table entry has skipped setParamFromInfo and gets its behaviour
    // only here.
    subDeployer->init();
}

}
