#pragma once
// The picture of the stick on the screen: it jumps under the finger, its knob follows the drag, and both
// return when the finger lifts. While nobody holds it, it is faint, and hides none of the foes beneath it.
// The steering itself is VoScreenJoyStick's.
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

    void onPointerDown(Vec2 startScreenPos) { place(startScreenPos, 1); }
    void onPointerDrag(Vec2 deltaValue);
    void onPointerUp(Vec2) { place(_startPos, AT_REST); }

private:
    static constexpr float AT_REST = 0.35f;
    void place(Vec2 at, float alpha);
    Vec2 _startPos;
};

}
