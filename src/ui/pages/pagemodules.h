#pragma once
// What turns the pages of the PageScroller on the same object.
#include "runtime/canvas/controls/scrollview.h"
#include "ui/pages/pagescroller.h"

namespace Tavik {

// A finger on the ScrollView before it. A quick swipe goes one page on, any other drag to the nearest.
class ScrollRectPageScroller : public SceneComponent,
                               public IPageScrollModule,
                               public runtime::PointerHandler {
public:
    void fields(FieldList& f);
    float fastSwipeThresholdTime = 0.3f;
    int fastSwipeThresholdDistance = 100;

    void setup() override;
    void onPageChange(int) override { scrollView().velocity = {}; }

    void onCreated() override;
    int gestures() const override { return DRAG; }
    void onDragStarted(const runtime::PointerEvent&) override;
    void onDragged(const runtime::PointerEvent&) override;
    void onDragEnded(const runtime::PointerEvent&) override;

private:
    runtime::ScrollView& scrollView() const { return *object().get<runtime::ScrollView>(); }
    PageScroller& pageScroller() const { return *object().get<PageScroller>(); }

    struct Start {
        double time;
        Vec2 position;  // of the container
    };
    std::optional<Start> _start;
    int _fastSwipeThresholdMaxLimit = 0;
};

// A timer: five seconds after each reset, then every `autoScrollSeconds`, and round again from the last page.
class AutoPageScroller : public SceneComponent, public IPageScrollModule {
public:
    void fields(FieldList& f);
    float autoScrollSeconds = 5;

    void AutoScroll();
    void setup() override;
    void onPageChange(int) override {}
    void onDestroyed() override { _schedule.dispatch(); }

private:
    PageScroller& pageScroller() const { return *object().get<PageScroller>(); }
    TaskCancelAction _schedule;
};

}
