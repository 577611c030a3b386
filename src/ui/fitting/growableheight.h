#pragma once
// A header that makes room for a list: it shrinks when a finger pushes the list up, and grows again when one
// pulls at the list's top. Its height is the least that it asks of the column in which it stands.
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/watcher.h"
#include "runtime/names.h"

namespace Tavik {

namespace UI::Binder {
class ViewInfiniteListBinderBase;
}

class ViewGrowableMinHeightController : public runtime::CanvasPart,
                                        public runtime::PointerHandler,
                                        public runtime::BoxWatcher {
public:
    void fields(FieldList& f);
    Ref<runtime::ScrollView> scrollRect;
    float minMinHeight = 450, maxMinHeight = 800;
    bool autoSetMinHeight = true;  // it glides to a bound, once in a drag; else it follows the list
    float setMinHeightDuration = 0.2f;

    float minHeight() const { return _minHeight; }
    float normalizedMinHeight() const { return (_minHeight - minMinHeight) / (maxMinHeight - minMinHeight); }
    // Beyond a bound, that is taken at once. One that glides only minds the direction, and is deaf meanwhile.
    void setMinHeight(float height);
    // Has the long lists in the scroll view laid out anew, and takes the view to its top when it is arranged.
    void setDirty();

    runtime::LayoutSize layoutSize(runtime::Axis axis) const override;
    int layoutPriority() const override { return 1; }
    void arrange() override;

    int gestures() const override { return PRESS; }
    void onPointerPressed(const runtime::PointerEvent& event) override;
    void onPointerReleased(const runtime::PointerEvent& event) override;
    void onActivated() override;
    void onParentChanged() override { setDirty(); }
    void onFrame() override;

private:
    void readPointer();
    void glideTo(float height);
    void glide();
    void followDrag(float position, float moved);
    void holdAtTop();
    float scrollPosition() const { return scrollRect->normalizedPosition().y; }  // 1 at the top

    std::vector<Ref<UI::Binder::ViewInfiniteListBinderBase>> _binders;
    float _minHeight = 0, _nextMinHeight = 0, _lastPosition = 1;
    std::optional<double> _glideStart;
    std::optional<Vec2> _dragStart;  // pixels of the screen
    Vec2 _dragDelta;
    bool _hasChangedInThisDrag = false, _isDirty = false;
};

}
