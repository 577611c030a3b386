#pragma once
// Lets the items of a list appear one after the other, each with a small effect. The list names it, and the
// item's template has the tween:
//
//   "ViewAlphaTweenedActivation": {"interval": 0.05},
//   "ViewListBinder": {"subUITemplate": "@card", "activation": "@."},
//   "kids": [{"name": "card", "GroupAlpha": {}, "CanvasGroupAlphaTween": {"lerpCurve": [[0, 0], [0.2, 1]]}}]
//
// An item without such a tween is simply there.
#include "ui/lists/appearing/stagger.h"

namespace Tavik::UI {

class ViewListActivation : public SceneComponent, public Stagger {
public:
    void fields(FieldList& f);
    void onFrame() override;
    void onDestroyed() override { endRelease(); }

    // What the list tells of an item: it is new, the list is shown again, it goes, it must be seen at once.
    ZephScope& beginCreateSubUI(ZephScope& scope);
    void beginDisplaySubUI(ZephScope& scope) { beginCreateSubUI(scope); }
    void beginRemoveSubUI(ZephScope& scope);
    void setSubUIToCompleteView(ZephScope& scope);
    // Shows all that wait, and begins the delay anew.
    void endRelease();

    // The effect.
    virtual void deactivate(ZephScope&) {}
    virtual void start(ZephScope& scope, bool activate) = 0;  // else backwards
    virtual void reset(ZephScope& scope) = 0;                 // to its beginning
    virtual void complete(ZephScope& scope) = 0;              // to its end
    virtual void assertValidTemplate(const SceneObject&) {}
};

// Through the item's AlphaTween.
class ViewAlphaTweenedActivation : public ViewListActivation {
public:
    void fields(FieldList& f);
    float targetAlpha = 1;

    void start(ZephScope& scope, bool activate) override;
    void reset(ZephScope& scope) override;
    void complete(ZephScope& scope) override;
};

// Through the item's PositionTween, which flies from or to one point.
class ViewPositionTweenedActivation : public ViewListActivation {
public:
    void fields(FieldList& f);
    Ref<Transform> tweenPosition;  // none: its own object

    void deactivate(ZephScope& scope) override;
    void start(ZephScope& scope, bool activate) override;
    void reset(ZephScope& scope) override;
    void complete(ZephScope& scope) override;
};

}
