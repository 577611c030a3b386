/*
 * Packs the debug deployers into a dummy weapon, gives it to the hero while his own weapon control
 * is switched off, and advances it from outside.
 */
#include "run/designtools/skillsimulator.h"

#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/team/characterunit.h"

namespace Tavik {

void DebugSkillDeploySimulator::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("simulateSkill", simulateSkill);
}

void DebugSkillDeploySimulator::init(CharacterUnit& debugChar) {
    dummyHolder = makePtr<DungeonWeaponInstance>("DebugSimulatorWeapon");
    for (int i = 0; i < deployersCount(); ++i) {
        auto& deployer = weaponSkillSlots[i];
        // Empty slots are skipped but still counted: with slots 0 and 2 filled, the IDs end in 0
        // and 2, matching the index setSkillInfo takes.
        if (!deployer) continue;
        deployer->setID("DebugAttackSkillDeployer_" + toText(i));
        deployer->init();
        dummyHolder->registerDeployer(deployer);
    }
    WeaponControlComponent& weapons = *debugChar.weaponControlComp;
    weapons.enabled = false;
    weapons.addRuntimeWeapon(dummyHolder, HitChannel::SourceType::DebugWeapon,
                             HitChannel::SourceType::DebugMainWeapon);
}

void DebugSkillDeploySimulator::simulateSkillBehaviour(float deltaTime) {
    if (simulateSkill && dummyHolder) dummyHolder->update(deltaTime);
}

void DebugSkillDeploySimulator::setSkillInfo(const AttackSkillLevelInfo& skillInfo, int deployerIdx) {
    // With one slot, 0 passes while -1 and 1 are logged. A valid index whose slot is empty does
    // nothing, without a message.
    if (deployerIdx < 0 || deployerIdx >= deployersCount())
        return LogUtil::logError(
            formatText("Invalid deployer index {0} for {1}", deployerIdx, "weaponSkillSlots"));
    if (auto& deployer = weaponSkillSlots[deployerIdx]) deployer->setParamFromInfo(skillInfo);
}

}
