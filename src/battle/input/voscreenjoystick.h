#pragma once
// A stick on the screen: wherever a finger lands on its box is the middle, and a drag from there moves the
// control that it stands for. Other fingers do nothing meanwhile. It draws nothing; its view listens.
#include "reactive/event.h"
#include "runtime/canvas/gestures.h"
#include "runtime/names.h"

namespace Tavik {

namespace Gloamrun {

class VoScreenJoyStick : public SceneComponent, public runtime::PointerHandler {
public:
    float movementRange = 50;  // the drag that pushes it all the way, in the units of its parent
    Vec2 axisSnapZone;         // less than this along an axis counts as none
    float deadZone = 0.2f;
    std::string controlPathInternal = "<Gamepad>/leftStick";
    void fields(FieldList& f);

    // Of the last press and the last drag, in pixels.
    Vec2 pointerStartPos_Screen, pointerEndPos_Screen;

    // They are told: the place in the parent's space; how far it is pushed, up to 1; the last drag in pixels.
    Registration registerPointerDown(Callback<Vec2> callback) { return _onPointerDown.register_(callback); }
    Registration registerPointerDrag(Callback<Vec2> callback) { return _onPointerDrag.register_(callback); }
    Registration registerPointerUp(Callback<Vec2> callback) { return _onPointerUp.register_(callback); }

    void onStarted() override;
    // Hidden, it stands still. Shown again, it goes on under the finger that has held it all the while.
    void onDeactivated() override;
    void onActivated() override;
    int gestures() const override { return PRESS | DRAG; }
    void onPointerPressed(const runtime::PointerEvent& event) override;
    void onDragged(const runtime::PointerEvent& event) override;
    void onPointerReleased(const runtime::PointerEvent& event) override;

private:
    bool isHeld() const;
    void follow(Vec2 onCanvas);
    Vec2 inParent(Vec2 onCanvas) const;
    Vec2 deflectionOf(Vec2 drag) const;

    // Whose press holds it.
    std::optional<int> _pointer;
    double _pressTime = 0;
    Vec2 _startPos, _pointerDownPos;
    VoEvent<Vec2> _onPointerDown, _onPointerDrag, _onPointerUp;
};

// Marks the canvas on which the stick lies.
namespace Core::Util {
class JoyStickCanvas : public SceneComponent {};
}

}

using Gloamrun::VoScreenJoyStick, Gloamrun::Core::Util::JoyStickCanvas;

}
