/*
 * Wraps a toggle, a dropdown and a button so that the input of each is passed on through an event
 * of its own.
 */
#include "gameui/settings/settingitems.h"

namespace Tavik {

ToggleSettingItem::ToggleSettingItem(Parent parent, std::string_view path) : UIElement(parent, path) {
    setToggle(false);
    toggle.setLeftClick([this] {
        // The state flips before the event fires, so a handler that reads isOn finds the new
        // value.
        setToggle(!isOn);
        _toggleChanged.fire(isOn);
    });
}

void ToggleSettingItem::setToggle(bool value) {
    isOn = value;
    toggle.setProperty("state", isOn ? "on" : "off");
}

DropDownSettingItem::DropDownSettingItem(Parent parent, std::string_view path) : UIElement(parent, path) {
    dropdown.onOptionChange = [this](int index) { _dropdownChanged.fire(index); };
}

void DropDownSettingItem::setDropdownOptions(std::vector<std::string> options) {
    languageOptions = std::move(options);
    dropdown.setOptions(languageOptions);
    // A caller that wants another entry must choose it after this call; an empty list chooses
    // nothing.
    if (!languageOptions.empty()) setDropdownValue(0);
}

ButtonSettingItem::ButtonSettingItem(Parent parent, std::string_view path) : UIElement(parent, path) {
    button.setLeftClick(_buttonClicked);
}

}
