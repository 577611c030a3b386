#pragma once
// Two binders for a Grid in a scroll view whose logic loads or turns pages by itself.
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/layout/grid.h"
#include "ui/view/binder.h"

namespace Tavik {

// Tells the Callback<int> that stands as a value under "scrollGetItemCountCallback" how many cells the view
// has room for, again at each new size, and then scrolls to the beginning. Calls "scrollExpandCallback", with
// that number as the sender, when scrolling comes to the last page.
class ViewScrollCallbackBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::ScrollView> myScrollRect;  // none: those of its object, or the nearest above
    Ref<runtime::Grid> myGridLayout;

    void onCreated() override;
    void onFrame() override;
    void monitorProperties() override;

    int calculateItemsPerPage() const;
    void resetScrollPositions();
    void trackScrollValueChange(Vec2 scrollPos);
    void checkHorizontal(float newPos, float oldPos) { check(runtime::Axis::Horizontal, newPos, oldPos); }
    void checkVertical(float newPos, float oldPos) { check(runtime::Axis::Vertical, newPos, oldPos); }
    void checkPosition(float targetPos, float lower, float higher);

private:
    // What the scroll bar of an axis says, or what a usual one would.
    struct Bar {
        float size;
        bool beginsAtOne;
    };
    Bar barOf(runtime::Axis axis) const;
    void check(runtime::Axis axis, float newPos, float oldPos);

    Callback<int> _itemCountCallback;
    Rect _viewportRect;
    Vec2 _lastScrollPos;
};

// Moves its grid by as many cells as "scrollValue" says.
class ViewGridScrollBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Grid> myGrid;
    bool scrollX = false, scrollY = false;  // an axis that is off goes back to 0

    void onCreated() override { takeOwn(myGrid); }
    void monitorProperties() override;
    void scrollToChild(int childIndex);
};

}
