#pragma once
// A window on a larger box below it, which a finger or the wheel pulls through:
//
//   {"box": "fill", "ScrollView": {"content": "@all"}, "kids": [
//     {"name": "all", "box": ["wide top"], "Column": {}}]}
//
// Content that is smaller than the window stays at the edge at which its box lies.
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/controls/signal.h"
#include "runtime/canvas/gestures.h"

namespace runtime {

class Scrollbar;

class ScrollView : public Clip, public PointerHandler {
public:
    static constexpr int FRAME_ROW = BAND_OTHERS - 1;  // who follows it sees where it has come to

    void fields(FieldList& f);
    Ref<RectTransform> content;
    Ref<RectTransform> viewport;  // none: its own box. Another one needs a Clip of its own
    bool horizontal = false, vertical = true;
    bool isElastic = true;  // a finger can pull it a little beyond its ends
    bool inertia = true;    // it glides on when the finger lets go
    float scrollSensitivity = 1;
    Ref<Scrollbar> horizontalScrollbar, verticalScrollbar;

    Vec2 velocity;         // of the content, units a second; 0 stops it
    Signal<Vec2> changed;  // the normalised position, whoever has moved it

    RectTransform& view() const { return viewport ? *viewport : rectTransform(); }
    bool isDragged() const { return _finger.has_value(); }

    // From 0 at the left and the bottom to 1 at the right and the top. Content that needs no scrolling
    // counts as at the upper left. Setting it stops the gliding.
    Vec2 normalizedPosition() const;
    void setNormalizedPosition(Vec2 position);
    void setNormalizedPosition(Axis axis, float position);
    // Scrolls as little as it takes to show a box of the content, and a bit of what lies beside it.
    void reveal(const RectTransform& box);

    int gestures() const override { return DRAG | WHEEL; }
    void onPotentialDragStarted(const PointerEvent&) override { velocity = {}; }
    void onDragStarted(const PointerEvent& event) override;
    void onDragged(const PointerEvent& event) override;
    void onDragEnded(const PointerEvent& event) override;
    void onScrolled(const PointerEvent& event) override;

    void onStarted() override;
    void onLateFrame() override;  // lets it glide on and spring back
    void onDeactivated() override;
    void arrange() override;  // keeps content that has changed its size within the ends
    void change(CanvasLook& look) const override;

protected:
    // Notes where it stands, and tells if that is another place than the last time.
    void recordPosition();

private:
    // Along one axis, in the units of the view: how far the content's low end lies beyond the view's, and
    // between which values that may be.
    struct Travel {
        float at, least, most;
        float excess() const;
    };
    Travel travel(Axis axis) const;
    bool scrolls(Axis axis) const { return axis == Axis::Horizontal ? horizontal : vertical; }
    Scrollbar* barOf(Axis axis) const;
    void shift(Axis axis, float distance);  // moves the content to the right or up
    void settle(Axis axis) { shift(axis, travel(axis).excess()); }
    void glide(Axis axis, float seconds);

    std::optional<int> _finger;  // the pointer that drags it
    Vec2 _fingerAt;
    Vec2 _pulled;               // by the finger, in this frame
    bool _isLoose[2] = {};      // a finger has moved it, and it has not come to rest yet
    std::optional<Rect> _told;  // the content in the view
};

}
