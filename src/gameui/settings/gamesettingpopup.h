#pragma once
// The settings. It shows the values of its Param and tells of the player's changes; who opens it stores them.
// The buttons for the language and the debug page are only there while developing.
#include "gameui/settings/settingitems.h"
#include "ui/panel/panel.h"

namespace Tavik {

class GameSettingPopup final : public PopupPanelElement {
public:
    static constexpr auto PATH = "UI/MainBase/Popup/SettingPopupUI";
    static inline const std::vector<std::string> qualityNames = {"Low", "High"};
    // Shown without one, it keeps what it had.
    struct Param : StateParam {
        int quality = 0;  // among the names above
        bool soundEffect = false, bgm = false, uiSound = false, voice = false, vibration = false;
    };

    GameSettingPopup();
    void hidePanel() override;

    IVoEvent<bool>& soundEffectToggleChangedEvent() { return UIE_Toggle_Sound.toggleChangedEvent(); }
    IVoEvent<bool>& bgmToggleChangedEvent() { return UIE_Toggle_BGM.toggleChangedEvent(); }
    IVoEvent<bool>& uiSoundToggleChangedEvent() { return UIE_Toggle_UI_Sound.toggleChangedEvent(); }
    IVoEvent<bool>& vibrationToggleChangedEvent() { return UIE_Toggle_Vibration.toggleChangedEvent(); }
    IVoEvent<int>& qualityDropdownChangedEvent() { return UIE_DropDown_Quality.dropdownChangedEvent(); }
    IVoEvent<>& languageLanguageClickedEvent() { return UIE_Button_Language.buttonClickedEvent(); }
    IVoEvent<>& debugButtonClickedEvent() { return UIE_Button_Debug.buttonClickedEvent(); }

    void setQualityDropdownValue(int quality) { UIE_DropDown_Quality.setDropdownValue(quality); }
    void setSoundEffectToggle(bool isOn) { UIE_Toggle_Sound.setToggle(isOn); }
    void setBgmToggle(bool isOn) { UIE_Toggle_BGM.setToggle(isOn); }
    void setUiSoundToggle(bool isOn) { UIE_Toggle_UI_Sound.setToggle(isOn); }
    void setVoiceToggle(bool) {}  // nobody speaks in this game
    void setVibrationToggle(bool isOn) { UIE_Toggle_Vibration.setToggle(isOn); }

    ButtonElement blocking{*this, "blocking"}, closeButton{*this, "closeButton"};
    ToggleSettingItem UIE_Toggle_Sound{*this, "UIE_Toggle_Sound"};
    ToggleSettingItem UIE_Toggle_BGM{*this, "UIE_Toggle_BGM"};
    ToggleSettingItem UIE_Toggle_UI_Sound{*this, "UIE_Toggle_UI_Sound"};
    DropDownSettingItem UIE_DropDown_Quality{*this, "UIE_DropDown_Quality"};
    ButtonSettingItem UIE_Button_Language{*this, "UIE_Button_Language"};
    ToggleSettingItem UIE_Toggle_Vibration{*this, "UIE_Toggle_Vibration"};
    ButtonSettingItem UIE_Button_Debug{*this, "UIE_Button_Debug"};

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void showValues(const Param& values);
    void onClickClose();
};

}
