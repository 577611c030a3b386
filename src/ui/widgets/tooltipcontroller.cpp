/*
 * Keeps a set of tooltip views hidden and shows the one whose object bears the wanted style,
 * placed at the control that asked. The controller's own object is switched on and off along with
 * them, so it watches for the closing press only while something is shown.
 */
#include "ui/widgets/tooltipcontroller.h"

#include <algorithm>

#include "runtime/canvas/canvas.h"
#include "runtime/input/input.h"

namespace Tavik {

void TooltipController::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("tooltips", tooltips);
}

void TooltipController::onCreated() {
    _instance = this;
    for (auto& tooltip : tooltips) tooltip->object().setActive(false);
}

void TooltipController::showTooltip(std::string_view displayStyle, const Ptr<PropertyMap>& uiElement,
                                    const SceneComponent& triggerOrigin) {
    auto found =
        std::ranges::find_if(tooltips, [&](auto& scope) { return scope->object().name == displayStyle; });
    if (found == tooltips.end() || !triggerOrigin.object().getInParents<runtime::Canvas>()) return;
    ZephScope& tooltip = **found;
    tooltip.transform().setAt(triggerOrigin.transform().at());  // all canvases share one space
    // The properties are set before the view is switched on, so that it does not appear with those
    // of its last showing.
    tooltip.setPropertyMap(uiElement);
    tooltip.object().setActive(true);
    object().setActive(true);
}

void TooltipController::hideTooltip() {
    for (auto& tooltip : tooltips) tooltip->object().setActive(false);
    object().setActive(false);
}

void TooltipController::onFrame() {
    using runtime::Input;
    if (Input::wasPressed("<Pointer>/press") || Input::wasPressed("<Keyboard>/escape")) hideTooltip();
}

}
