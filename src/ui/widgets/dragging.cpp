/*
 * Reacts to drags on its own object. The merging part finds the outer scroll view at the press,
 * passes it the start, the moves and the end, and then forgets it.
 */
#include "ui/widgets/dragging.h"

#include "runtime/canvas/controls/selection.h"

namespace Tavik::UI {

using runtime::PointerEvent;

void ScrollViewDeselectOnDrag::onDragStarted(const PointerEvent&) { runtime::Selection::select({}); }

void ScrollViewMergeWithParentScrollView::onPotentialDragStarted(const PointerEvent&) {
    // Starts at the parent, so that a scroll view on this very object is not taken for the outer
    // one.
    _parentScrollView = object().parent() ? object().parent()->getInParents<runtime::ScrollView>() : nullptr;
}

void ScrollViewMergeWithParentScrollView::onDragStarted(const PointerEvent& event) {
    _pointer = event.pointer;
    if (_parentScrollView) _parentScrollView->onDragStarted(event);
}

void ScrollViewMergeWithParentScrollView::onDragged(const PointerEvent& event) {
    if (_parentScrollView) _parentScrollView->onDragged(event);
}

void ScrollViewMergeWithParentScrollView::onDragEnded(const PointerEvent& event) {
    // Cleared before the call, so that a later onDeactivated() does not send a second end.
    if (auto outer = std::exchange(_parentScrollView, nullptr)) outer->onDragEnded(event);
}

// A card of a long list may be put away under the finger; the page must not stay held then.
void ScrollViewMergeWithParentScrollView::onDeactivated() {
    PointerEvent end;
    end.pointer = _pointer;
    onDragEnded(end);
}

}
