#pragma once
// Covers what the window shows of the world around the game, and lies below all panels. The
// ScreenAspectFitters show and hide it.
#include "ui/panel/panel.h"

namespace Tavik {

class SafeFrameUI final : public UIPanelElement {
public:
    static constexpr auto PATH = "LocalUI/SafeFrameUI";

    static SafeFrameUI& instance() {
        static auto& panel = *new SafeFrameUI;
        return panel;
    }

private:
    SafeFrameUI() { initialize(PATH); }
};

}
