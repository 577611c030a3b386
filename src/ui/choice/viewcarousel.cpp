/*
 * Turns drags, wheel notches and selections into a goal for the content's upper left corner, and
 * moves the content towards it in each late frame. Goals pass through scrollToElement, which works
 * them out from the size of one reference card, the spacing and the leading space. Alone, the
 * carousel measures these from its children and snaps by itself. Under a binder it only reports
 * drags and notches through its events; the binder picks the entry, sends the carousel there and
 * tells the logic.
 */
#include "ui/choice/viewcarousel.h"

#include <algorithm>

#include "runtime/time/time.h"

namespace Tavik {

// The part of a way that is left after this frame.
static float remainder(float halvingsPerSecond) {
    // At 20 halvings a second, a frame of 0.05 s leaves a half, and two of 0.025 s leave about
    // 0.71 each, together a half again, so the pace does not hang on the frame rate. The cap keeps
    // a negative speed from growing the way.
    return std::min(std::exp2(-halvingsPerSecond * Time::deltaTime()), 1.0f);
}

static float centerOf(const RectTransform& card) { return runtime::worldRect(card).center().x; }

void ViewCarousel::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("scrollRect", scrollRect)("snapTarget", snapTarget)("snapSpeed", snapSpeed)("selfControl", selfControl);
    f("orderElements", orderElements)("scaleElements", scaleElements)("scaleSpeed", scaleSpeed);
    f("scaleCurve_Left", scaleCurve_Left)("scaleCurve_Right", scaleCurve_Right);
}

void ViewCarousel::onCreated() {
    if (!scrollRect) scrollRect = object().get<runtime::ScrollView>();
}

void ViewCarousel::onStarted() {
    if (!selfControl) return;
    RectTransform& content = *scrollRect->content;
    // The children have to be in their final places before they are measured below.
    runtime::Canvas::arrangeNow(content.object());
    Cards cards;
    for (auto* child : content.object().children()) cards.push_back(child->rectTransform());
    setElements(cards);

    // With the content's left edge at 0, a first card at 80 that is 560 wide and a second at 660,
    // the leading space is 80 and the spacing 660 - 80 - 560 = 20.
    auto placeOf = [&](int index) { return runtime::rectIn(content, *cards[index]); };
    if (!cards.empty()) _leadingSpace = placeOf(0).x - content.rect().x;
    if (cards.size() >= 2) _spacing = placeOf(1).x - placeOf(0).x - placeOf(0).width;
}

void ViewCarousel::setElements(Cards elements) {
    _elements = std::move(elements);
    if (!_elements.empty()) _referenceCard = _elements.front();
}

int ViewCarousel::findClosestToSnapTarget(float snapPoint, const Cards& elements) {
    return Tavik::findClosestToSnapTarget(snapPoint, elements);
}

// ---- gliding

Vec2 ViewCarousel::contentPosition() const {
    const RectTransform& content = *scrollRect->content;
    Rect box = content.rect();
    // The rect is relative to the pivot: for a centred pivot and a size of 1000 by 400 this adds
    // (-500, 200).
    return content.localPosition().xy() + Vec2{box.x, box.y + box.height};
}

// Of its left edge from that of the content.
float ViewCarousel::distanceOfCard(int index) const {
    // With a leading space of 80, cards 560 wide and a spacing of 20, card 2 starts at 80 + 2 *
    // 580 = 1240.
    return _leadingSpace + float(index) * (_referenceCard->size().x + _spacing);
}

void ViewCarousel::scrollToElement(int idx, bool snapToTarget) {
    // Stored before the return, so that a refocus can go there once there are cards.
    _currentFocusIndex = idx;
    if (!_referenceCard) return;
    const RectTransform& window = scrollRect->content->object().parent()->rectTransform();
    float leftEdge = window.rect().x;
    // Half a card left of the snap point centres the card on it. With the snap point at 0 and a
    // width of 560 the edge is -280, and a card at distance 1240 puts the content at -1520.
    if (snapToTarget) leftEdge = window.toLocal({snapPoint(), 0, 0}).x - _referenceCard->size().x / 2;
    _lerpPos = Vec2{leftEdge - distanceOfCard(idx), contentPosition().y};
}

void ViewCarousel::onLateFrame() {
    if (scaleElements) scaleCards();
    if (orderElements && !_elements.empty()) raiseFocusedCard();
    // The goal outlives the arrival, so content that is moved by something else glides back.
    if (!isDragging() && _lerpPos) glide();
}

void ViewCarousel::glide() {
    constexpr float ARRIVED = 0.01f;
    // Else the scroll view's own momentum would work against the glide.
    scrollRect->velocity = {};
    Vec2 way = *_lerpPos - contentPosition();
    if (way.length() < ARRIVED) return;
    RectTransform& content = *scrollRect->content;
    // Adding the difference avoids converting between the corner, in which the goal is given, and
    // the offset from the anchors.
    content.setOffset(content.offset() + way * (1 - remainder(snapSpeed)));
}

void ViewCarousel::scaleCards() {
    for (auto& card : _elements) {
        // A card 560 wide whose centre is 140 left of the snap point has -0.5, and so takes the
        // left curve at 0.5.
        float distance = (centerOf(*card) - snapPoint()) / (card->size().x / 2);
        float wanted = (distance < 0 ? scaleCurve_Left : scaleCurve_Right).evaluate(std::abs(distance));
        // Eases from the present scale: from 1 towards 0.8, with half the way left, gives 0.9.
        float scale = wanted + remainder(scaleSpeed) * (card->localScale().x - wanted);
        card->setLocalScale({scale, scale, scale});
    }
}

