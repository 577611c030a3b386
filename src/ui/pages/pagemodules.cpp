/*
 * Turns pages by finger and by timer, each a module that PageScroller sets up anew at every reset.
 * A drag halts the running slide and ends in a new one, to a neighbour after a quick swipe or else
 * to the nearest page. The timer slides on from the current page.
 */
#include "ui/pages/pagemodules.h"

#include "runtime/time/time.h"
namespace Tavik {

using runtime::PointerEvent;

// ---- by finger

void ScrollRectPageScroller::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("fastSwipeThresholdTime", fastSwipeThresholdTime)("fastSwipeThresholdDistance",
                                                        fastSwipeThresholdDistance);
}

void ScrollRectPageScroller::onCreated() {
    pageScroller().setContainer(scrollView().content);
    pageScroller().setViewportRect(scrollView().view());
}

void ScrollRectPageScroller::setup() {
    auto& pages = pageScroller();
    _fastSwipeThresholdMaxLimit = int(pages.horizontal() ? pages.viewportWidth() : pages.viewportHeight());
}

void ScrollRectPageScroller::onDragStarted(const PointerEvent&) {
    pageScroller().PauseLerp();
    // The first move fills it, so a drag that ends without one is no swipe.
    _start.reset();
}

void ScrollRectPageScroller::onDragged(const PointerEvent&) {
    auto& pages = pageScroller();
    if (_start)
        pages.SetPageSelection(pages.GetNearestPage());
    else
        _start = Start{Time::unscaledTime(), pages.container()->offset()};
}

void ScrollRectPageScroller::onDragEnded(const PointerEvent&) {
    auto& pages = pageScroller();
    auto start = std::exchange(_start, {});
    if (start && Time::unscaledTime() - start->time < fastSwipeThresholdTime) {
        Vec2 way = pages.container()->offset() - start->position;
        // Going on pulls the container left (x falls) or up (y grows). From x = 0 to -150 within
        // 0.2 s, onwards is 150: above the default 100, so the next page follows if the viewport
        // is wider than 150.
        float onwards = pages.horizontal() ? -way.x : way.y, distance = std::abs(onwards);
        if (distance > float(fastSwipeThresholdDistance) && distance < float(_fastSwipeThresholdMaxLimit))
            return onwards > 0 ? pages.NextScreen() : pages.PreviousScreen();
    }
    pages.LerpToPage(pages.GetNearestPage());
}

// ---- by timer

void AutoPageScroller::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("autoScrollSeconds", autoScrollSeconds);
}

void AutoPageScroller::setup() {
    constexpr float FIRST_WAIT = 5;
    pageScroller().SetPageSelection(pageScroller().startingPage);
    if (pageScroller().pageCount() < 2) return;
    // Cancels the task of the last set-up, so that timers do not pile up.
    _schedule.dispatch();
    _schedule = FrameTimeScheduler::Shared().addRepeatingTask(FIRST_WAIT, autoScrollSeconds,
                                                              live(this, [this] { AutoScroll(); }));
}

void AutoPageScroller::AutoScroll() {
    auto& pages = pageScroller();
    pages.LerpToPage(pages.currentPage() + 1 < pages.pageCount() ? pages.currentPage() + 1 : 0);
}

}
