#pragma once
// A row of cards of one size in a scroll view, which glides until one of them stands on the snap point.
//
//   {"name": "banners", "ZephNamespaceScope": {}, "ViewCarousel": {},
//    "ScrollView": {"content": "@all", "horizontal": true, "vertical": false}, "kids": [
//      {"name": "all", "box": ["left high"],
//       "ViewCarouselBinder": {"subUITemplate": "@card", "axis": "Horizontal", "padding": [80, 0, 80, 0]},
//       "kids": [{"name": "card", "active": false, "box": [0, 0, 560, 400]}]}]}
//
// The padding lets the first and the last card come to the snap point. Positions of the content are those of
// its upper left corner in its parent, which stay true when it grows.
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/watcher.h"
#include "runtime/curve.h"
#include "ui/choice/selectionchange.h"
#include "ui/lists/window/linelist.h"

namespace Tavik {

class ViewCarousel : public SceneComponent, public runtime::PointerHandler, public runtime::BoxWatcher {
public:
    using Cards = std::vector<Ref<RectTransform>>;

    Ref<runtime::ScrollView> scrollRect;  // none: that of its own object
    Ref<Transform> snapTarget;            // none: its own middle
    float snapSpeed = 20;                 // how often in a second the way that is left halves
    bool selfControl = true;     // the children of the content are its cards, and the nearest one snaps
    bool orderElements = false;  // the card in focus is drawn on top; not for cards in a Row
    bool scaleElements = false;
    // The scale of a card by its distance from the snap point, in halves of its width.
    Curve scaleCurve_Left{runtime::CurveKey{0, 1}}, scaleCurve_Right = scaleCurve_Left;
    float scaleSpeed = 20;
    void fields(FieldList& f);

    // Without `snapToTarget` the card comes to the left edge. Without cards only the index is kept.
    void scrollToElement(int idx, bool snapToTarget);
    int currentFocusIndex() const { return _currentFocusIndex; }
    void setScrollTargetPosition(Vec2 pos) { _lerpPos = pos; }

    // For who makes the cards.
    void setElements(Cards elements);
    void setElementSpacing(float newSpacing) { _spacing = newSpacing; }
    void setLeadingSpace(float beforeFirstCard) { _leadingSpace = beforeFirstCard; }
    float snapPoint() const { return (snapTarget ? *snapTarget : transform()).at().x; }
    static int findClosestToSnapTarget(float snapPoint, const Cards& elements);

    // The last drag, in units of the canvas and seconds of the game.
    bool isDragging() const { return _drag.isUnderWay; }
    Vec2 dragDeleta() const { return _drag.way; }
    float dragTime() const { return _drag.seconds; }
    Vec2 dragVelocity() const { return _drag.seconds > 0 ? _drag.way / _drag.seconds : Vec2(); }
    VoEvent<ViewCarousel&> endingDrag, dimensionChanging;
    VoEvent<int> turning;  // the wheel asks for the next card, 1, or the one before, -1

    void onCreated() override;
    void onStarted() override;
    void onActivated() override { _drag = {}; }
    void onLateFrame() override;
    void onRectResized() override { dimensionChanging.fire(*this); }
    int gestures() const override { return DRAG | WHEEL; }
    void onDragStarted(const runtime::PointerEvent& event) override;
    void onDragEnded(const runtime::PointerEvent& event) override;
    void onScrolled(const runtime::PointerEvent& event) override;

private:
    struct Drag {
        bool isUnderWay = false;
        Vec2 start = {}, way = {};
        double startTime = 0;
        float seconds = 0;
    };
    Vec2 contentPosition() const;
    float distanceOfCard(int index) const;
    void scaleCards();
    void raiseFocusedCard();
    void glide();

    Cards _elements;
    Ref<RectTransform> _referenceCard;
    float _spacing = 0, _leadingSpace = 0;
    std::optional<Vec2> _lerpPos;  // none: it stays where it is
    int _currentFocusIndex = 0;
    Drag _drag;
    float _notches = 0;  // towards the next card; a touchpad sends parts of one
};

// The view of a CarouselElement, on the content of a ViewCarousel, which it takes control of. A flick or a
// notch of the wheel goes one card on; after any other drag the nearest card snaps.
class ViewCarouselBinder : public UI::ViewInfiniteListBinder {
public:
    float sweepVelocityThreshold = 10;  // units a second that a flick has at least
    float sweepDetectDuration = 0.2f;   // seconds after which a drag is no flick
    void fields(FieldList& f);

    void onCreated() override;
    void monitorProperties() override;
    int selectedContentIndex = 0;

protected:
    void onCreateSubUI(RectTransform& rect) override;
    void onReturnSubUI(RectTransform& rect) override;
    void onAllSubUIScopeLoaded(int lastIndex) override;

private:
    void changeSelection(const ElementSelectionChangesParam& selection);
    void settleOn(int entry);
    int entryAfterDrag() const;
    void refocus() { _carousel->scrollToElement(_carousel->currentFocusIndex(), true); }

    Ref<ViewCarousel> _carousel;
    ViewCarousel::Cards _subUIRects;
};

}
