#pragma once
// Tells when the screen has another size, or less of it is safe to draw on.
#include "core/names.h"
#include "runtime/component.h"

namespace Tavik {

class ZephResolutionManager : public SceneComponent {
public:
    static ZephResolutionManager& instance();
    // A safe area that only grows tells nothing.
    Event<>& onResolutionChange() { return _onResolutionChange; }

    void onCreated() override { record(); }
    void onFrame() override;

private:
    void record();

    Vec2 _size;
    Rect _safeArea;
    SmartEvent<> _onResolutionChange;
};

}
