#pragma once
// A piece of the battle's rules that works on components, not on things in the scene. There is one of each
// class in a battle: made and initialised when it is built, enabled while it runs, disposed when it is torn
// down.
#include "battle/events/subscription.h"

namespace Tavik {

struct UnitWorld;

class UnitSystem {
public:
    virtual ~UnitSystem() = default;

    virtual void initialize(UnitWorld&) {}
    // Enabling ends all subscriptions first. Disabling ends none: a handler that must keep quiet asks
    // `enable`.
    void setEnable(bool isEnable) {
        enable = isEnable;
        if (!isEnable) return onDisable();
        std::exchange(_disposableBag, {}).Dispose();
        onEnable();
    }
    // Ends the subscriptions and resets it, once.
    virtual void Dispose() {
        if (std::exchange(isDisposed, true)) return;
        _disposableBag.Dispose();
        reset();
    }
    virtual void reset() {}

    bool enable = false, isDisposed = false;

protected:
    virtual void onEnable() {}
    virtual void onDisable() {}

    CompositeDisposable _disposableBag;
};

// For a system that has work in every frame of combat.
class IUnitUpdateSystem {
public:
    virtual ~IUnitUpdateSystem() = default;
    virtual void update(float deltaTime) = 0;
};

}
