#pragma once
// Objects that are shown while a control is hovered over or selected. Several controls may share one, which
// then jumps to the control that shows it.
#include "runtime/canvas/gestures.h"
#include "runtime/canvas/watcher.h"
#include "runtime/names.h"

namespace Tavik::UI {

class Highlight : public SceneComponent, public runtime::PointerHandler {
public:
    void fields(FieldList& f);
    Ref<SceneObject> graphic;
    bool relocate = false;  // the graphic goes where this object is

    void onActivated() override;
    void onStarted() override { renew(); }
    void onDeactivated() override;
    void onSelected() override;
    void onDeselected() override;

protected:
    virtual void enableTarget();
    virtual void disableTarget();
    virtual void doRelocate();
    void renew();     // shows it once more, if it is selected
    bool hasMoved();  // since the last call, while it is selected and takes the graphic along
    bool isSelected() const { return _selected; }

private:
    bool _selected = false;
    Vec3 _lastPosition;
};

class HoverGraphic : public Highlight, public runtime::BoxWatcher {
public:
    void fields(FieldList& f);
    bool handleSelect = true;        // it is shown for the selection too
    std::string onSelectSoundEvent;  // heard whenever it is shown

    int gestures() const override { return HOVER; }
    void onPointerEntered(const runtime::PointerEvent&) override { enableTarget(); }
    void onPointerExited(const runtime::PointerEvent&) override;
    void onSelected() override;
    void onDeselected() override;
    void onRectResized() override { renew(); }
    void onParentChanged() override { renew(); }
    void onFrame() override;

protected:
    void enableTarget() override;
};

class SelectedGraphic : public Highlight {
public:
    void fields(FieldList& f);
    bool dontDisableOnDeselect = false;

    int gestures() const override { return 0; }
    void onLateFrame() override;

protected:
    void disableTarget() override;
    virtual void doPositionFix() { Highlight::doRelocate(); }
};

}
