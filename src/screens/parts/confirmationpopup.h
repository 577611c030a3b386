#pragma once
// A popup that shows what is about to happen. All ways out of it only hide it; "confirmButton" only tells.
#include "screens/parts/buttons.h"
#include "ui/panel/panel.h"

namespace Tavik {

class ConfirmationPopup : public PopupPanelElement {
public:
    // Its listeners end with the next hide.
    IVoEvent<>& confirmButtonClickedEvent() { return _confirmButtonClicked; }

    void hidePanel() override {
        _confirmButtonClicked.clear();
        PopupPanelElement::hidePanel();
    }

protected:
    ConfirmationPopup() {
        for (auto* button : {&_blocking, &_closeButton, &_cancelButton})
            button->setLeftClick([this] { hidePanel(); });
        confirmButton.setLeftClick(_confirmButtonClicked);
    }

    ButtonElement confirmButton{*this, "confirmButton"};

private:
    ButtonElement _blocking{*this, "blocking"}, _closeButton{*this, "closeButton"};
    ButtonElement _cancelButton{*this, "cancelButton"};
    VoEvent<> _confirmButtonClicked;
};

}
