/*
 * Moves the stick's picture in answer to three pointer events. place serves both ends of a touch:
 * it sets the offset and alpha of the object and centres the knob. In between, onPointerDrag moves
 * only the knob.
 */
#include "run/screens/hud/virtualjoystick.h"

#include "runtime/canvas/canvas.h"
#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace Tavik {

void DungeonVirtualJoyStick::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("joyStick", joyStick)("knob", knob)("knobClamp", knobClamp);
}

void DungeonVirtualJoyStick::onCreated() {
    _startPos = object().rectTransform().offset();
    // The offset must be read before this call, which moves the object to it.
    onPointerUp({});
    if (!joyStick) return LogUtil::logError("Missing VoJoyStick");
    listening += joyStick->registerPointerDown({this, &DungeonVirtualJoyStick::onPointerDown});
    listening += joyStick->registerPointerDrag({this, &DungeonVirtualJoyStick::onPointerDrag});
    listening += joyStick->registerPointerUp({this, &DungeonVirtualJoyStick::onPointerUp});
}

void DungeonVirtualJoyStick::onPointerDrag(Vec2 deltaValue) {
    if (!knob) return;
    // A drag of almost no length has no direction, and could divide by zero below.
    if (deltaValue.lengthSquared() < 1e-10f) return knob->setOffset({});
    // With a range of 80 and a push of 0.5 the knob goes out 80 when clamped, else 40; a push
    // above 1 counts as 1.
    float push = deltaValue.length(), reach = knobClamp ? 1 : std::min(push, 1.f);
    knob->setOffset(deltaValue / push * joyStick->movementRange * reach);
}

void DungeonVirtualJoyStick::place(Vec2 at, float alpha) {
    if (!knob) return;
    if (auto group = object().get<runtime::GroupAlpha>()) group->alpha = alpha;
    object().rectTransform().setOffset(at);
    knob->setOffset({});
}

}
