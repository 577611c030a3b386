#pragma once
// One level of a dynamic skill at work on one unit: pairs of "whenever this happens, do that". It listens for
// as long as somebody keeps it; DynamicSkillSystem makes one and hands it to its keeper.
#include "battle/dynamicskills/actions.h"
#include "battle/dynamicskills/conditions.h"

namespace Tavik {

struct DynamicSkillLevelInfo;

namespace DynamicSkill {

class ConditionalAction {
public:
    // The first two may be none.
    ConditionalAction(Ptr<ICondition> condition, Ptr<IAction> action, float cooldown)
        : _cooldown(cooldown), _condition(std::move(condition)), _action(std::move(action)) {}
    ConditionalAction(const ConditionalAction&) = delete;

    ICondition::Type conditionType() const {
        return _condition ? _condition->type() : ICondition::Type::None;
    }
    void bindCondition(UnitEntity caster);
    void unbind(UnitEntity owner);

    // An event that comes during the cooldown is lost. An action may set off others, and itself: a chain that
    // does not end is cut, with an error in the log.
    void conditionalPerform(const ICondition::Param& param);
    void perform(UnitEntity caster);

private:
    float _cooldown;
    Ptr<ICondition> _condition;
    Ptr<IAction> _action;
    double _nextPerformTimeStamp = 0;
    Registration _conditionReg;
};

class Deployer {
public:
    // An action that lacks its condition or its cooldown is logged and left out.
    explicit Deployer(const DynamicSkillLevelInfo& info);

    const int level;

    // What is to happen once happens now; all else begins to listen.
    void bindOrPerformDefaultConditions(UnitEntity owner);
    // Whatever the conditions and cooldowns say: the way of ultimates.
    void performAll(UnitEntity caster);
    void unbindSkills(UnitEntity owner);

private:
    std::vector<std::unique_ptr<ConditionalAction>> _skillPairs;
};

}

}
