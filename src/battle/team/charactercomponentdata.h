#pragma once
// What the entity of a hero has beside its stats and its equipment.
#include "battle/equipment/dynamicskillholder.h"
#include "battle/stats/unitconditioncomponentdata.h"
#include "battle/team/characterultimatestate.h"

namespace Tavik {

// The lead's gauge. It starts empty and stays between 0 and its maximum.
class CharacterUltimateComponentData : public UnitComponentData, public IDynamicSkillHolder {
public:
    explicit CharacterUltimateComponentData(float maximum = 0) : maxUltCharge(maximum > 0 ? maximum : 100) {}

    const float maxUltCharge;
    std::optional<CharacterUltimateState> ultimateSkillState;
    Ptr<DynamicSkill::Deployer> ultimateSkillDeployer;
    // The charge and its maximum, at every write.
    VoEvent<float, float> onUltChargeChanged;

    float ultCharge() const { return _ultCharge; }
    bool isUltReady() const { return _ultCharge >= maxUltCharge; }
    void setUltCharge(float newValue) {
        _ultCharge = std::clamp(newValue, 0.f, maxUltCharge);
        onUltChargeChanged.fire(ultCharge(), maxUltCharge);
    }
    void addProgress(float addValue) { setUltCharge(_ultCharge + addValue); }

    void setUltSkillState(CharacterUltimateState state) { ultimateSkillState = std::move(state); }
    void addDynamicSkillDeployer(Ptr<DynamicSkill::Deployer> deployer) override {
        ultimateSkillDeployer = deployer;
    }

private:
    float _ultCharge = 0;
};

// The skills that a hero has opened by his grade.
class CharacterSkillComponentData : public UnitComponentData {
public:
    void addSkill(Ptr<DynamicSkill::Deployer> deployer) { _skills.push_back(std::move(deployer)); }
    const List<Ptr<DynamicSkill::Deployer>>& skills() const { return _skills; }

private:
    List<Ptr<DynamicSkill::Deployer>> _skills;
};

class CharacterConditionComponentData : public UnitConditionComponentData {};

// Marks who collects what lies on the ground.
class CharacterPickUpComponentData : public UnitComponentData {};

}
