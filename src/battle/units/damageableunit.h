#pragma once
// A unit that can die. Dying takes a moment of battle time, for the show:
//
//   startDie  ->  onDying, onDieStartEvent  ->  the die delay  ->  onDead
#include "battle/units/targetableunit.h"
#include "reactive/event.h"

namespace Tavik {

class UnitConditionComponentData;
class UnitStatComponentData;

class DamageableUnit : public TargetableUnit {
public:
    struct DieEventData {
        Ref<Unit> murderer;  // may be none; after a delay it is the victim then
        Ref<Unit> victim;
        bool withAnimation = false;
        float dieDelay = 0;
    };

    // None without a valid entity.
    UnitStatComponentData* statData() const;
    UnitConditionComponentData* conditionData() const;

    void setDieDelay(float duration) { _dieDelay = duration; }
    // Without an animation, or without a delay, the unit is dead when this returns.
    void startDie(Ref<Unit> causer, bool withAnimation);
    VoEvent<DieEventData> onDieStartEvent;

    virtual void onDying(const DieEventData& dyingEv) = 0;
    virtual void onDead(const DieEventData& dieEv) = 0;

    // Also drops the listeners, and a death that is under way.
    void clear() override;

private:
    struct StartDieDelay;
    float _dieDelay = 0;
    int _currentDeath = 0;  // a delay that bears another number is void
};

}
