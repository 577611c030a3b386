#pragma once
// A pooled picture of an effect that several may show at once. It goes back when the last of them lets go.
#include "battle/combat/strictrecyclable.h"

namespace Tavik {

class EffectVisual : public StrictRecyclable {
public:
    void addReference() { ++_refCount; }
    // Lets go once, or for everybody. True when that sent it back.
    bool recycle(bool forced) {
        if (--_refCount > 0 && !forced) return false;
        returnToPool("EffectVisual");
        return true;
    }
    void recycle() override { recycle(false); }

    void start() override {}
    void clear() override { _refCount = 0; }

private:
    int _refCount = 0;
};

}
