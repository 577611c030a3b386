/*
 * Reads what is typed or picked on the debug page and turns it into grants. Gear, currencies and
 * items go straight to their services from the click handlers; for heroes the page only fires an
 * event with the amount, and its getters supply card, level and grade. The drop-downs are empty
 * until the setters have filled them. Input that is no number falls back to a default, is ignored
 * or is answered with a message, depending on the field.
 */
#include "screens/debug/debugpage.h"

#include "data/battle/weaponinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/grades.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/wallet/walletservice.h"
#include "screens/router/popups.h"

namespace Tavik {

namespace {

// The position counts: setCurrencyOptions() offers the names in this order, and addCurrency()
// takes the chosen index back into this table.
constexpr struct {
    const char* name;
    int key;
} CURRENCIES[] = {{"gold", Currency::GOLD},
                  {"diamond", Currency::GEMS},
                  {"essence", Currency::ESSENCE},
                  {"revive token", Currency::REVIVE_TOKENS}};

std::optional<int> numberIn(const ValueInputElement& input) { return parseNumber<int>(input.currentValue()); }

// The same, but the player is told where it is none.
std::optional<int> demandNumberIn(const ValueInputElement& input) {
    auto number = numberIn(input);
    if (!number) showMenuMessage("Cannot parse " + input.currentValue() + " to int");
    return number;
}

}

void OptionsDropdown::offer(List<std::string> newOptions) {
    options = std::move(newOptions);
    setOptions(options);
    // An empty list has no first entry to choose; chosen() then gives an empty text.
    if (!options.empty()) setValue(0);
}

std::string OptionsDropdown::chosen() const {
    // The index may lie outside the list, as when nothing is offered, so both ends are checked.
    return currentValue >= 0 && currentValue < std::ssize(options) ? options[currentValue] : "";
}

MainMenuDebugPageUI::MainMenuDebugPageUI() {
    _addCharacters.setLeftClick([this] {
        // Without a readable amount the click does nothing, and no message is shown.
        if (auto amount = numberIn(_amountInput)) _characterAddClicked.fire(*amount);
    });
    _characterDropdown.onOptionChange = [this](int) { refreshCharacterStatDisplay(); };
    _levelSlider.onSliderChanged = [this](float) { showLevel(); };
    // The grade limits the level, so a new grade can change the level shown although the slider
    // has not moved.
    _gradeInput.onValueChange = [this](const std::string&) { showLevel(); };
    for (auto& kind : _gearDropdowns)
        kind.functionButton.setLeftClick([this, &kind] { addGearClick(GearType(kind.gearTypeIndex)); });
    _addAllGear.setLeftClick({this, &MainMenuDebugPageUI::addDummyGearsData});
    _currency.functionButton.setLeftClick({this, &MainMenuDebugPageUI::addCurrency});
    _item.functionButton.setLeftClick({this, &MainMenuDebugPageUI::addItem});
}

void MainMenuDebugPageUI::setUp() {
    // The lowest grade is put ahead of the rows of the table, which makes it the one chosen at
    // first. The grade and level tables must be loaded before this runs.
    List<std::string> grades{toText(GradeRules::LOWEST)};
    for (auto& row : GearGradeInfo::manager().values()) grades.push_back(toText(row->grade));
    _gearGradeDropdown.offer(std::move(grades));
    showLevel();
}

int MainMenuDebugPageUI::getSelectedUnlockChapterId() const {
    return numberIn(_unlockChapterInput).value_or(-1);
}
int MainMenuDebugPageUI::getSelectedClearChapterId() const {
    return numberIn(_clearChapterInput).value_or(-1);
}

// ---- heroes

void MainMenuDebugPageUI::setCharacterDropdownOptions(List<std::string> cardIds) {
    _characterDropdown.offer(std::move(cardIds));
    // Called here as well, since an empty list chooses nothing and the text of the last hero would
    // otherwise stay.
    refreshCharacterStatDisplay();
}

int MainMenuDebugPageUI::getSelectedCharacterGrade() const {
    // An empty field counts as 0 and is raised to the lowest grade, as is any smaller number.
    return std::max(numberIn(_gradeInput).value_or(0), GradeRules::LOWEST);
}

int MainMenuDebugPageUI::getCappedLevel(float part) const {
    // The slider gives a share of all levels, rounded up and at least 1. With 100 levels, 0.25
    // gives 25 and 0 gives 1; if the grade allows only 20, the 25 becomes 20.
    int level = std::max(1, int(std::ceil(float(CharacterLevelInfo::manager().count()) * part)));
    return std::min(level, CharacterCardUtil::getGradeLevelMaxCap(getSelectedCharacterGrade()));
}

void MainMenuDebugPageUI::refreshCharacterStatDisplay() {
    Info<CharacterCardInfo> card;
    if (!CharacterCardInfo::manager().tryGetValue(getSelectedCharacterCardId(), card))
        return _stats.setText("");
    auto text = formatText("Character Info\nCharacter (level 1): {0}\nspeedBase: {1}\n",
                           card->getLocalizedName(), card->speedBase);
    // A hero whose weapon has no row still gets the first part of the text.
    if (Info<WeaponInfo> weapon; WeaponInfo::manager().tryGetValue(card->mainWeaponId, weapon)) {
        _weaponIcon.setSpriteName(weapon->iconPath);
        text += formatText("\nWeapon Info\nmainWeapon: {0}\nmainWeaponId: {1}\n", weapon->displayName(),
                           weapon->id());
    }
    _stats.setText(text);
}

// ---- gear

GearDropdownElement& MainMenuDebugPageUI::getDropdownByType(GearType type) {
    // Checked before the value serves as an index into the array.
    if (!enumDefined(type)) throw ArgumentOutOfRangeException("type");
    return _gearDropdowns[std::size_t(type)];
}

void MainMenuDebugPageUI::setGearDropdownOptions(const OrderedMap<GearType, List<std::string>>& gearGrp) {
    for (auto [type, gearIds] : gearGrp) {
        // The blank entry comes first and so is the one chosen at the start. addGearClick() takes
        // it as no gear and grants nothing until one is picked.
        List<std::string> options{""};
        options.insert(options.end(), gearIds.begin(), gearIds.end());
        getDropdownByType(type).offer(std::move(options));
    }
}

void MainMenuDebugPageUI::grantGear(const std::string& gearId) {
    // The drop-down holds grades as text; if none can be read, the lowest is granted.
    int grade = parseNumber<int>(_gearGradeDropdown.chosen()).value_or(GradeRules::LOWEST);
    MainBaseServices::armoury().addGear(gearId, /*level=*/1, grade);
}

void MainMenuDebugPageUI::addGearClick(GearType gearType) {
    auto gearId = getDropdownByType(gearType).chosen();
    if (gearId.empty()) return;
    grantGear(gearId);
    showMenuMessage(formatText("Add Gear {0}({1}) grade:{2} complete!",
                               GearInfo::manager().get(gearId)->displayName, gearId,
                               _gearGradeDropdown.chosen()));
}

void MainMenuDebugPageUI::addDummyGearsData() {
    OneWrite write;
    // Every gear in the table comes in the grade that is picked at the moment.
    for (auto& gear : GearInfo::manager().values()) grantGear(gear->gearId);
}

// ---- currencies and items

void MainMenuDebugPageUI::setCurrencyOptions() {
    List<std::string> names;
    for (auto& currency : CURRENCIES) names.push_back(currency.name);
    _currency.dropdown.offer(std::move(names));
}

void MainMenuDebugPageUI::addCurrency() {
    auto amount = demandNumberIn(_currency.input);
    if (!amount) return;
    // Relies on the drop-down having been filled by setCurrencyOptions(), whose order is that of
    // the table.
    auto& currency = CURRENCIES[_currency.dropdown.currentValue];
    // The message appears only if the wallet reports success.
    if (MainBaseServices::wallet().addCurrency(currency.key, *amount))
        showMenuMessage(formatText("Add Currency ({0}) x{1} complete!", currency.name, *amount));
}

void MainMenuDebugPageUI::addItem() {
    auto amount = demandNumberIn(_item.input);
    if (!amount) return;
    MainBaseServices::inventory().addItem(_item.dropdown.chosen(), *amount);
    // Saved here explicitly, after the item has been added and before the message says so.
    savePlayerData();
    showMenuMessage(formatText("Add Item ({0}) x{1} complete!", _item.dropdown.chosen(), *amount));
}

}
