#pragma once
// The rows of the settings. Their events tell what the player does, never what the code sets.
#include "ui/element/controls.h"

namespace Tavik {

class ToggleSettingItem : public UIElement {
public:
    ToggleSettingItem(Parent parent = {}, std::string_view path = {});  // off at first

    bool isOn = false;
    void setToggle(bool value);
    IVoEvent<bool>& toggleChangedEvent() { return _toggleChanged; }

    ButtonElement toggle{*this, "toggle"};

private:
    VoEvent<bool> _toggleChanged;
};

class DropDownSettingItem : public UIElement {
public:
    DropDownSettingItem(Parent parent = {}, std::string_view path = {});

    void setDropdownOptions(std::vector<std::string> options);  // and chooses the first
    void setDropdownValue(int index) { dropdown.setValue(index); }
    IVoEvent<int>& dropdownChangedEvent() { return _dropdownChanged; }

    DropdownElement dropdown{*this, "dropdown"};
    std::vector<std::string> languageOptions;

private:
    VoEvent<int> _dropdownChanged;
};

class ButtonSettingItem : public UIElement {
public:
    ButtonSettingItem(Parent parent = {}, std::string_view path = {});

    IVoEvent<>& buttonClickedEvent() { return _buttonClicked; }

    ButtonElement button{*this, "button"};

private:
    VoEvent<> _buttonClicked;
};

}
