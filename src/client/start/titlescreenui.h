#pragma once
// The title screen, which waits for the player where the settings ask for it.
#include "ui/panel/panel.h"

namespace Tavik {

class TitleScreenUI final : public UIPanelElement {
public:
    static TitleScreenUI& instance() {
        static auto& panel = *new TitleScreenUI;
        return panel;
    }

    void setClickStartButton(ElementCallback<> callback) { _startButton.setLeftClick(std::move(callback)); }
    void setVersion(const std::string& version) { setProperty("version", version); }

private:
    TitleScreenUI() { initialize("LocalUI/TitleScreenUI"); }

    ButtonElement _startButton{*this, "startButton"};
};

}
