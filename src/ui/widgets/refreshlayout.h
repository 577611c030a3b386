#pragma once
// A layout that works only when the logic asks for it, and leaves its children alone in between.
#include "runtime/canvas/layout/group.h"
#include "ui/element/element.h"
#include "ui/view/binder.h"

namespace Tavik {

struct RefreshLayoutGroupElement : UIElement {
    using UIElement::UIElement;
    void refreshLayout() { setProperty("refresh", ""); }
};

// Each "refresh" switches on the layouts of its object and those that it lists, for a few frames.
class RefreshLayoutGroupBinder : public ViewBinder {
public:
    struct SubLayoutGroup {
        Ref<runtime::ContentSizeFitter> contentSizeFitter;
        Ref<runtime::LayoutGroup> layoutGroup;
        void fields(FieldList& f) { f("contentSizeFitter", contentSizeFitter)("layoutGroup", layoutGroup); }
        void setEnabled(bool value) const;
    };
    std::vector<SubLayoutGroup> subLayoutGroup;
    void fields(FieldList& f);

    void onCreated() override;
    void monitorProperties() override;
    void onFrame() override;

private:
    void refresh();
    void switchLayouts(bool on);

    SubLayoutGroup _own;
    int _framesLeft = 0;
};

// For the clips and events of a file: lets the layout of its object place its children now.
class ListBinderLayout : public SceneComponent {
public:
    void onCreated() override { _layoutGroup = object().get<runtime::LayoutGroup>(); }
    void updateLayoutVertical() { _layoutGroup->applyVerticalLayout(); }
    void updateLayoutHorizontal() { _layoutGroup->applyHorizontalLayout(); }

private:
    Ref<runtime::LayoutGroup> _layoutGroup;
};

}
