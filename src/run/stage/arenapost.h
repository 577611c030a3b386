#pragma once
// Lets a post of a boss's arena shoot out of the ground when it appears.
#include "core/names.h"
#include "runtime/component.h"

namespace Tavik {

class ArenaPost final : public SceneComponent {
public:
    void onActivated() override;
    void onFrame() override;

private:
    void show() const;
    float _grown = 0;  // from 0 to 1
};

}
