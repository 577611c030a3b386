/*
 * Runs the condition and action pairs of one skill level. The constructor builds the pairs,
 * binding performs the DefaultOnce ones and registers the others, and each event then passes the
 * cooldown, the condition and the chain limit before its action is performed. The chain's length
 * is shared by all deployers, since one skill's action can set off another's.
 */
#include "battle/dynamicskills/deployer.h"

#include "battle/clock/deadline.h"
#include "data/battle/dynamicskillinfo.h"

namespace Tavik::DynamicSkill {

namespace {

// One action in a chain of actions that set each other off. Once a chain is too long, nothing more is added
// until all of it has ended: two that feed each other would still branch into billions below the limit.
class ChainLink {
public:
    ChainLink() {
        // Links 1 to 32 act; the 33rd cuts the chain. The exchange lets only the first link past
        // the limit write to the log.
        if (++_length > MAX_LENGTH && !std::exchange(_isCut, true))
            LogUtil::logError("Dynamic skills set each other off without end.");
    }
    ~ChainLink() {
        // A refused link is counted down as well, so the length returns to 0 and the next chain
        // starts afresh.
        if (--_length == 0) _isCut = false;
    }
    bool holds() const { return !_isCut; }

private:
    static constexpr int MAX_LENGTH = 32;
    // Plain counters without a lock: events must be fired on one thread.
    static inline int _length = 0;
    static inline bool _isCut = false;
};

}

void ConditionalAction::bindCondition(UnitEntity caster) {
    auto* event = _condition ? _condition->getConditionEvent(caster) : nullptr;
    // The callback holds this object's address, which is why pairs cannot be copied and live
    // behind unique_ptr, where a growing vector does not move them.
    _conditionReg = event ? event->register_({this, &ConditionalAction::conditionalPerform}) : Registration();
}

void ConditionalAction::unbind(UnitEntity owner) {
    // Stops listening first, so that nothing set off by the clearing performs the action again.
    _conditionReg = {};
    if (_action) _action->clear(owner);
}

void ConditionalAction::conditionalPerform(const ICondition::Param& param) {
    if (Time::time() < _nextPerformTimeStamp || !_condition || !_condition->isMet(param)) return;
    ChainLink link;
    if (!link.holds()) return;
    perform(param.caster);
    // Set only after the action, so the cooldown does not hold back events fired while it runs;
    // ChainLink bounds those.
    _nextPerformTimeStamp = deadlineIn(_cooldown);
}

void ConditionalAction::perform(UnitEntity caster) {
    if (_action) _action->perform(caster);
}

Deployer::Deployer(const DynamicSkillLevelInfo& info) : level(info.level) {
    // Three actions, three conditions and two cooldowns give two pairs; the third action is
    // dropped.
    std::size_t complete = std::min({info.action.size(), info.condition.size(), info.cooldown.size()});
    if (info.condition.empty() || info.action.empty())
        LogUtil::logError(formatText("{0} DynamicSkill condition or action is null", info.descriptionId));
    else if (complete < info.action.size())
        LogUtil::logError(formatText("{0} DynamicSkill has an action without a condition or a cooldown",
                                     info.descriptionId));

    for (std::size_t i = 0; i < complete; ++i) {
        auto condition = DynamicSkillCondition::Factory::create(info.condition[i]);
        auto action = DynamicSkillAction::Factory::create(info.action[i]);
        _skillPairs.push_back(std::make_unique<ConditionalAction>(condition, action, info.cooldown[i]));
    }
}

void Deployer::bindOrPerformDefaultConditions(UnitEntity owner) {
    for (auto& pair : _skillPairs) {
        if (pair->conditionType() == ICondition::Type::DefaultOnce)
            pair->perform(owner);
        else
            pair->bindCondition(owner);
    }
}

void Deployer::performAll(UnitEntity caster) {
    for (auto& pair : _skillPairs) pair->perform(caster);
}

void Deployer::unbindSkills(UnitEntity owner) {
    for (auto& pair : _skillPairs) pair->unbind(owner);
}

}
