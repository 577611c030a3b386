/*
 * Turns one pointer's drag into the deflection of an input control. A press fixes the middle, each
 * drag goes through `follow`, which writes the control and tells the listeners, and the release
 * sets it back to zero. `_pointer` and `_pressTime` together name the press that holds the stick;
 * they outlast hiding, so that `onActivated` can take up the same press again.
 */
#include "battle/input/voscreenjoystick.h"

#include "runtime/canvas/canvas.h"
#include "runtime/input/input.h"
#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace Tavik::Gloamrun {

using runtime::Input, runtime::PointerEvent;

void VoScreenJoyStick::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("m_MovementRange", movementRange)("axisSnapZone", axisSnapZone)("deadZone", deadZone);
    f("m_ControlPath", controlPathInternal);
}

void VoScreenJoyStick::onStarted() {
    if (auto* box = RectTransform::of(transform())) _startPos = box->offset();
}

// It may have been lifted, and even put down elsewhere, while the stick was hidden and heard nothing.
bool VoScreenJoyStick::isHeld() const {
    if (!_pointer) return false;
    auto& pointer = Input::pointer(*_pointer);
    // The same pointer may have been pressed anew; only the time of its press tells the two apart.
    return pointer.isDown && pointer.pressTime == _pressTime;
}

// A pad that moves the same control goes on doing so.
void VoScreenJoyStick::onDeactivated() {
    if (_pointer) Input::set(controlPathInternal, {});
}

void VoScreenJoyStick::onActivated() {
    if (!isHeld()) return _pointer.reset();
    _onPointerDown.fire(_pointerDownPos);
    follow(runtime::Canvas::toCanvas(Input::pointer(*_pointer).position));
}

void VoScreenJoyStick::onPointerPressed(const PointerEvent& event) {
    // A pointer whose release went unheard no longer counts as holding, and so doesn't block this
    // press.
    if (event.button != runtime::PointerButton::Left || isHeld()) return;
    _pointer = event.pointer;
    _pressTime = Input::pointer(event.pointer).pressTime;
    pointerStartPos_Screen = Input::pointer(event.pointer).pressedAt;
    _pointerDownPos = inParent(event.at);
    _onPointerDown.fire(_pointerDownPos);
}

void VoScreenJoyStick::onDragged(const PointerEvent& event) {
    if (event.pointer == _pointer) follow(event.at);
}

void VoScreenJoyStick::follow(Vec2 onCanvas) {
    pointerEndPos_Screen = Input::pointer(*_pointer).position;
    Vec2 value = deflectionOf(inParent(onCanvas) - _pointerDownPos);
    Input::set(controlPathInternal, value);
    _onPointerDrag.fire(value);
}

void VoScreenJoyStick::onPointerReleased(const PointerEvent& event) {
    if (event.pointer != _pointer) return;
    _pointer.reset();
    if (auto* box = RectTransform::of(transform())) box->setOffset(_startPos);
    Input::set(controlPathInternal, {});
    _onPointerUp.fire(pointerEndPos_Screen);
}

Vec2 VoScreenJoyStick::inParent(Vec2 onCanvas) const {
    auto parent = object().parent();
    // Measured in the parent's space, a drag stays the same when a listener moves the stick's own
    // box.
    return parent ? parent->transform().toLocal({onCanvas, 0}).xy() : onCanvas;
}

Vec2 VoScreenJoyStick::deflectionOf(Vec2 drag) const {
    if (movementRange <= 0) return {};
    // Within the range the drag is divided by the range, beyond it by its own length: with 50,
    // (30, 40) gives (0.6, 0.8) and (100, 0) gives (1, 0). The dead zone is tested after snapping:
    // (8, 0) gives 0.16, less than 0.2, and counts as none.
    Vec2 value = drag / std::max(movementRange, drag.length());
    if (std::abs(value.x) < axisSnapZone.x) value.x = 0;
    if (std::abs(value.y) < axisSnapZone.y) value.y = 0;
    return value.lengthSquared() < deadZone * deadZone ? Vec2() : value;
}

}
