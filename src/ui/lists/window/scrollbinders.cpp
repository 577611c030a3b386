/*
 * Tells the logic behind a grid how many cells fit in its scroll view, and when scrolling comes to
 * the last page. The frame hook compares the view's size with the last one it reported, passes on
 * the new count and then scrolls to the beginning. Scroll events go another way: a new position is
 * compared with the one before it, so a threshold counts once, as it is crossed. A second binder
 * shifts itself by whole cells.
 */
#include "ui/lists/window/scrollbinders.h"

#include <algorithm>

#include "runtime/canvas/controls/scrollbar.h"

namespace Tavik {

using runtime::along, runtime::Axis, runtime::TrackDirection;

void ViewScrollCallbackBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myScrollRect", myScrollRect)("myGridLayout", myGridLayout);
}

void ViewScrollCallbackBinder::onCreated() {
    if (!myScrollRect) myScrollRect = object().getInParents<runtime::ScrollView>();
    if (!myGridLayout) myGridLayout = object().getInParents<runtime::Grid>();
    listening += myScrollRect->changed.listen({this, &ViewScrollCallbackBinder::trackScrollValueChange});
}

void ViewScrollCallbackBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor<Callback<int>>("scrollGetItemCountCallback",
                           [this](Callback<int> tell) { _itemCountCallback = tell; });
}

void ViewScrollCallbackBinder::onFrame() {
    Rect viewport = myScrollRect->view().rect();
    // Without a callback the size is not stored, so one that comes late still gets its first
    // count. The call may end this binder, hence the look at isAlive() below.
    if (!_itemCountCallback || viewport == _viewportRect) return;
    _viewportRect = viewport;
    _itemCountCallback(calculateItemsPerPage());
    if (isAlive()) resetScrollPositions();
}

int ViewScrollCallbackBinder::calculateItemsPerPage() const {
    auto& grid = *myGridLayout;
    // A row of n cells has n - 1 gaps, so one gap is added to the room. A view of 600 with padding
    // 20, cells of 100 and gaps of 20 holds 600 / 120 = 5; without that gap it would be 4.
    Vec2 room = myScrollRect->view().size() - grid.padding.total() + grid.gap;
    int cells = 1;
    for (Axis axis : runtime::BOTH_AXES)
        if (float step = along(grid.cell + grid.gap, axis); step > 0)
            cells *= static_cast<int>(std::clamp((along(room, axis) + 0.001f) / step, 1.0f, 10000.0f));
    return cells;
}

ViewScrollCallbackBinder::Bar ViewScrollCallbackBinder::barOf(Axis axis) const {
    auto& scroll = *myScrollRect;
    bool isVertical = axis == Axis::Vertical;
    if (auto bar = isVertical ? scroll.verticalScrollbar : scroll.horizontalScrollbar)
        return {bar->size,
                bar->direction == (isVertical ? TrackDirection::BottomToTop : TrackDirection::RightToLeft)};
    float window = along(scroll.view().size(), axis), all = along(scroll.content->size(), axis);
    return {all > window ? window / all : 1, isVertical};
}

void ViewScrollCallbackBinder::resetScrollPositions() {
    myScrollRect->setNormalizedPosition(
        {float(barOf(Axis::Horizontal).beginsAtOne), float(barOf(Axis::Vertical).beginsAtOne)});
}

void ViewScrollCallbackBinder::trackScrollValueChange(Vec2 scrollPos) {
    Vec2 before = std::exchange(_lastScrollPos, scrollPos);
    if (myScrollRect->horizontal) checkHorizontal(scrollPos.x, before.x);
    // The call for the horizontal axis can take the scroll view away.
    if (myScrollRect && myScrollRect->vertical) checkVertical(scrollPos.y, before.y);
}

// With size 0.25 and a beginning at one, a move from 0.3 to 0.2 crosses 0.25 and calls; the next,
// from 0.2 to 0.1, does not. Where the beginning is at 0, the call comes on rising past 0.75.
void ViewScrollCallbackBinder::check(Axis axis, float newPos, float oldPos) {
    if (Bar bar = barOf(axis); bar.beginsAtOne)
        checkPosition(bar.size, newPos, oldPos);
    else
        checkPosition(1 - bar.size, oldPos, newPos);
}

void ViewScrollCallbackBinder::checkPosition(float targetPos, float lower, float higher) {
    if (lower <= targetPos && targetPos < higher)
        callAs(Sender(calculateItemsPerPage()), "scrollExpandCallback");
}

// ---- turning by cells

void ViewGridScrollBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myGrid", myGrid)("scrollX", scrollX)("scrollY", scrollY);
}

void ViewGridScrollBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("scrollValue", &ViewGridScrollBinder::scrollToChild);
}

void ViewGridScrollBinder::scrollToChild(int childIndex) {
    if (!isThere(myGrid, "Grid")) return;
    Vec2 way = (myGrid->cell + myGrid->gap) * float(childIndex);
    rectTransform().setOffset({scrollX ? way.x : 0, scrollY ? way.y : 0});
}

}
