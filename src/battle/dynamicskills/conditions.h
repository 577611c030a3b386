#pragma once
// When a dynamic skill acts: which event of its owner it listens to, and which of those count.
//
//   auto everyTenthKill = DynamicSkillCondition::Factory::create({Type::EveryKillCount, {"10"}});
#include "battle/stats/conditionevent.h"

namespace Tavik {

namespace DynamicSkill {

using Events = DynamicSkillCondition::Event;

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

// Met by every event of its kind. Of itself it listens to nothing.
class PlainCondition : public ICondition {
public:
    explicit PlainCondition(const DynamicSkillCondition& cell, std::string_view /*traceId*/ = {})
        : _type(cell.type) {}

    bool isMet(const Param&) const override { return true; }
    VoEvent<Param>* getConditionEvent(UnitEntity caster) const final;
    Type type() const final { return _type; }

protected:
    virtual VoEvent<Param>* eventAmong(Events&) const { return nullptr; }

private:
    Type _type;
};

// Met whenever the count since the start of the battle is a multiple of its step. Never with a step of 0, or
// one that cannot be read.
class CountingCondition : public PlainCondition {
public:
    using PlainCondition::PlainCondition;
    bool isMet(const Param& param) const final { return _step != 0 && param.int1 % _step == 0; }

protected:
    // False, and an error in the log, when the cell has no text at that place.
    bool readStep(const DynamicSkillCondition& cell, int place, std::string_view traceId);

    std::int64_t _step = 0;  // wider than the count, so that no remainder overflows
};

template <auto EVENT> class OnCondition final : public PlainCondition {
public:
    using PlainCondition::PlainCondition;

private:
    VoEvent<Param>* eventAmong(Events& events) const override { return &(events.*EVENT); }
};

template <auto COUNTER> class EveryCondition final : public CountingCondition {
public:
    EveryCondition(const DynamicSkillCondition& cell, std::string_view traceId) : CountingCondition(cell) {
        readStep(cell, 0, traceId);
    }

private:
    VoEvent<Param>* eventAmong(Events& events) const override { return &(events.*COUNTER).getEvent(); }
};

// Its cell names a channel, and then the step.
class EveryCharacterSkillCastCountCondition final : public CountingCondition {
public:
    EveryCharacterSkillCastCountCondition(const DynamicSkillCondition& cell, std::string_view traceId);

private:
    VoEvent<Param>* eventAmong(Events& events) const override {
        return &events.everyCharacterSkillCastCount.getChannelSubscribeEvent(channelIdx);
    }
    int channelIdx = 0;
};

using NoneCondition = PlainCondition;
using DefaultOnceCondition = PlainCondition;  // its deployer knows it by its type, and acts at once
using EveryHitCountCondition = EveryCondition<&Events::everyHitCount>;
using EveryKillCountCondition = EveryCondition<&Events::everyKillCount>;
using EveryPickUpCountCondition = EveryCondition<&Events::everyPickUpCount>;
using EveryMainWeaponHitCountCondition = EveryCondition<&Events::everyMainWeaponHitCount>;
using EveryMainWeaponKillCountCondition = EveryCondition<&Events::everyMainWeaponKillCount>;
using EveryMainWeaponCastCountCondition = EveryCondition<&Events::everyMainWeaponCastCount>;
using EveryUltimateSkillCastCountCondition = EveryCondition<&Events::everyUltimateSkillCastCount>;
using EveryCriticalHitCountCondition = EveryCondition<&Events::everyCriticalHitCount>;
using OnReceiveDamageCondition = OnCondition<&Events::OnReceiveDamage>;
using OnReceiveHealCondition = OnCondition<&Events::OnReceiveHeal>;

}

struct DynamicSkillCondition::Factory {
    // `traceId` is for the log. Throws ArgumentOutOfRangeException for a type that there is not.
    static Ptr<DynamicSkill::ICondition> create(const DynamicSkillCondition& condition,
                                                std::string_view traceId = {});
};

}
