/*
 * Copies the values of a Param into the setting rows when the panel is shown, and wires the two
 * ways of closing it for as long as it is open.
 */
#include "gameui/settings/gamesettingpopup.h"

#include "core/text/localizationkey.h"
#include "flow/settings.h"
#include "runtime/device/device.h"

namespace Tavik {

static std::vector<std::string> inThePlayersLanguage(std::vector<std::string> qualities) {
    // "Low" becomes the text of "ui_settings_quality_Low". The list comes by value, so the shared
    // qualityNames keep their untranslated names for the next call.
    for (auto& name : qualities) name = LocalizationKey{"ui_settings_quality_" + name}.localized();
    return qualities;
}

GameSettingPopup::GameSettingPopup() {
    setProperty("version", Device::facts().version);
    UIE_DropDown_Quality.setDropdownOptions(inThePlayersLanguage(qualityNames));
    UIE_Button_Language.setEnabled(GameSettings::current().develop);
    UIE_Button_Debug.setEnabled(GameSettings::current().develop);
}

void GameSettingPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    // The cast gives null for a missing parameter as well as for one of another type, and the rows
    // are then left alone.
    if (auto* values = dynamic_cast<const Param*>(stateParam.get())) showValues(*values);
    blocking.setLeftClick({this, &GameSettingPopup::onClickClose});
    closeButton.setLeftClick({this, &GameSettingPopup::onClickClose});
}

void GameSettingPopup::showValues(const Param& values) {
    UIE_DropDown_Quality.setDropdownOptions(inThePlayersLanguage(qualityNames));  // it may have changed
    // Has to come after the options, since filling those selects entry 0.
    setQualityDropdownValue(values.quality);
    setSoundEffectToggle(values.soundEffect);
    setBgmToggle(values.bgm);
    setUiSoundToggle(values.uiSound);
    setVibrationToggle(values.vibration);
}

void GameSettingPopup::onClickClose() {
    LogUtil::log("Close button clicked");
    hidePanel();
}

void GameSettingPopup::hidePanel() {
    PopupPanelElement::hidePanel();
    blocking.resetCallback();
    closeButton.resetCallback();
}

}
