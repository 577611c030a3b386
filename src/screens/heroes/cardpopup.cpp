/*
 * Draws a hero's card and passes its button presses on as events. The static show opens the panel
 * and picks the parts to enable. After that the setters fill it, with setInfo spreading one record
 * over name, pictures, grade, stats and skills. Hiding clears the pictures and the name and stops
 * the skill list, which onPanelShown starts again.
 */
#include "screens/heroes/cardpopup.h"

#include "core/text/numberextension.h"
#include "data/roster/characters/charactercardutil.h"
#include "gameui/loading/miniloadingui.h"
#include "screens/parts/buttons.h"
#include "screens/router/popups.h"

namespace Tavik {

// ---- the buttons

LevelUpAreaLayout::LevelUpAreaLayout(Parent parent, std::string_view path)
    : StateControlElement(parent, path, "enabled") {
    // Each click is handed straight to an event, so listeners need not know the buttons.
    _levelUpButton.setLeftClick(levelUpEvent);
    _levelUpToMaxButton.setLeftClick(levelUpToMaxEvent);
    _limitBreakButton.setLeftClick(limitBreakEvent);
    keepRectOf(_levelUpToMaxButton, levelUpButtonRect);
}

// Gives the icon, the amount and a line break, so that two results can simply be joined. An amount
// that the player cannot pay is wrapped in a red colour tag.
static std::string costLine(std::string_view icon, int amount, bool isAffordable) {
    auto number = NumberExtension::toDisplayString(amount);
    if (!isAffordable) number = "<color=red>" + number + "</color>";
    return formatText("<sprite name=\"{0}\">{1}\n", icon, number);
}

void LevelUpAreaLayout::setLevelUpButtonState(int cost, bool enoughCostToLevelUp, int exp,
                                              bool enoughEssenceToLevelUp) {
    // Both buttons need both currencies. With enough gold but too little essence the two are
    // blocked, and only the essence turns red. The limit break button is left alone, since these
    // costs are not its own.
    for (auto* button : {&_levelUpButton, &_levelUpToMaxButton})
        button->setInteractable(enoughCostToLevelUp && enoughEssenceToLevelUp);
    _levelUpButton.setProperty("costText", costLine("icon_coin", cost, enoughCostToLevelUp) +
                                               costLine("icon_exp", exp, enoughEssenceToLevelUp));
}

// ---- coming and going

CharacterCardInfoFsPopup::CharacterCardInfoFsPopup() {
    _squadButton.setEnabled(false);
    _backButton.setLeftClick([this] { hidePanel(); });
    keepRectOf(_backButton, _backButtonRect);
}

CharacterCardInfoFsPopup& CharacterCardInfoFsPopup::show(LayoutOption layoutOption,
                                                         const GameStateID& currentState) {
    auto& popup = UIPanelElementManager::showPopupPanel<CharacterCardInfoFsPopup>(MAIN_BASE, currentState);
    popup.setCurrencyBarEnable(hasLayoutFlag(layoutOption, LayoutOption::ShowCurrencies));
    popup.setLevelUpAreaEnable(hasLayoutFlag(layoutOption, LayoutOption::ShowLevelUpArea));
    return popup;
}

void CharacterCardInfoFsPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    setCanvasEnable(true);
    _skills.onEnable();
}

// Nothing of this hero may show while the pictures of the next one load.
void CharacterCardInfoFsPopup::hidePanel() {
    // Leaving before anything is cleared keeps the card whole while hiding is blocked.
    if (canHidePanelByBlockingArea) return;
    _standImage.setEmpty();
    _standImage.setEnabled(false);
    _chibi.resetView();
    _rollingName.setText("");
    _flash.playAnimation("");
    // The counterpart of onEnable in onPanelShown. The two must stay paired, or the list would not
    // start again at the next showing.
    _skills.onDisable();
    PopupPanelElement::hidePanel();
}

// ---- what it shows

void CharacterCardInfoFsPopup::setCurrencyBarEnable(bool enable) {
    _gold.setEnabled(enable);
    _essence.setEnabled(enable);
}

void CharacterCardInfoFsPopup::setGoldCoin(std::int64_t amount) {
    _gold.setText(NumberExtension::toDisplayString(amount));
}

void CharacterCardInfoFsPopup::setEssence(std::int64_t amount) {
    _essence.setText(NumberExtension::toDisplayString(amount));
}

void CharacterCardInfoFsPopup::setInfo(const CharacterRecord& record) {
    auto& info = CharacterCardInfo::manager().get(record.cardId);
    // An unknown card leaves everything as it was.
    if (!info) return;
    setProperty("characterNameText", info->getLocalizedName());
    _rollingName.setText(info->getLocalizedName());
    _raritySign.setEnabled(info->rarity == CharacterCardRarity::SuperRare);
    showPictures(*info);

    setProperty("LEVEL_TEXT", toText(record.level));
    showGrade(record.grade);
    auto [hp, attack] = record.getCharacterHpAndAtk();
    _hp.setText(toText(hp));
    _attack.setText(toText(attack));
    _weapon.setWeapon(*info);
    _skills.setInfo(*info, record.grade);
}

void CharacterCardInfoFsPopup::showPictures(const CharacterCardInfo& info) {
    bool hasPicture = !info.characterConfigPath.empty();
    // Takes back what hidePanel switched off.
    _standImage.setEnabled(true);
    // White leaves the sprite's own colours as they are. Without a configured path the image turns
    // magenta and the method ends there, so neither the portrait nor the chibi is set.
    _standImage.setColor(hasPicture ? Color{1, 1, 1, 1} : Color{1, 0, 1, 1});
    if (!hasPicture) return;
    auto portrait = info.getCharacterFullBodyPortrait();
    // The loading sign is left out for a portrait that is already there, and would otherwise
    // appear for nothing.
    if (!portrait.isCompleted()) MiniLoadingUI::instance().showWhileWaiting(portrait);
    _standImage.setSpriteFuture(portrait);
    _chibi.setSkeletonByInfo(info);
}

void CharacterCardInfoFsPopup::showGrade(int grade) {
    auto [mainGrade, subGrade] = CharacterCardUtil::getGradePair(grade, /*mainGradeSingleDigit=*/true);
    // The states of the background are named by the single digit of the main grade, so each digit
    // that can occur needs a state of that name.
    _background.setCurrentState(toText(mainGrade));
    // A sub grade of 0 means a plain main grade, and no number is shown.
    _subGrade.setEnabled(subGrade > 0);
    _subGrade.setText(toText(subGrade));
    // The cap depends on the whole grade, not just on its main part.
    setProperty("LEVEL_CAP_TEXT", toText(CharacterCardUtil::getGradeLevelMaxCap(grade)));
}

void CharacterCardInfoFsPopup::reactToCharacterLevelUp() {
    _flash.skipAndPlayAnimation("LEVEL_UP");
    _celebration.ofLevelUp();
}

}
