#pragma once
// Lays the children of a container side by side as pages, each as large as the viewport, and slides from one
// to the next. Modules on the same object let a finger or a timer turn them (pagemodules.h).
//
//   {"box": "fill", "ScrollView": {"content": "@pages", "horizontal": true, "vertical": false},
//    "PageScroller": {"nextButton": "@next"}, "ScrollRectPageScroller": {}, "kids": [...]}
#include "core/names.h"
#include "runtime/canvas/controls/selectable.h"
#include "runtime/canvas/controls/signal.h"
#include "runtime/canvas/image.h"
#include "runtime/canvas/watcher.h"

namespace Tavik {

class IPageScrollModule {
public:
    virtual ~IPageScrollModule() = default;
    virtual void setup() = 0;                        // after every reset
    virtual void onPageChange(int currentPage) = 0;  // when a slide begins, not when it ends
};

// Tells when the pages in it come and go.
class ScrollSnapContainer : public SceneComponent, public runtime::BoxWatcher {
public:
    runtime::Signal<> childrenChanged;
    void onChildrenChanged() override { childrenChanged.fire(); }
};

class PageScroller : public SceneComponent {
public:
    void fields(FieldList& f);
    int startingPage = 0;
    float decelerationRate = 10;
    runtime::Axis scrollDirection = runtime::Axis::Horizontal;
    Ref<runtime::Selectable> prevButton, nextButton;
    // With both sprites, each child of `pageSelectionIcons` stands for a page.
    Asset<Sprite> unselectedPage, selectedPage;
    Ref<Transform> pageSelectionIcons;

    runtime::Signal<> pageLerpEndCallback;

    // Setting one of these two resets it.
    const Ref<RectTransform>& container() const { return _container; }
    void setContainer(Ref<RectTransform> container);
    RectTransform& viewportRect() const { return _viewportRect ? *_viewportRect : rectTransform(); }
    void setViewportRect(Ref<RectTransform> viewport);

    const Ref<ScrollSnapContainer>& snapContainer() const { return _snapContainer; }
    bool horizontal() const { return scrollDirection == runtime::Axis::Horizontal; }
    float viewportWidth() const { return viewportRect().size().x; }
    float viewportHeight() const { return viewportRect().size().y; }
    int pageCount() const { return int(_pagePositions.size()); }
    int currentPage() const { return _currentPage; }

    void ResetPage();  // lays the pages out anew, and jumps to the starting one
    // An index beyond the ends means the first or the last page.
    void SetPage(int index);
    void LerpToPage(int index);
    void NextScreen() { LerpToPage(_currentPage + 1); }
    void PreviousScreen() { LerpToPage(_currentPage - 1); }
    void PauseLerp() { _lerpTo.reset(); }
    int GetNearestPage() const;
    void SetPageSelection(int index);

    void onCreated() override;
    void onStarted() override { ResetPage(); }
    void onDeactivated() override { _resolutionChanges = {}; }  // for good
    void onFrame() override;

private:
    void followContainer(Callback<> onChange);
    void resetInNextFrame();
    void layOutPages();
    void collectIndicators();
    Vec2 turnTo(int index);

    Ref<RectTransform> _container, _viewportRect;
    Ref<ScrollSnapContainer> _snapContainer;
    List<Vec2> _pagePositions;  // of the container
    int _currentPage = 0;
    std::optional<Vec2> _lerpTo;
    List<Ref<runtime::Image>> _indicators;
    int _selectedIndicator = -1;
    TaskCancelAction _pendingReset;
    Registration _resolutionChanges, _pageChanges;
};

}
