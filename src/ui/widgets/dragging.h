#pragma once
// What may stand beside a scroll view, and hears its drags.
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/names.h"

namespace Tavik::UI {

// Ends the selection when a drag begins.
class ScrollViewDeselectOnDrag : public SceneComponent, public runtime::PointerHandler {
public:
    int gestures() const override { return DRAG; }
    void onDragStarted(const runtime::PointerEvent&) override;
};

// Passes drags on to the scroll view around it: a shelf that slides sideways lets the page move up and down.
class ScrollViewMergeWithParentScrollView : public SceneComponent, public runtime::PointerHandler {
public:
    int gestures() const override { return DRAG; }
    void onPotentialDragStarted(const runtime::PointerEvent&) override;
    void onDragStarted(const runtime::PointerEvent& event) override;
    void onDragged(const runtime::PointerEvent& event) override;
    void onDragEnded(const runtime::PointerEvent& event) override;
    void onDeactivated() override;

private:
    Ref<runtime::ScrollView> _parentScrollView;  // from the press to the end of its drag
    int _pointer = 0;
};

}
