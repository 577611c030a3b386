/*
 * Fills the dialog with options and turns a click into the answer: the index picked at that
 * moment, or -1 for the background.
 */
#include "ui/dialogs/choosequalitypopup.h"

namespace Tavik {

ChooseQualityPopupUI& ChooseQualityPopupUI::instance() {
    static auto& panel = *new ChooseQualityPopupUI;
    return panel;
}

void ChooseQualityPopupUI::setData(const Data& data) {
    _dropdown.setOptions(data.dropdownList);
    _dropdown.setValue(0);  // what was picked from other options means nothing here
    confirmButton.setLeftClick([this] { hideAndResolve(_dropdown.currentValue); });
    confirmButton.setText(data.confirmButtonText);
    // Cleared first, so that no callback from an earlier question stays when this one allows none.
    _blocking.setLeftClick(nullptr);
    if (data.backgroundClickToClose) _blocking.setLeftClick([this] { hideAndResolve(-1); });
}

void ChooseQualityPopupUI::cleanUp() {
    confirmButton.resetCallback();
    _blocking.setLeftClick(nullptr);
}

}