void ViewCarousel::raiseFocusedCard() {
    const RectTransform& content = *scrollRect->content;
    // The middle of the place where the focused card belongs, not of the snap point, so cards that
    // pass by during a glide are not raised.
    float middle = content.rect().x + distanceOfCard(_currentFocusIndex) + _referenceCard->size().x / 2;
    SceneObject& focused =
        _elements[findClosestToSnapTarget(content.toWorld({middle, 0, 0}).x, _elements)]->object();
    focused.setSiblingIndex(content.object().childCount());
}

// ---- fingers and the wheel

void ViewCarousel::onDragStarted(const runtime::PointerEvent& event) {
    _drag = {.isUnderWay = true, .start = event.pressedAt, .startTime = Time::time()};
}

void ViewCarousel::onDragEnded(const runtime::PointerEvent& event) {
    // Way and time are set before endingDrag fires, because the binder's listener reads them to
    // tell a flick.
    _drag.way = event.at - _drag.start;
    _drag.seconds = float(Time::time() - _drag.startTime);
    endingDrag.fire(*this);
    if (selfControl) scrollToElement(findClosestToSnapTarget(snapPoint(), _elements), true);
    _drag.isUnderWay = false;
}

void ViewCarousel::onScrolled(const runtime::PointerEvent& event) {
    if (isDragging() || _elements.empty()) return;
    // Parts add up: three events of 0.4 reach 1.2 and give one step, and the rest is dropped. A
    // jump of 3 is one step too.
    _notches += event.moved.x - event.moved.y;
    if (std::abs(_notches) < 1) return;
    int step = std::exchange(_notches, 0) > 0 ? 1 : -1;
    turning.fire(step);
    if (selfControl)
        scrollToElement(std::clamp(_currentFocusIndex + step, 0, int(_elements.size()) - 1), true);
}

// ---- the binder

void ViewCarouselBinder::fields(FieldList& f) {
    ViewInfiniteListBinder::fields(f);
    f("sweepVelocityThreshold", sweepVelocityThreshold)("sweepDetectDuration", sweepDetectDuration);
}

void ViewCarouselBinder::onCreated() {
    ViewInfiniteListBinder::onCreated();
    _carousel = object().getInParents<ViewCarousel>(true);
    _carousel->selfControl = false;  // else it would undo each flick
    listening += _carousel->endingDrag.register_([this](ViewCarousel&) {
        if (!_subUIRects.empty()) settleOn(entryAfterDrag());
    });
    listening += _carousel->turning.register_([this](int step) { settleOn(selectedContentIndex + step); });
    listening += _carousel->dimensionChanging.register_([this](ViewCarousel&) {
        setLayoutDirty();
        // The goal was worked out from the old box, so it is computed anew for the same entry.
        refocus();
    });
}

void ViewCarouselBinder::monitorProperties() {
    ViewInfiniteListBinder::monitorProperties();
    monitor("carouselSelectionIndex", &ViewCarouselBinder::changeSelection);
}

// After a drag, settleOn has already stored the index, so the same index coming back without
// invokeChanges starts no second scroll.
void ViewCarouselBinder::changeSelection(const ElementSelectionChangesParam& selection) {
    // A view that is new has not been dragged there, whatever the logic has been told.
    bool isElsewhere = selection.selectionIndex != selectedContentIndex;
    selectedContentIndex = selection.selectionIndex;
    if (selection.invokeChanges || isElsewhere) _carousel->scrollToElement(selectedContentIndex, true);
}

void ViewCarouselBinder::onCreateSubUI(RectTransform& rect) {
    ViewInfiniteListBinder::onCreateSubUI(rect);
    _subUIRects.push_back(rect);
    _carousel->setElements(_subUIRects);
    // Spacing and padding are handed over because the carousel measures them only under
    // selfControl.
    _carousel->setElementSpacing(spacing);
    _carousel->setLeadingSpace(padding.left);
}

void ViewCarouselBinder::onReturnSubUI(RectTransform& rect) {
    std::erase(_subUIRects, Ref<RectTransform>(rect));
    if (!_carousel) return;  // the whole view is going
    _carousel->setElements(_subUIRects);
    _carousel->scrollToElement(0, true);
}

// A selection that came before the first card left only its index; now it can become a goal.
void ViewCarouselBinder::onAllSubUIScopeLoaded(int) { refocus(); }

int ViewCarouselBinder::entryAfterDrag() const {
    float speed = _carousel->dragVelocity().x;
    // A drag of 60 units to the right in 0.1 s has a speed of 600, a flick by the defaults, and
    // goes to the entry before.
    bool isFlick = _carousel->dragTime() < sweepDetectDuration && std::abs(speed) >= sweepVelocityThreshold;
    if (isFlick) return selectedContentIndex + (speed >= 0 ? -1 : 1);
    // The search gives a place among the present cards, which has to be turned into an index of
    // the whole list.
    return getRealContentIndex(ViewCarousel::findClosestToSnapTarget(_carousel->snapPoint(), _subUIRects));
}

void ViewCarouselBinder::settleOn(int entry) {
    if (!object().isActive() || entryCount() == 0) return;
    entry = std::clamp(entry, 0, entryCount() - 1);
    _carousel->scrollToElement(entry, true);
    // A flick beyond the last of five entries asks for 5, is clamped to 4 and glides back without
    // a call.
    if (std::exchange(selectedContentIndex, entry) != entry) call("carouselItemSelectedCallback", entry);
}

}
