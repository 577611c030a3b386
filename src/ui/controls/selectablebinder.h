#pragma once
// Ties any control to its element: "interactable" and "selectElement" come from there, and it hears of
// selecting, cancelling and hovering.
#include "runtime/canvas/controls/selectable.h"
#include "ui/view/binder.h"

namespace Tavik {

class ViewSelectableBinder : public ViewBinder, public PointerHandler {
public:
    void fields(FieldList& f);
    Ref<runtime::Selectable> mySelectable;
    bool canSelectElement = true, canChangeInteractable = false;
    bool selectOnHover = false;

    void selectElement(bool value);  // false does nothing
    void changeInteractable(bool value);

    void onCreated() override { takeOwn(mySelectable); }
    void monitorProperties() override;

    int gestures() const override { return HOVER; }
    void onSelected() override { call("selectCallback"); }
    void onDeselected() override { call("deselectCallback"); }
    void onCancelled() override { call("cancelCallback"); }
    void onPointerEntered(const PointerEvent&) override;
    void onPointerExited(const PointerEvent&) override { call("hoverCallback", false); }

protected:
    // The control's own flag; groups above it are not asked.
    bool isInteractable() const { return mySelectable && mySelectable->interactable; }
};

// Calls "dragClickCallBack" when a drag has gone far enough in the direction of a threshold.
class ViewSwipeBinder : public ViewSelectableBinder {
public:
    void fields(FieldList& f);
    bool canDragVertical = true, canDragHorizontal = true;
    Vec2 swipeThreshold;  // below 0 to the left or down; 0 never counts

    int gestures() const override { return HOVER | DRAG; }
    void onDragStarted(const PointerEvent& event) override { _beginPos = event.at; }
    void onDragEnded(const PointerEvent& event) override;

private:
    Vec2 _beginPos;
};

}
