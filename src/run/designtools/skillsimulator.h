#pragma once
// Silences the weapons of a hero and lets him fire debug deployers in their place. `arena --skill` uses it.
//
//   simulator.setSkillInfo(row, 0);
//   simulator.init(hero);
//   simulator.simulateSkillBehaviour(deltaTime);  // in every frame
#include "battle/skills/debugdeployer.h"
#include "battle/weapons/weaponinstance.h"

namespace Tavik {

class CharacterUnit;

class DebugSkillDeploySimulator : public SceneComponent {
public:
    bool simulateSkill = true;
    List<Ptr<MainDebugSkillDeployer>> weaponSkillSlots{
        makePtr<MainDebugSkillDeployer>()};  // some may be empty
    Ptr<DungeonWeaponInstance> dummyHolder;
    void fields(FieldList& f);

    int deployersCount() const { return int(weaponSkillSlots.size()); }
    void init(CharacterUnit& debugChar);
    void simulateSkillBehaviour(float deltaTime);
    // An index that there is not is logged as an error.
    void setSkillInfo(const AttackSkillLevelInfo& skillInfo, int deployerIdx);
};

}
