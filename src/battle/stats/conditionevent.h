#pragma once
// What a unit has done and suffered, for the skills that wait for it: "at every tenth kill", "when hurt".
// Counting costs next to nothing while nobody listens.
#include <map>

#include "battle/entities/unitentity.h"
#include "data/records/dynamicskillcondition.h"
#include "reactive/event.h"

namespace Tavik {

struct DynamicSkillCondition::Event {
    struct Param {
        UnitEntity caster;  // whose event it is
        int int1 = 0;       // of a counter: its new value
        int int2 = 0;
        float float1 = 0;  // the damage, or the health gained
        float float2 = 0;  // the multiplier of the damage
    };

    class CounterEvent {
    public:
        int counter = 0;  // since the battle began

        VoEvent<Param>& getEvent();
        bool hasEvent() const { return bool(_event); }
        void fire(UnitEntity caster);
        // Back to 0, and nobody listens any more.
        void reset() { *this = {}; }

    private:
        Ptr<VoEvent<Param>> _event;
    };

    // A counter for every number that is asked for.
    class MultiChannelCounterEvent {
    public:
        CounterEvent& getChannelEvent(int channelId) { return _channels[channelId]; }
        VoEvent<Param>& getChannelSubscribeEvent(int channelId) {
            return getChannelEvent(channelId).getEvent();
        }
        void fire(int channelId, UnitEntity caster) { getChannelEvent(channelId).fire(caster); }
        void reset() { _channels.clear(); }

    private:
        std::map<int, CounterEvent> _channels;
    };

    CounterEvent everyHitCount, everyKillCount, everyPickUpCount;
    CounterEvent everyMainWeaponHitCount, everyMainWeaponKillCount, everyMainWeaponCastCount;
    CounterEvent everyUltimateSkillCastCount, everyCriticalHitCount;
    MultiChannelCounterEvent everyCharacterSkillCastCount;
    VoEvent<Param> OnReceiveDamage, OnReceiveHeal;

    void reset();
};

}
