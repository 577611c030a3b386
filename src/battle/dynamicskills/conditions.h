#pragma once
// When a dynamic skill acts: which event of its owner it listens to, and which of those count.
//
//   auto everyTenthKill = DynamicSkillCondition::Factory::create({Type::EveryKillCount, {"10"}});
#include "battle/stats/conditionevent.h"

namespace Tavik {

namespace DynamicSkill {

class ICondition {
public:
    using Type = DynamicSkillCondition::Type;
    using Param = DynamicSkillCondition::Event::Param;
    virtual ~ICondition() = default;

    virtual bool isMet(const Param& param) const = 0;
    // None for a condition that waits for nothing, and for a caster who counts nothing, such as the team.
    virtual VoEvent<Param>* getConditionEvent(UnitEntity caster) const = 0;
    virtual Type type() const = 0;
};

// Met by every event of its kind.
class PlainCondition : public ICondition {
public:
    explicit PlainCondition(Type type) : _type(type) {}
    bool isMet(const Param&) const override { return true; }
    VoEvent<Param>* getConditionEvent(UnitEntity caster) const override;
    Type type() const override { return _type; }

protected:
    int channelIdx = 0;  // of EveryCharacterSkillCastCount

private:
    Type _type;
};

// Met whenever the count since the start of the battle is a multiple of its step. Never with a step of 0, or
// one that cannot be read.
class CountingCondition final : public PlainCondition {
public:
    CountingCondition(const DynamicSkillCondition& cell, std::string_view traceId);
    bool isMet(const Param& param) const override { return _step != 0 && param.int1 % _step == 0; }

private:
    std::int64_t _step = 0;  // wider than the count, so that no remainder overflows
};

}

struct DynamicSkillCondition::Factory {
    // `traceId` is for the log. Throws ArgumentOutOfRangeException for a type that there is not.
    static Ptr<DynamicSkill::ICondition> create(const DynamicSkillCondition& condition,
                                                std::string_view traceId = {});
};

}
