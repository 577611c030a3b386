#pragma once
// A switch: each click turns it on or off.
#include "runtime/canvas/controls/selectable.h"
#include "runtime/canvas/controls/signal.h"

namespace runtime {

class Toggle : public Selectable {
public:
    void fields(FieldList& f);
    Ref<SceneObject> whileOn, whileOff;  // each is shown in its state only
    Signal<bool> changed;                // whoever has turned it

    bool isOn() const { return _isOn; }
    void setOn(bool value);

    void arrange() override;
    int gestures() const override { return PRESS | CLICK; }
    void onPointerClicked(const PointerEvent& event) override;
    void onSubmitted() override;

private:
    bool _isOn = false;
};

}
