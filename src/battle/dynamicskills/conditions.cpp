/*
 * Makes conditions out of table cells and finds the event that each waits for. The factory picks a
 * class by the cell's type, and the constructor reads the numbers it needs from the cell's texts.
 * Later a ConditionalAction asks getConditionEvent() where to listen, and isMet() whether an event
 * counts.
 */
#include "battle/dynamicskills/conditions.h"

#include "battle/stats/unitconditioncomponentdata.h"
#include "data/records/unitstat.h"
#include "data/table/commandstringutil.h"

namespace Tavik {

using namespace DynamicSkill;

VoEvent<ICondition::Param>* PlainCondition::getConditionEvent(UnitEntity caster) const {
    auto* condition = UnitStat::getConditionOf(caster);
    // A null result is no error: bindCondition() then simply registers nothing.
    return condition ? eventAmong(condition->conditionEvent) : nullptr;
}

bool CountingCondition::readStep(const DynamicSkillCondition& cell, int place, std::string_view traceId) {
    // Places count from 0, so a step at place 1 needs a cell of at least two texts.
    if (!CommandStringUtil::checkParam(cell.param, place + 1, cell.type, traceId)) return false;
    // A text that is no number gives step 0 and still returns true: the result tells that there
    // was a text, not that the step is usable.
    _step = runtime::parseNumber<int>(cell.param[place]).value_or(0);
    return true;
}

EveryCharacterSkillCastCountCondition::EveryCharacterSkillCastCountCondition(
    const DynamicSkillCondition& cell, std::string_view traceId)
    : CountingCondition(cell) {
    // For {"2", "5"} the step is 5 and the channel 2, so the condition is met at counts of 5, 10
    // and 15 on that channel.
    if (!readStep(cell, 1, traceId)) return;
    if (auto channel = runtime::parseNumber<int>(cell.param[0])) {
        channelIdx = *channel;
    } else {
        LogUtil::logError("EveryCharacterSkillCastCountCondition : channelIdx is not valid : " +
                          cell.param[0]);
        // channelIdx is still 0 here, and the condition would listen to that channel; a step of 0
        // keeps it from being met there.
        _step = 0;
    }
}

Ptr<ICondition> DynamicSkillCondition::Factory::create(const DynamicSkillCondition& condition,
                                                       std::string_view traceId) {
    // clang-format off
    switch (condition.type) {
        case Type::None:                         return makePtr<NoneCondition>(condition, traceId);
        // The same class as None, and without an event too; only the stored type tells them apart.
        case Type::DefaultOnce:                  return makePtr<DefaultOnceCondition>(condition, traceId);
        case Type::EveryHitCount:                return makePtr<EveryHitCountCondition>(condition, traceId);
        case Type::EveryKillCount:               return makePtr<EveryKillCountCondition>(condition, traceId);
        case Type::EveryPickUpCount:             return makePtr<EveryPickUpCountCondition>(condition, traceId);
        case Type::EveryMainWeaponHitCount:      return makePtr<EveryMainWeaponHitCountCondition>(condition, traceId);
        case Type::EveryMainWeaponKillCount:     return makePtr<EveryMainWeaponKillCountCondition>(condition, traceId);
        case Type::EveryMainWeaponCastCount:     return makePtr<EveryMainWeaponCastCountCondition>(condition, traceId);
        case Type::EveryUltimateSkillCastCount:  return makePtr<EveryUltimateSkillCastCountCondition>(condition, traceId);
        case Type::EveryCharacterSkillCastCount: return makePtr<EveryCharacterSkillCastCountCondition>(condition, traceId);
        case Type::EveryCriticalHitCount:        return makePtr<EveryCriticalHitCountCondition>(condition, traceId);
        // These last two read no step from the cell, so each such event counts.
        case Type::OnReceiveDamage:              return makePtr<OnReceiveDamageCondition>(condition, traceId);
        case Type::OnReceiveHeal:                return makePtr<OnReceiveHealCondition>(condition, traceId);
    }
    // clang-format on
    throw ArgumentOutOfRangeException("type");
}

}
