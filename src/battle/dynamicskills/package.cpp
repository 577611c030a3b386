/*
 * Connects the team's code to the dynamic skills through the ITeamSkills interface, so that the
 * team need not know the systems behind it. Each method passes its call straight on.
 */
#include "battle/dynamicskills/package.h"

#include "battle/dynamicskills/characterskillsystem.h"
#include "battle/dynamicskills/characterultimatesystem.h"
#include "battle/dynamicskills/deployer.h"
#include "battle/dynamicskills/dynamicskillsystem.h"

namespace Tavik {

namespace {

struct TeamSkills final : ITeamSkills {
    void addSkill(IDynamicSkillHolder& holder, UnitEntity owner, const DynamicSkillLevelInfo& info) override {
        DynamicSkillSystem::createAddSkillRequest(&holder, owner, &info);
    }
    void unbindSkills(const Ptr<DynamicSkill::Deployer>& deployer, UnitEntity owner) override {
        // The deployer must not be null, as it is used without a test.
        deployer->unbindSkills(owner);
    }
    void addCharacterSkills(UnitEntity character, int grade, const List<std::string>& skillIds) override {
        CharacterSkillSystem::createAddSkillRequest(character, grade, skillIds);
    }
    void addUltimate(UnitEntity character, int grade, const std::string& skillId) override {
        CharacterUltimateSystem::createAddUltSkillRequest(character, grade, skillId);
    }
};

}

// Replaces whatever was current, so it has to run before the team adds its first skill.
void registerDynamicSkills() { ITeamSkills::current() = makePtr<TeamSkills>(); }

}
