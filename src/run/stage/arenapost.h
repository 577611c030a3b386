#pragma once
// Lets a post of a boss's arena shoot out of the ground when it appears. Where there is no ground, it stays
// away.
#include "core/names.h"
#include "runtime/component.h"

namespace Tavik {

class ArenaPost final : public SceneComponent {
public:
    void onActivated() override;
    void onFrame() override;

private:
    bool hasGround() const;
    void show() const;
    float _grown = 0;  // from 0 to 1
};

}
