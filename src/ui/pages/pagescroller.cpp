/*
 * Lays out the container's children as a row or column of pages, each as large as the viewport,
 * and moves the container to show one. ResetPage rebuilds everything: it notes the container
 * offset for each page, jumps to the starting page, gathers the indicators and sets up the
 * modules. Later turns only set a target, which onFrame approaches bit by bit. New children, a new
 * container or viewport, and a changed resolution all lead back to ResetPage.
 */
#include "ui/pages/pagescroller.h"

#include <algorithm>
#include "runtime/time/time.h"

#include "ui/fitting/resolution.h"

namespace Tavik {

// Hears the clicks on a button for the scroller.
class PageButton : public SceneComponent, public runtime::PointerHandler {
public:
    Callback<> turn;

    int gestures() const override { return CLICK; }
    void onPointerClicked(const runtime::PointerEvent& event) override {
        // Clicks take the same way as submits, so both pass the isUsable check.
        if (event.button == runtime::PointerButton::Left) onSubmitted();
    }
    void onSubmitted() override {
        if (object().get<runtime::Selectable>()->isUsable()) turn();
    }
};

void PageScroller::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("startingPage", startingPage)("decelerationRate", decelerationRate)("scrollDirection", scrollDirection);
    f("prevButton", prevButton)("nextButton", nextButton);
    f("unselectedPage", unselectedPage)("selectedPage", selectedPage)("pageSelectionIcons",
                                                                      pageSelectionIcons);
    f("m_container", _container)("_viewportRect", _viewportRect);
}

void PageScroller::onCreated() {
    if (nextButton) nextButton->object().add<PageButton>().turn = live(this, [this] { NextScreen(); });
    if (prevButton) prevButton->object().add<PageButton>().turn = live(this, [this] { PreviousScreen(); });
    // Only for a container that came with the fields and that setContainer has not followed yet.
    // Its changes wait for a later frame, while those after setContainer reset at once.
    if (_container && !_snapContainer) followContainer(live(this, [this] { resetInNextFrame(); }));
    _resolutionChanges =
        ZephResolutionManager::instance().onResolutionChange().register_(live(this, [this] { ResetPage(); }));
}

// ---- laying out

void PageScroller::setContainer(Ref<RectTransform> container) {
    _container = container;
    followContainer(live(this, [this] { ResetPage(); }));
    ResetPage();
}

void PageScroller::setViewportRect(Ref<RectTransform> viewport) {
    _viewportRect = viewport;
    ResetPage();
}

void PageScroller::followContainer(Callback<> onChange) {
    _snapContainer = _container->object().get<ScrollSnapContainer>();
    if (!_snapContainer) _snapContainer = _container->object().add<ScrollSnapContainer>();
    _pageChanges = _snapContainer->childrenChanged.listen(std::move(onChange));
}

void PageScroller::resetInNextFrame() {
    // Drops a reset that still waits, so ten children added in one frame cause one layout, not
    // ten.
    _pendingReset.dispatch();
    _pendingReset = NextFrame::execute(live(this, [this] { ResetPage(); }), 1);
}

void PageScroller::ResetPage() {
    // A running slide would aim at a position that is about to be cleared.
    PauseLerp();
    _pagePositions.clear();
    if (_container && _container->object().childCount() > 0) {
        layOutPages();
        SetPage(startingPage);
        // Needs the page count from layOutPages, and must precede SetPageSelection, which looks
        // the icon up in the list gathered here.
        collectIndicators();
        SetPageSelection(_currentPage);
    }
    for (auto& module : object().getAll<IPageScrollModule>()) module->setup();
}

static void hangFromTopLeft(RectTransform& box, Vec2 at, Vec2 size) {
    // With anchors and pivot in the top left corner, offsets count from there and y falls on the
    // way down.
    box.setAnchors({0, 1}, {0, 1});
    box.setPivot({0, 1});
    box.setSizeDelta(size);
    box.setOffset(at);
}

