#pragma once
// Shows one of its tooltip views at a control, until the next press or Escape.
#include "ui/view/scope.h"

namespace Tavik {

class TooltipController : public SceneComponent {
public:
    static const Ref<TooltipController>& instance() { return _instance; }  // the one that was created last

    void fields(FieldList& f);
    List<Ref<ZephScope>> tooltips;  // the name of each one's object is its style

    // Nothing for an unknown style, or an origin that is on no canvas.
    void showTooltip(std::string_view displayStyle, const Ptr<PropertyMap>& uiElement,
                     const SceneComponent& triggerOrigin);
    void hideTooltip();

    void onCreated() override;
    void onFrame() override;

private:
    static inline Ref<TooltipController> _instance;
};

}
