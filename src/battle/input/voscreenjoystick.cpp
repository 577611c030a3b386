#include "battle/input/voscreenjoystick.h"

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

// A stick that is hidden under the finger would never hear of the release.
void VoScreenJoyStick::onDeactivated() { Input::set(controlPathInternal, {}); }

// The other buttons of a mouse neither take the stick nor let it go.
static bool steers(const PointerEvent& event) { return event.button == runtime::PointerButton::Left; }

void VoScreenJoyStick::onPointerPressed(const PointerEvent& event) {
    if (!steers(event)) return;
    pointerStartPos_Screen = Input::pointer(event.pointer).pressedAt;
    _pointerDownPos = inParent(event.at);
    _onPointerDown.fire(_pointerDownPos);
}

void VoScreenJoyStick::onDragged(const PointerEvent& event) {
    pointerEndPos_Screen = Input::pointer(event.pointer).position;
    Vec2 value = deflectionOf(inParent(event.at) - _pointerDownPos);
    Input::set(controlPathInternal, value);
    _onPointerDrag.fire(value);
}

void VoScreenJoyStick::onPointerReleased(const PointerEvent& event) {
    if (!steers(event)) return;
    if (auto* box = RectTransform::of(transform())) box->setOffset(_startPos);
    Input::set(controlPathInternal, {});
    _onPointerUp.fire(pointerEndPos_Screen);
}

Vec2 VoScreenJoyStick::inParent(Vec2 onCanvas) const {
    auto parent = object().parent();
    return parent ? parent->transform().toLocal({onCanvas, 0}).xy() : onCanvas;
}

Vec2 VoScreenJoyStick::deflectionOf(Vec2 drag) const {
    if (movementRange <= 0) return {};
    Vec2 value = drag / std::max(movementRange, drag.length());
    if (std::abs(value.x) < axisSnapZone.x) value.x = 0;
    if (std::abs(value.y) < axisSnapZone.y) value.y = 0;
    return value.lengthSquared() < deadZone * deadZone ? Vec2() : value;
}

}
