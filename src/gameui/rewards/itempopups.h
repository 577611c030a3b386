#pragma once
// Two popups that only show what their opener puts into them, until the player taps them away.
#include "gameui/icons/rewardicons.h"
#include "ui/panel/panel.h"

namespace Tavik {

// Shows "name" and "description" beside the box that is set as "targetTransform".
struct CompactItemDescriptionElement : UIElement {
    using UIElement::UIElement;
};

struct CompactItemDetailPopup final : PopupPanelElement {
    static constexpr auto PATH = "UI/MainBase/Popup/CompactItemDetailPopup";
    CompactItemDetailPopup() {
        blocking.setLeftClick([this] { hidePanel(); });
    }

    ButtonElement blocking{*this, "blocking"};
    CompactItemDescriptionElement desc{*this, "desc"};
};

struct ItemIconPopup final : PopupPanelElement {
    static constexpr auto PATH = "UI/Common/itemIconPopupUI";
    ItemIconPopup() {
        for (auto* button : {&blocking, &closeButton, &confirmButton})
            button->setLeftClick([this] { hidePanel(); });
    }

    ButtonElement blocking{*this, "blocking"}, closeButton{*this, "closeButton"};
    ButtonElement confirmButton{*this, "UI_common_popup_button"};
    RewardSquareIconElementListNew itemList{*this, "itemList"};
};

}
