/*
 * Puts an item, currency, gear, character or reward on a square icon and remembers in contentInfo
 * what it stands for. The setters look up the row, choose picture, rarity, grades and count, and
 * write them to child elements or publish them as properties for the view. Items and characters
 * have separate pictures, so showing one kind turns the other off. contentInfo has to be filled
 * before setGrades, which reads its type to decide on the frame of a character. A reward is sent
 * by its type to the setter that fits.
 */
#include "gameui/icons/squareuiiconelement.h"

#include "data/config/gamestyle.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/grades.h"
#include "data/roster/iteminfo.h"
#include "gameui/icons/squareiconutil.h"

namespace Tavik {

using GameStyle::ColorState;
using Reward = ProductRewardCommandType;

// Negative means none: the view hides the level below 0, and setGrades shows the sub grade
// background from 0 up.
constexpr int NO_SUB_GRADE = -1, NO_LEVEL = -1;

// A view that comes later, or that a list hands on from another icon, is told all properties again in the
// order of their first setting. So each is set here once, and after those that it overrules.
SquareUIIconElement::SquareUIIconElement(Parent parent, std::string_view path, int index)
    : UIElement(parent, path), index(index) {
    resetView();
    // The reset sets neither grades nor a picture, so the empty box follows and gives these a
    // first value too.
    showEmptyBox();
    selectButton.setLeftClick([this] { _onSelectClicked.fire(*this); });
    selectButton.setLongPressHover([this](const Sender& sender, bool isPressed) {
        // A press without a sender component is not passed on, so listeners can count on having
        // one.
        if (sender.component) _onLongPressed.fire(sender.component, isPressed, *this);
    });
}

void SquareUIIconElement::resetView() {
    setSelected(false);
    setProperty("count", "");
    // Published before the gear, tick and banner properties below, so a view that is told them
    // again resets first and then takes their values.
    setProperty("resetView", true);
    contentInfo = {};
    // A portrait that is still loading would otherwise appear on the icon after the reset.
    _portrait.clear();

    // What the reset takes from the view must not come back with the next one.
    setProperty("setGearRecord", ShownGear());
    // The view skips null gear, so this changes nothing on screen. It replaces the stored gear
    // that the next view would be told.
    setProperty("setGearInfo", Info<GearInfo>());
    setGearLevelText(NO_LEVEL);
    showItemPart(false);
    setTickEnable(false);
    setAttentionTagEnable(false);
    setBanner("");
}

// ---- things without a rarity

void SquareUIIconElement::showPlainThing(const std::string& iconName, ContentInfo content, int mainGrade) {
    setIconOnly(iconName);
    showItemPart(true);
    // Goes in before setGrades, which would otherwise still see the type of a character shown
    // before and bring its frame back.
    contentInfo = std::move(content);
    setCount(contentInfo.quantity);
    setGrades(mainGrade, NO_SUB_GRADE);
    rarity.setEnabled(false);
}

void SquareUIIconElement::showEmptyBox() {
    // Cleared first, so that setGrades no longer sees a character. The count of 0 becomes an empty
    // text.
    contentInfo = {};
    setCount(0);
    setGrades(int(ColorState::Gray), NO_SUB_GRADE);
    hideCharacter();
    itemIcon.setEnabled(false);
    rarity.setEnabled(false);
}

void SquareUIIconElement::setItem(const std::string& itemId, int count) {
    setItem(ItemInfo::manager().get(itemId), count);
}

// An item without a row is still shown as a plain thing, with a blank picture, an empty id, the
// lowest grade and the count that was asked for.
void SquareUIIconElement::setItem(const Info<ItemInfo>& item, int count) {
    showPlainThing(item ? item->iconPath : "", {item ? item->itemId : "", count, ContentType::Item},
                   GradeRules::getMainGrade_SingleDigit(item ? item->grade : GradeRules::LOWEST));
}

void SquareUIIconElement::setCurrency(GameConfig::CurrencyKey::Type type, int count) {
    std::string iconName = GameConfig::CommonIcon::getCurrencyIconNameByType(type);
    // A currency without a picture keeps the sprite name that the icon already has, since
    // showPlainThing would otherwise overwrite it with a blank.
    if (iconName.empty()) iconName = itemIcon.getProperty<std::string>("spriteName");
    showPlainThing(iconName, {stateText(type), count, ContentType::Currency},
                   int(GameStyle::getCurrencyColorState(type)));
}

void SquareUIIconElement::setSpecialProductIcon(Reward rewardType, const std::string& itemId, int count) {
    auto [iconName, color] = SquareIconUtil::getSpecialProductIcon(rewardType, itemId);
    showPlainThing(iconName, {stateText(rewardType), count, ContentType::None}, 0);
    // Has to follow showPlainThing, whose setGrades has just given the background the state "0";
    // the colour of the product replaces it.
    setBackGroundColor(int(color));
}

// ---- gear and characters

void SquareUIIconElement::showRarity(std::string key) {
    rarity.setCurrentState(std::move(key));
    rarity.setEnabled(true);
}

void SquareUIIconElement::setGearInfo(const std::string& gearId, int fullGrade) {
    setGearInfo(GearInfo::manager().get(gearId), fullGrade);
}

void SquareUIIconElement::setGearInfo(const Info<GearInfo>& gear, int fullGrade) {
    // Set even when null, so that gear shown before is not kept for the next view.
    setProperty("setGearInfo", gear);
    if (!gear) return showEmptyBox();
    setIconOnly(toText(gear->iconPath));
    contentInfo = {gear->gearId, 1, ContentType::Gear};
    showRarity(gear->rarityAsKey());
    auto [mainGrade, subGrade] = GradeRules::getGradePair(fullGrade, true);
    setGrades(mainGrade, subGrade);
    setCount(1);
}

void SquareUIIconElement::setGearRecord(const GearRecord& record) {
    setGearRecord(record, GearInfo::manager().get(record.gearId));
}

void SquareUIIconElement::setGearRecord(const GearRecord& record, const Info<GearInfo>& gear) {
    // Goes before the level and the info. The view takes both from the record as well, and the
    // separate properties then have the last word.
    setProperty("setGearRecord", ShownGear(record, gear));
    setGearLevelText(record.level);
    setGearInfo(gear, record.grade);
}

void SquareUIIconElement::setCharacterInfo(const std::string& characterId, int fullGrade) {
    setCharacterInfo(CharacterCardInfo::manager().get(characterId), fullGrade);
}

void SquareUIIconElement::setCharacterInfo(const Info<CharacterCardInfo>& card, int fullGrade) {
    if (!card) return showEmptyBox();
    // The type must be Character before setGrades runs, or the frame would not be turned on.
    contentInfo = {card->cardId, 1, ContentType::Character};
    // Rarity, grades and count do not wait for the portrait. If the load fails, just the character
    // picture is hidden and the rest stays.
    _portrait.setFuture(
        card->getCardIconAsync(),
        [this](const Ptr<Sprite>& portrait) {
            characterIcon.setEnabled(true);
            characterIcon.setSprite(portrait);
        },
        [this](const std::exception_ptr&) { characterIcon.setEnabled(false); });
    showRarity(card->getRarityAsKey());
    itemIcon.setEnabled(false);
    auto [mainGrade, subGrade] = GradeRules::getGradePair(fullGrade, true);
    setGrades(mainGrade, subGrade);
    setCount(1);
}

void SquareUIIconElement::hideCharacter() {
    // Dropped along with the picture, or a portrait that arrives late would turn it on again.
    _portrait.clear();
    characterIcon.setEnabled(false);
    itemRareFrame.setEnabled(false);
}

// ---- rewards

void SquareUIIconElement::setRewardInfo(const RewardInfo& reward) {
    const std::string& id = reward.getItemId();
    switch (reward.rewardType) {
        case Reward::Unknown:
            // Leaves the icon as it was, without clearing it.
            return;
        case Reward::GiveCurrency:
        case Reward::GivePatrolGold:
            return setCurrency(GameConfig::CurrencyKey::convertNameToType(id), reward.getQuantity());
        case Reward::GiveCharacter:
            return setCharacterInfo(id, reward.getGrade());
        case Reward::GiveGear:
            return setGearInfo(id, reward.getGrade());
        case Reward::GiveItem:
            return setItem(id, reward.getQuantity());
        default:
            // Takes boxes, blueprints, experience and energy, and also the types without a
            // picture, which end as a blank icon on gray.
            return setSpecialProductIcon(reward.rewardType, id, reward.getQuantity());
    }
}

// As from a table, but gear tells its level, and patrol gold is no currency.
void SquareUIIconElement::setRewardRecord(const RewardRecord& reward) {
    if (reward.rewardType == Reward::GivePatrolGold)
        return setSpecialProductIcon(reward.rewardType, reward.itemId(), reward.count());
    // Repacked as a RewardInfo, so that records and table rewards share one switch.
    setRewardInfo({reward.rewardType, reward.paramBlockInt, reward.paramBlockString});
    // setGearInfo does not touch the level, so it is added here, after the gear is set.
    if (reward.rewardType == Reward::GiveGear) setGearLevelText(reward.level());
}

// ---- parts

void SquareUIIconElement::setIconOnly(const std::string& iconName) {
    // Through hideCharacter this also drops a portrait that is still loading and turns the rare
    // frame off.
    hideCharacter();
    itemIcon.setSpriteName(iconName);
    itemIcon.setEnabled(true);
}

void SquareUIIconElement::setCount(int count, bool showCountLessThanOne) {
    // A count of 1 or less gives an empty text, unless showCountLessThanOne asks for it; then even
    // 0 is written out. contentInfo keeps the real number in both cases.
    setProperty("count", count > 1 || showCountLessThanOne ? SquareIconUtil::countText(count) : "");
    contentInfo.quantity = count;
}

void SquareUIIconElement::setGrades(int mainGrade, int subGrade) {
    // Relies on contentInfo describing the new content already. The frame is turned on here and
    // never off; hideCharacter does that.
    if (contentInfo.type == ContentType::Character) {
        itemRareFrame.setCurrentState(toText(mainGrade));
        itemRareFrame.setEnabled(true);
    }
    setProperty("setMainGrade", mainGrade);
    // After setMainGrade, which colours the same background in the view.
    setBackGroundColor(mainGrade);
    // 0 and -1 differ. Sub grade 0 shows the background without a level, since the tag in the view
    // starts at 1; -1 hides both.
    setProperty("showSubGradeBackground", subGrade >= 0);
    setProperty("setSubGrade", subGrade);
}

void SquareUIIconElement::setBackGroundColor(int color) { setProperty("state", toText(color)); }

void SquareUIIconElement::setBlockingEnable(IconBlockingState state) {
    // The selected state shows the tick, which blocks as well. The other states set the blocking
    // alone and do not touch the tick.
    if (state == IconBlockingState::selected)
        setTickEnable(true);
    else
        setBlockingEnable(state == IconBlockingState::active);
}

void SquareUIIconElement::setTickEnable(bool enable) {
    // The view moves the blocking along with the tick. The blocking property is then set to the
    // same value, so a view told both again ends in the same state.
    setProperty("setTickEnable", enable);
    setBlockingEnable(enable);
}

void SquareUIIconElement::setEquipped(bool isEquipped) {
    // Uses the one banner of the icon: true replaces a text set before, and false clears the
    // banner whatever it said.
    setBanner(isEquipped ? LocalizationKey{"ui_common_equipped"}.localized() : "");
}

}
