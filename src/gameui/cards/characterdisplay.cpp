/*
 * Drives a character card through view properties and child elements. setRecord() publishes level
 * and grade, while setCharacterCardInfo() writes name, rarity and type at once and the portrait
 * when its future ends. resetView() makes the card transparent and revealIcon(), reached from both
 * setIcon() overloads, makes it opaque again. A reset therefore comes before the record and the
 * info, not after them.
 */
#include "gameui/cards/characterdisplay.h"

namespace Tavik {

CharacterDisplayUIElement::CharacterDisplayUIElement(Parent parent, std::string_view path)
    : CanvasGroupElement(parent, path) {
    resetView();
}

void CharacterDisplayUIElement::resetView() {
    _characterRecord.cardId.clear();
    _portrait.clear();
    clearIcon();
    typePart.setEnabled(false);
    setProperty("resetView", true);
    publish({});
    setName("");
    disableTagIcon();
    rarityControl.setEnabled(false);
    setAlpha(0);
}

void CharacterDisplayUIElement::setRecord(const CharacterRecord& record) {
    // Three values are kept for record(), but the view gets the whole record, including whether it
    // was seen.
    _characterRecord.cardId = record.cardId;
    _characterRecord.level = record.level;
    _characterRecord.grade = record.grade;
    publish(record);
}

// A view that comes later is told all properties again; an older grade or level must not overrule the record.
void CharacterDisplayUIElement::publish(const CharacterRecord& record) {
    setProperty("setCharacterRecord", record);
    // The record already carries both values, so these are rewritten just where they were set
    // before. After setLevel(5), a record of level 7 must replace the stored 5, or a view bound
    // later would be told 7 and then 5.
    if (tryGetProperty<int>("setGrade")) setGrade(record.grade);
    if (tryGetProperty<int>("setLevel")) setLevel(record.level);
}

void CharacterDisplayUIElement::setCharacterCardInfo(const CharacterCardInfo& info) {
    setName(info.getLocalizedName());
    setRarity(info.getRarityAsKey());
    setType(info.type, info.ultimateType);
    // A failed load is logged and ends in an empty sprite, so the card still appears, in magenta,
    // instead of staying transparent.
    _portrait.setFuture(
        info.getCharacterCardPortrait(), [this](const Ptr<Sprite>& portrait) { setIcon(portrait); },
        [this](const std::exception_ptr& error) {
            LogUtil::logException(error);
            setIcon(Ptr<Sprite>());
        });
}

void CharacterDisplayUIElement::setRarity(const std::string& value) {
    // resetView() switched this part off, so it has to be enabled again along with its new state.
    rarityControl.setEnabled(true);
    rarityControl.setProperty("state", value);
}

void CharacterDisplayUIElement::setType(CharacterCardType cardType, CharacterUltimateType ultType) {
    typePart.setEnabled(true);
    typeIcon.setEnabled(true);
    typeIcon.setCurrentState(lowerText(stateText(cardType)));
    ultPart.setCurrentState(ultType);
}

void CharacterDisplayUIElement::setIcon(const std::string& iconSpriteName) {
    characterIcon.setSpriteName(iconSpriteName);
    revealIcon(!iconSpriteName.empty());
}

void CharacterDisplayUIElement::setIcon(const Ptr<Sprite>& icon) {
    characterIcon.setSprite(icon);
    revealIcon(bool(icon));
}

void CharacterDisplayUIElement::revealIcon(bool hasPicture) {
    characterIcon.setColor(hasPicture ? Color{1, 1, 1, 1} : Color{1, 0, 1, 1});
    if (!characterIcon.enabled()) characterIcon.setEnabled(true);
    setAlpha(1);
}

}
