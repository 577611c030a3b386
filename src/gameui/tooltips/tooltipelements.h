#pragma once
// What a tooltip tells, and the elements that ask for one and show it; tooltipui.h has the panel.
#include "ui/element/element.h"

namespace Tavik {

NAMED_ENUM(ToolTipStyle, std::int32_t, Simple, Detail);

struct ToolTipRequest {
    std::string heading, contentMsg;
    std::string iconA = {}, IconB = {};  // only carried along
    ToolTipStyle style = ToolTipStyle::Simple;
    bool operator==(const ToolTipRequest&) const = default;
};

// A request that is set here as "toolTipShow" opens the tooltip at its ViewToolTipAnchorBinder.
struct ToolTipAnchorElement : UIElement {
    using UIElement::UIElement;
};

struct ToolTipElement : UIElement {
    using UIElement::UIElement;
    virtual void setContent(const ToolTipRequest&) {}
    virtual void resetView() {}
    void setToolTipPos(Vec3 worldPos) { setProperty("toolTipWorldPosition", worldPos); }
};

struct SimpleToolTipElement : ToolTipElement {
    using ToolTipElement::ToolTipElement;
    void setContent(const ToolTipRequest& request) override {
        setProperty("HEADING", request.heading);
        setProperty("CONTENT", request.contentMsg);
    }
};

}
