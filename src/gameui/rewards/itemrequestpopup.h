#pragma once
// A question about items and gear, which it shows as icons. It answers with the result of the button that was
// tapped, or with "cancel".
#include "gameui/icons/itemicondisplayui.h"
#include "ui/panel/messagepopup.h"

namespace Tavik {

struct ItemRequestData {
    std::string heading, message;
    List<std::string> itemList = {};  // ids
    List<GearRecord> gearList = {};
    std::string leftButtonText = {}, leftButtonResult = {};  // a button without a text is not there
    std::string rightButtonText = {}, rightButtonResult = {};
};

class ItemRequestPopupUI final : public AsyncPopupPanelElement<ItemRequestData, std::string> {
public:
    using Data = ItemRequestData;
    static constexpr auto PATH = "UI/Common/ItemRequestPopupUI";
    ItemRequestPopupUI();

    using AsyncPopupPanelElement::enquire;

    StaticUISequence<ItemIconDisplayUI> content{*this, "content"};
    StaticUISequence<ConfirmButtonElement> buttons{content, "buttons"};
    ButtonElement blocking{*this, "blocking"};

private:
    void setData(const Data& data) override;
    void onClickClose(const Sender&) override { hideAndResolve("cancel"); }
    ItemIconDisplayUI& addIcon();

    Data _data;
};

}
