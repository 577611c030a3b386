#pragma once
// How the team gets its dynamic skills: those of supplies, of gear, of the heroes themselves, and ultimates.
#include "battle/entities/unitentity.h"

namespace Tavik {

struct DynamicSkillLevelInfo;
namespace DynamicSkill {
class Deployer;
}

// Keeps the deployers that were made on its behalf.
class IDynamicSkillHolder {
public:
    virtual ~IDynamicSkillHolder() = default;
    virtual void addDynamicSkillDeployer(Ptr<DynamicSkill::Deployer> deployer) = 0;
};

class ITeamSkills {
public:
    // Filled in at the start; using it throws while it is empty.
    static Ptr<ITeamSkills>& current() {
        static auto& skills = *new Ptr<ITeamSkills>;
        return skills;
    }
    virtual ~ITeamSkills() = default;

    // Makes a deployer of that level, hands it to the holder and binds it to the owner.
    virtual void addSkill(IDynamicSkillHolder& holder, UnitEntity owner,
                          const DynamicSkillLevelInfo& info) = 0;
    virtual void unbindSkills(const Ptr<DynamicSkill::Deployer>& deployer, UnitEntity owner) = 0;
    // Those of the skills that the grade has opened.
    virtual void addCharacterSkills(UnitEntity character, int grade, const List<std::string>& skillIds) = 0;
    virtual void addUltimate(UnitEntity character, int grade, const std::string& skillId) = 0;
};

}
