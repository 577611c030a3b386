#include "battle/dynamicskills/conditions.h"

#include "battle/stats/unitconditioncomponentdata.h"
#include "data/records/unitstat.h"
#include "data/table/commandstringutil.h"

namespace Tavik {

using namespace DynamicSkill;

namespace {

using Type = DynamicSkillCondition::Type;
using Events = DynamicSkillCondition::Event;

struct Counter {
    Type type;
    Events::CounterEvent Events::*event;
};
constexpr Counter COUNTERS[] = {
    {Type::EveryHitCount, &Events::everyHitCount},
    {Type::EveryKillCount, &Events::everyKillCount},
    {Type::EveryPickUpCount, &Events::everyPickUpCount},
    {Type::EveryMainWeaponHitCount, &Events::everyMainWeaponHitCount},
    {Type::EveryMainWeaponKillCount, &Events::everyMainWeaponKillCount},
    {Type::EveryMainWeaponCastCount, &Events::everyMainWeaponCastCount},
    {Type::EveryUltimateSkillCastCount, &Events::everyUltimateSkillCastCount},
    {Type::EveryCriticalHitCount, &Events::everyCriticalHitCount},
};

}

VoEvent<ICondition::Param>* PlainCondition::getConditionEvent(UnitEntity caster) const {
    auto* condition = UnitStat::getConditionOf(caster);
    if (!condition) return nullptr;
    Events& events = condition->conditionEvent;
    if (_type == Type::OnReceiveDamage) return &events.OnReceiveDamage;
    if (_type == Type::OnReceiveHeal) return &events.OnReceiveHeal;
    if (_type == Type::EveryCharacterSkillCastCount)
        return &events.everyCharacterSkillCastCount.getChannelSubscribeEvent(channelIdx);
    for (auto& counter : COUNTERS)
        if (counter.type == _type) return &(events.*counter.event).getEvent();
    return nullptr;
}

CountingCondition::CountingCondition(const DynamicSkillCondition& cell, std::string_view traceId)
    : PlainCondition(cell.type) {
    bool hasChannel = cell.type == Type::EveryCharacterSkillCastCount;
    int stepAt = hasChannel ? 1 : 0;
    if (!CommandStringUtil::checkParam(cell.param, stepAt + 1, cell.type, traceId)) return;
    if (hasChannel) {
        auto channel = runtime::parseNumber<int>(cell.param[0]);
        if (!channel) {
            LogUtil::logError("EveryCharacterSkillCastCountCondition : channelIdx is not valid : " +
                              cell.param[0]);
            return;
        }
        channelIdx = *channel;
    }
    _step = runtime::parseNumber<int>(cell.param[stepAt]).value_or(0);
}

Ptr<ICondition> DynamicSkillCondition::Factory::create(const DynamicSkillCondition& condition,
                                                       std::string_view traceId) {
    if (!enumDefined(condition.type)) throw ArgumentOutOfRangeException("type");
    switch (condition.type) {
        case Type::None:
        case Type::DefaultOnce:
        case Type::OnReceiveDamage:
        case Type::OnReceiveHeal:
            return makePtr<PlainCondition>(condition.type);
        default:
            return makePtr<CountingCondition>(condition, traceId);
    }
}

}
