/*
 * Builds the page from its named controls and splits the work with the state that owns it. The
 * state fills the lists through the setters, listens to the public buttons and to the event for
 * new heroes, and then asks the getters for what is selected. The getters read the controls at the
 * time of the call, so nothing has to be kept in step between a choice and a click. The private
 * buttons are wired in the constructor.
 */
#pragma once
// For who develops: a page that grants heroes, gear, items and currencies, and moves progress on. It carries
// out what concerns gear, items and currencies itself, and leaves the rest to its state.
#include <array>

#include "data/roster/gearinfo.h"
#include "ui/panel/panel.h"

namespace Tavik {

// A drop-down that knows its options.
struct OptionsDropdown : DropdownElement {
    using DropdownElement::DropdownElement;
    void offer(List<std::string> newOptions);  // with the first one chosen
    std::string chosen() const;                // empty where there is none

    // The same list that the control shows. chosen() looks up the index here, so options should
    // change through offer() only.
    List<std::string> options;
};

// One drop-down for each kind of gear, with its own button to grant. The index becomes part of the
// name in the view: 3 looks for "gearDropdown_3".
struct GearDropdownElement : OptionsDropdown {
    GearDropdownElement(Parent parent, int gearTypeIndex)
        : OptionsDropdown(parent, "gearDropdown_" + toText(gearTypeIndex)), gearTypeIndex(gearTypeIndex) {}

    const int gearTypeIndex;
    ButtonElement functionButton{*this, "functionButton"};
};

// What to grant, how many, and the button that does it; currencies and items both use this form.
struct AddItemDropDownElement : UIElement {
    using UIElement::UIElement;
    OptionsDropdown dropdown{*this, "dropdown"};
    ValueInputElement input{*this, "input"};
    ButtonElement functionButton{*this, "functionButton"};
};

class MainMenuDebugPageUI final : public UIPanelElement {
public:
    MainMenuDebugPageUI();

    // Fills the gear grades and shows the first level. It reads data tables, which is why it is
    // apart from the constructor.
    void setUp();
    void setCharacterDropdownOptions(List<std::string> cardIds);
    void setGearDropdownOptions(const OrderedMap<GearType, List<std::string>>& gearGrp);
    void setItemDropdownOptions(List<std::string> itemIds) { _item.dropdown.offer(std::move(itemIds)); }
    void setCurrencyOptions();

    std::string getSelectedCharacterCardId() const { return _characterDropdown.chosen(); }
    // The slider's share of all levels, cut to what the typed grade allows, so it also depends on
    // the grade field.
    int getSelectedCharacterLevel() const { return getCappedLevel(_levelSlider.currentValue); }
    int getSelectedCharacterGrade() const;  // at least 10
    // Both are -1 where no number is typed.
    int getSelectedUnlockChapterId() const;
    int getSelectedClearChapterId() const;

    void addGearClick(GearType gearType);
    void addDummyGearsData();  // one of each
    void addCurrency();
    void addItem();

    // Fires only for an amount that could be read; card, level and grade are to be asked from the
    // getters.
    IVoEvent<int>& characterAddButtonClickEvent() { return _characterAddClicked; }  // tells how many
    // From here on, the buttons the page does not handle itself. They are public so that the state
    // can attach its own actions.
    ButtonElement generateAllCharacterRecordButton{*this, "generateAllCharacterRecordButton"};
    ButtonElement unlockChapterButton{*this, "unlockChapterButton"},
        unlockAllChapterButton{*this, "unlockAllChapterButton"};
    ButtonElement clearChapterButton{*this, "clearChapterButton"},
        clearAllChapterButton{*this, "clearAllChapterButton"};
    ButtonElement unlockAllStageButton{*this, "unlockAllStageButton"};
    ButtonElement refillStaminaEnergyButton{*this, "refillStaminaEnergyButton"};
    ButtonElement nextLoginDayButton{*this, "nextLoginDayButton"},
        resetTutorialButton{*this, "resetTutorialButton"};

private:
    int getCappedLevel(float part) const;
    void showLevel() { _characterLevel.setText(toText(getSelectedCharacterLevel())); }
    void refreshCharacterStatDisplay();
    GearDropdownElement& getDropdownByType(GearType type);
    void grantGear(const std::string& gearId);

    // Has to stay ahead of the button and the two inputs below, which take it as their parent when
    // they are built.
    OptionsDropdown _characterDropdown{*this, "characterDropdown"};
    ButtonElement _addCharacters{_characterDropdown, "functionButton"};
    ValueInputElement _amountInput{_characterDropdown, "characterAmountInput"};
    ValueInputElement _gradeInput{_characterDropdown, "characterGradeInput"};
    SliderElement _levelSlider{*this, "levelSlider"};
    TextElement _characterLevel{*this, "characterLevel"}, _stats{*this, "playerStatLabel"};
    SpriteElement _weaponIcon{*this, "weaponIconImage"};
    VoEvent<int> _characterAddClicked;

    // The position in the array equals the index given to the element, and getDropdownByType()
    // relies on this. A new gear type needs its own entry at the matching place.
    std::array<GearDropdownElement, 5> _gearDropdowns{
        {{*this, 0}, {*this, 1}, {*this, 2}, {*this, 3}, {*this, 4}}};
    OptionsDropdown _gearGradeDropdown{*this, "gearGradeDropdown"};
    ButtonElement _addAllGear{*this, "generateGearRecordButton"};

    AddItemDropDownElement _currency{*this, "currency"}, _item{*this, "item"};
    ValueInputElement _unlockChapterInput{*this, "unlockChapterInput"},
        _clearChapterInput{*this, "clearChapterInput"};
};

}
