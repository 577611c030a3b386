#pragma once
// A number that the player sets by pulling a handle along a track.
#include "runtime/canvas/controls/selectable.h"
#include "runtime/canvas/controls/signal.h"

namespace runtime {

NAMED_ENUM(TrackDirection, int, LeftToRight, RightToLeft, BottomToTop, TopToBottom);

// What sliders and scroll bars have in common.
class HandleControl : public Selectable {
public:
    HandleControl() { heldScale = 1; }
    void fields(FieldList& f);
    TrackDirection direction = TrackDirection::LeftToRight;
    Ref<RectTransform> handle;  // it travels through the box of its parent
    Signal<float> changed;      // the new value, whoever has set it

    Axis axis() const { return direction >= TrackDirection::BottomToTop ? Axis::Vertical : Axis::Horizontal; }
    Vec2 pointAt(float part) const;  // on the canvas, so far along the track

    int gestures() const override { return PRESS | DRAG; }
    void onPointerPressed(const PointerEvent& event) override { onDragged(event); }
    void onDragged(const PointerEvent& event) override;

protected:
    virtual void pullTo(float part) = 0;
    float partAt(Vec2 onCanvas) const;
    void lay(RectTransform& box, float from, float to) const;  // over that stretch of the track
    bool isReversed() const { return int(direction) % 2; }

private:
    const RectTransform& way() const;
};

class Slider : public HandleControl {
public:
    void fields(FieldList& f);
    Ref<RectTransform> fill;  // reaches from the start of its parent to the handle
    bool wholeNumbers = false;

    float min() const { return _min; }
    float max() const { return _max; }
    float value() const { return _value; }
    // The value stays between the limits, and moves with them where it must.
    void setMin(float min);
    void setMax(float max);
    void setValue(float value);

    void arrange() override;
    bool onNavigated(Vec2 way) override;

private:
    void pullTo(float part) override { setValue(lerp(_min, _max, part)); }
    float _min = 0, _max = 1, _value = 0;
};

}
