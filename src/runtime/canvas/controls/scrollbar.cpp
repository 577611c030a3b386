/*
 * Turns a value from 0 to 1 into a stretch of the track for the handle, and a pull at the handle
 * back into a value; setValue tells listeners, show does not.
 */
#include "runtime/canvas/controls/scrollbar.h"

namespace runtime {

Scrollbar::Scrollbar() {
    direction = TrackDirection::BottomToTop;
    isNavigable = false;
}

void Scrollbar::fields(FieldList& f) {
    HandleControl::fields(f);
    f("size", size)("value", _value);
}

void Scrollbar::setValue(float value) {
    value = value > 0 ? std::min(value, 1.0f) : 0;
    if (std::exchange(_value, value) != value) changed.fire(value);
}

void Scrollbar::show(float value, float part) {
    constexpr float SMALLEST = 0.08f;
    _value = std::clamp(value, 0.0f, 1.0f);
    size = std::max(part, SMALLEST);
    arrange();
}

void Scrollbar::arrange() {
    // With value 0.5 and size 0.2 the handle covers 0.4 to 0.6 of the track.
    float start = _value * (1 - size);
    if (handle) lay(*handle, start, start + size);
}

void Scrollbar::change(CanvasLook& look) const {
    HandleControl::change(look);
    look.isHidden |= size >= 1;
}

void Scrollbar::onPointerPressed(const PointerEvent& event) {
    // The grip must be known before the base class runs, since that already pulls. A press beside
    // the handle brings its middle to the finger.
    float fromMiddle = partAt(event.at) - (_value * (1 - size) + size / 2);
    _grip = std::abs(fromMiddle) <= size / 2 ? fromMiddle : 0;
    HandleControl::onPointerPressed(event);
}

void Scrollbar::pullTo(float part) {
    // The reverse of arrange; a handle that fills the track would divide by zero.
    if (size < 1) setValue((part - _grip - size / 2) / (1 - size));
}

}
