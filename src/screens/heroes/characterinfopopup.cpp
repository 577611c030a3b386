/*
 * Shows one hero at a time out of a given list. Each form of show ends in
 * setCharacterSelectionList, which drops unknown heroes, builds a row of icons if several remain,
 * and shows the first. A tap marks its icon and passes the hero stored on it to the other setInfo,
 * which fills the panel.
 */
#include "screens/heroes/characterinfopopup.h"

#include "data/roster/characters/charactercardutil.h"
#include "data/roster/grades.h"
#include "screens/heroes/cardview.h"

namespace Tavik {

CharacterInfoPopup::CharacterInfoPopup() {
    for (auto* button : {&_closeButton, &_blocking}) button->setLeftClick([this] { onClickClose(); });
}

void CharacterInfoPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    _skills.onEnable();
}

void CharacterInfoPopup::hidePanel() {
    _chibi.resetView();
    _skills.onDisable();
    _registrations.unregister();
    PopupPanelElement::hidePanel();
}

void CharacterInfoPopup::show(const List<std::string>& characterIds) {
    Cards cards;
    for (auto& id : characterIds) cards.push_back(CharacterCardInfo::manager().get(id));
    setCharacterSelectionList(std::move(cards));
}

void CharacterInfoPopup::setCharacterSelectionList(Cards characterInfos) {
    // This comes before the size is looked at: two ids, one of them unknown, leave a single hero
    // and no row.
    std::erase_if(characterInfos, [](auto& info) { return !info; });
    // The taps of an earlier row go before its icons, or they would pile up with each new list.
    _registrations.unregister();
    _choices.clearSequence();
    _choices.setEnabled(characterInfos.size() > 1);
    if (characterInfos.size() > 1) {
        for (auto& info : characterInfos) addChoice(info);
        setInfo(_choices[0]);
    } else if (!characterInfos.empty()) {
        setInfo(characterInfos[0]);
    }
}

void CharacterInfoPopup::addChoice(const Info<CharacterCardInfo>& info) {
    auto& icon = _choices.addElement(_choices.size());
    icon.setCharacterInfo(info, GradeRules::LOWEST);
    // The hero travels with the icon, so a tap needs no look into the list.
    icon.setProperty("Content", info);
    _registrations +=
        icon.onSelectClicked().register_([this](SquareUIIconElement& tapped) { setInfo(tapped); });
}

void CharacterInfoPopup::setInfo(SquareUIIconElement& icon) {
    // Compares addresses, not heroes, so one icon is marked even if a hero is listed twice.
    for (auto& choice : _choices) choice.setSelected(&choice == &icon);
    setInfo(icon.getProperty<Info<CharacterCardInfo>>("Content"));
}

void CharacterInfoPopup::setInfo(const Info<CharacterCardInfo>& info) {
    auto [hp, attack] = CharacterCardUtil::getCharacterTotalHpAndAtk(/*level=*/1, GradeRules::LOWEST);
    setProperty("headingText", info->getLocalizedName());
    // The pair above gives hp first, but the text takes attack first.
    setProperty("characterInfo", formatText(LocalizationKey{"ui_hero_first_stats"}.localized(), attack, hp));
    _chibi.setSkeletonByInfo(*info);
    _weapon.setWeapon(*info);
    _skills.setInfo(*info, TOP_CHARACTER_GRADE);
}

}
