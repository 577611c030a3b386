#pragma once
// For a button without a look that lies over a picture: the parent of both sinks while it is pressed.
#include "runtime/canvas/controls/selectable.h"
#include "runtime/names.h"

namespace Tavik {

class SinksParent : public SceneComponent, public runtime::PointerHandler {
public:
    static constexpr float HELD_SCALE = 0.95f;

    int gestures() const override { return PRESS; }
    void onPointerPressed(const runtime::PointerEvent&) override {
        if (_sunk || !object().get<runtime::Selectable>()->isUsable()) return;
        _sunk = object().parent()->transform();
        _ownScale = _sunk->localScale();
        _sunk->setLocalScale(_ownScale * HELD_SCALE);
    }
    void onPointerReleased(const runtime::PointerEvent&) override { rise(); }
    void onDeactivated() override { rise(); }

private:
    void rise() {
        if (auto sunk = std::exchange(_sunk, nullptr)) sunk->setLocalScale(_ownScale);
    }

    Ref<Transform> _sunk;
    Vec3 _ownScale;
};

}
