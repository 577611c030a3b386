/*
 * Translates between points on the canvas and parts of a track, for any of the four directions,
 * and builds the slider on it. A press or drag becomes a part, pullTo makes a value of it, and
 * setValue limits and tells it; arrange lays out handle and fill from the value.
 */
#include "runtime/canvas/controls/slider.h"

namespace runtime {

void HandleControl::fields(FieldList& f) {
    Selectable::fields(f);
    f("direction", direction)("handle", handle);
}

const RectTransform& HandleControl::way() const {
    return handle ? handle->object().parent()->rectTransform() : rectTransform();
}

float HandleControl::partAt(Vec2 onCanvas) const {
    Rect all = way().rect();
    float part = along(way().toLocal(onCanvas).xy() - all.min(), axis()) / along(all.size(), axis());
    // Can lie below 0 or above 1 when the finger leaves the track; limiting is left to those who
    // use it.
    return isReversed() ? 1 - part : part;
}

Vec2 HandleControl::pointAt(float part) const {
    Rect all = way().rect();
    Vec2 place{0.5f, 0.5f};
    along(place, axis()) = isReversed() ? 1 - part : part;
    return way().toWorld(all.min() + all.size() * place).xy();
}

void HandleControl::lay(RectTransform& box, float from, float to) const {
    // Reversed, the stretch is mirrored and its ends change places: 0 to 0.3 becomes 0.7 to 1.
    isReversed() ? span(box, axis(), 1 - to, 1 - from) : span(box, axis(), from, to);
}

void HandleControl::onDragged(const PointerEvent& event) {
    if (event.button == PointerButton::Left && isUsable()) pullTo(partAt(event.at));
}

// ---- sliders

void Slider::fields(FieldList& f) {
    HandleControl::fields(f);
    f("fill", fill)("wholeNumbers", wholeNumbers)("min", _min)("max", _max)("value", _value);
}

void Slider::setMin(float min) {
    _min = min;
    // Sets the value again to bring it within the new limits; listeners hear of it only if it had
    // to move.
    setValue(_value);
}

void Slider::setMax(float max) {
    _max = max;
    setValue(_value);
}

void Slider::setValue(float value) {
    if (wholeNumbers) value = std::round(value);
    // Rounding came before, so a limit that is not whole still holds. A maximum below the minimum
    // counts as the minimum, and NaN ends there too.
    value = value > _min ? std::min(value, std::max(_min, _max)) : _min;
    if (std::exchange(_value, value) != value) changed.fire(value);
}

void Slider::arrange() {
    float part = _max > _min ? (_value - _min) / (_max - _min) : 0;
    if (fill) lay(*fill, 0, part);
    if (handle) lay(*handle, part, part);
}

bool Slider::onNavigated(Vec2 way) {
    float steps = along(way, axis()) * (isReversed() ? -1 : 1);
    // Arrows across the track are not kept, so they move the selection on. Along it they are kept
    // even at an end.
    if (steps == 0 || !isUsable()) return false;
    setValue(_value + steps * (wholeNumbers ? 1 : (_max - _min) / 10));
    return true;
}

}
