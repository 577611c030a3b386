/*
 * Builds a deployer for a skill level, hands it to the holder and starts it, all within the call.
 * The callback comes last, when DefaultOnce actions have already been performed.
 */
#include "battle/dynamicskills/dynamicskillsystem.h"

#include "battle/dynamicskills/deployer.h"

namespace Tavik {

void DynamicSkillSystem::createAddSkillRequest(IDynamicSkillHolder* target, UnitEntity owner, Level info,
                                               const Added& callback) {
    if (!target || !info) return;
    Deployer deployer = addSkill_Internal(target, owner, *info);
    if (callback) callback(target, deployer);
}

void DynamicSkillSystem::createAddSkillRequest(IDynamicSkillHolder* target, UnitEntity owner,
                                               std::span<const Level> infos, const Added& callback) {
    // A null level is skipped and the rest go on: of three levels with one null, two are added,
    // and the callback is called twice.
    for (Level info : infos) createAddSkillRequest(target, owner, info, callback);
}

DynamicSkillSystem::Deployer DynamicSkillSystem::addSkill_Internal(IDynamicSkillHolder* holder,
                                                                   UnitEntity owner,
                                                                   const DynamicSkillLevelInfo& info) {
    if (!holder) return {};
    auto deployer = makePtr<DynamicSkill::Deployer>(info);
    // The holder must have it before it starts, as binding may perform actions at once.
    holder->addDynamicSkillDeployer(deployer);
    deployer->bindOrPerformDefaultConditions(owner);
    return deployer;
}

}
