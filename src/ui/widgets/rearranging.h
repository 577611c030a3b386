#pragma once
// Components that have a box arranged once more after a change, ahead of the frame's own round, so that who
// comes after them finds the new sizes. The first two sleep until then.
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/watcher.h"
#include "runtime/names.h"

namespace Tavik::UI {

// In the late phase of the frame after its children have changed.
class TransformSizeChildUpdate : public SceneComponent, public runtime::BoxWatcher {
public:
    void onCreated() override { setEnabled(false); }
    void onChildrenChanged() override;
    void onLateFrame() override;

private:
    bool _delay = false;
};

// In the frame after its size has changed.
class TransformSizeUpdate : public SceneComponent, public runtime::BoxWatcher {
public:
    void onCreated() override { setEnabled(false); }
    void onRectResized() override { setEnabled(true); }
    void onFrame() override;
};

// Another box, in each frame in which a scroll view has moved.
class ScrollRectValueLayoutUpdate : public SceneComponent {
public:
    void fields(FieldList& f);
    Ref<runtime::ScrollView> myScrollRect;  // none: that of its object
    Ref<RectTransform> layout;

    void onCreated() override;
    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override;

private:
    bool _rebuild = false;
};

}