void PageScroller::layOutPages() {
    auto pages = _container->object().children();
    Vec2 size = viewportRect().size(), step = horizontal() ? Vec2{size.x, 0} : Vec2{0, -size.y}, all = size;
    // Stretches one axis only: three pages of 400 by 300 make 1200 by 300 in a row, or 400 by 900
    // in a column.
    along(all, scrollDirection) *= float(pages.size());
    hangFromTopLeft(*_container, {}, all);
    for (auto* page : pages) {
        // The count grows with each push below, so it is this page's index. In a row of 400 wide
        // pages, page 2 lies at x = 800, and the container must move to -800 to show it.
        Vec2 at = step * float(pageCount());
        hangFromTopLeft(page->useRect(), at, size);
        _pagePositions.push_back(-at);
    }
}

// ---- turning

Vec2 PageScroller::turnTo(int index) {
    // Needs at least one page, which both callers check, as clamp is undefined with an upper bound
    // of -1. Of three pages, index 7 gives 2 and -1 gives 0.
    _currentPage = std::clamp(index, 0, pageCount() - 1);
    for (auto& module : object().getAll<IPageScrollModule>()) module->onPageChange(_currentPage);
    return _pagePositions[_currentPage];
}

void PageScroller::SetPage(int index) {
    if (pageCount() > 0) _container->setOffset(turnTo(index));
}

void PageScroller::LerpToPage(int index) {
    if (pageCount() > 0) _lerpTo = turnTo(index);
}

void PageScroller::onFrame() {
    constexpr float NEAR_ENOUGH = 0.5f;
    if (!_lerpTo) return;
    // What remains after this frame: with 400 to go, a rate of 10 and a frame of 0.02 s, 400 * (1
    // - 0.2) = 320. The clamp keeps a long frame from overshooting.
    Vec2 left = (*_lerpTo - _container->offset()) *
                (1 - std::clamp(decelerationRate * Time::deltaTime(), 0.0f, 1.0f));
    // Taking a share each frame may never reach the target, so the last bit is jumped.
    bool arrives = left.length() < NEAR_ENOUGH;
    _container->setOffset(arrives ? *_lerpTo : *_lerpTo - left);
    SetPageSelection(GetNearestPage());
    if (!arrives) return;
    PauseLerp();  // first: who hears of it may begin the next slide
    pageLerpEndCallback.fire();
}

int PageScroller::GetNearestPage() const {
    if (pageCount() == 0) return _currentPage;
    auto distance = [this](Vec2 position) { return (position - _container->offset()).lengthSquared(); };
    // Halfway between two pages the lower index wins, since min_element gives the first of equals.
    return int(std::ranges::min_element(_pagePositions, {}, distance) - _pagePositions.begin());
}

// ---- indicators

static void show(const Ref<runtime::Image>& indicator, const Asset<Sprite>& sprite) {
    if (!indicator) return;
    indicator->sprite = sprite;
    indicator->setNativeSize();
}

void PageScroller::collectIndicators() {
    // The old icon gets its plain sprite back while the list still holds it. The index returns to
    // -1, or SetPageSelection would take the same page for already shown.
    if (_selectedIndicator >= 0) show(_indicators[std::exchange(_selectedIndicator, -1)], unselectedPage);
    _indicators.clear();
    if (!selectedPage || !unselectedPage) return;
    if (!pageSelectionIcons || pageSelectionIcons->object().childCount() != pageCount())
        return LogUtil::logWarning(
            "Different count of pages and selection icons - will not show page selection");

    for (auto* icon : pageSelectionIcons->object().children()) {
        auto image = icon->get<runtime::Image>();
        if (!image)
            LogUtil::logWarning(formatText("Page selection icon at position {0} is missing Image component",
                                           _indicators.size()));
        // Pushed even when empty, so that an icon's place in the list stays its page's index; show
        // skips the empty ones.
        _indicators.push_back(image);
    }
}

void PageScroller::SetPageSelection(int index) {
    // Also ends here for every index while no indicators are gathered.
    if (index == _selectedIndicator || index < 0 || index >= int(_indicators.size())) return;
    if (_selectedIndicator >= 0) show(_indicators[_selectedIndicator], unselectedPage);
    show(_indicators[_selectedIndicator = index], selectedPage);
}

}
