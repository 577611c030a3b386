#pragma once
// On the button that closes a popup: Escape, or the back button of a pad, clicks it where a finger could. So
// only the topmost popup closes, and none that a tutorial or a loading screen covers.
#include "runtime/scene.h"

namespace Tavik {

class EscapeKey : public runtime::SceneComponent {
public:
    void onFrame() override;
};

}
