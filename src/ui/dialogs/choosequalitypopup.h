#pragma once
// Lets the player pick one of several options from a list, and answers with its index.
#include "ui/dialogs/confirmbutton.h"
#include "ui/panel/asyncpopup.h"

namespace Tavik {

struct ChooseQualityData {
    std::vector<std::string> dropdownList;
    std::string confirmButtonText;
    bool backgroundClickToClose = false;  // a tap beside the dialog answers -1
};

class ChooseQualityPopupUI final : public AsyncPopupPanelElement<ChooseQualityData, int> {
public:
    using Data = ChooseQualityData;
    static constexpr auto PATH = "LocalUI/ChooseQualityPopupUI";
    static ChooseQualityPopupUI& instance();

    using AsyncPopupPanelElement::enquire;
    ConfirmButton confirmButton{*this, "confirmButton"};

private:
    ChooseQualityPopupUI() = default;
    void setData(const Data& data) override;
    void cleanUp() override;
    void onClickClose(const Sender&) override {}

    ButtonElement _blocking{*this, "blocking"};
    DropdownElement _dropdown{*this, "dropdown"};
};

}
