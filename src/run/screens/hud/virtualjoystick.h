#pragma once
// The picture of the stick on the screen: it jumps under the finger, its knob follows the drag, and both
// return when the finger lifts. The steering itself is VoScreenJoyStick's.
#include "battle/input/voscreenjoystick.h"

namespace Tavik {

class DungeonVirtualJoyStick : public SceneComponent {
public:
    Ref<VoScreenJoyStick> joyStick;
    Ref<RectTransform> knob;
    bool knobClamp = true;  // the knob is at the rim however little the stick is pushed
    void fields(FieldList& f);

    void onCreated() override;
    void onDeactivated() override { onPointerUp({}); }

    void onPointerDown(Vec2 startScreenPos) { place(startScreenPos); }
    void onPointerDrag(Vec2 deltaValue);
    void onPointerUp(Vec2) { place(_startPos); }

private:
    void place(Vec2 at);
    Vec2 _startPos;
};

}
