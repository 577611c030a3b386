/*
 * Turns the type, id, quantity and grade of a reward into the one value that a square icon shows,
 * and opens a preview when such an icon is tapped. A request is first checked for its type and id,
 * then a switch hands it to a small builder or fills the display in place. The builders for gear
 * and characters look up a row and share the handling of grade and count. Callers must test the
 * result, since a reward may end without a display. Nothing is kept between calls.
 */
#include "gameui/icons/squareiconutil.h"

#include "core/text/numberextension.h"
#include "data/config/gamestyle.h"
#include "data/records/characterrecord.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/grades.h"
#include "data/roster/iteminfo.h"
#include "gameui/icons/rewardicons.h"
#include "mainbase/adventure/adventureservice.h"

namespace Tavik {

namespace {

using namespace GameConfig;
using GameStyle::ColorState;
using Display = SquareIconDisplayInfo_Item;
using Reward = ProductRewardCommandType;

// The row stays null when the id is unknown. The miss is logged here, so callers just test for
// null and need no message of their own.
template <class Row> Info<Row> findRow(const std::string& id) {
    Info<Row> row;
    if (!Row::manager().tryGetValue(id, row))
        LogUtil::logError(formatText("{0} not found: {1}", typeName<Row>(), id));
    return row;
}

// The range test leans on the order of the enumerators: a type placed between GiveCurrency and
// GiveRandomRewardGroup will demand an id too. Energy is listed because its id chooses its
// picture.
bool needsItemId(Reward type) {
    return (type >= Reward::GiveCurrency && type <= Reward::GiveRandomRewardGroup) ||
           type == Reward::GiveItem || type == Reward::GiveGachaTicket || type == Reward::GiveEnergy;
}

// The colour state travels in the slot of the main grade, as no grade is passed for a currency.
Display ofCurrency(CurrencyKey::Type type, int amount) {
    return {CommonIcon::getCurrencyIconNameByType(type), amount, int(GameStyle::getCurrencyColorState(type))};
}

// The quantity of this reward means hours. The service turns them into gold through its out
// parameter, and that amount becomes the count.
Display ofPatrolGold(int hours) {
    int gold = 0;
    MainBaseServices::adventure().getPatrolGoldAmount(float(hours), gold);
    return ofCurrency(CurrencyKey::Type::SoftCurrency, gold);
}

// Gear and characters: one of them needs no count.
Display ofPiece(std::string rarity, int quantity, int fullGrade) {
    auto [mainGrade, subGrade] = GradeRules::getGradePair(fullGrade, true);
    Display display{.mainGrade = mainGrade, .subGrade = subGrade, .rarity = std::move(rarity)};
    if (quantity > 1) display.quantity = quantity;
    return display;
}

std::optional<Display> ofCharacter(const std::string& cardId, int quantity, int fullGrade) {
    auto card = findRow<CharacterCardInfo>(cardId);
    if (!card) return {};
    Display display = ofPiece(card->getRarityAsKey(), quantity, fullGrade);
    display.iconSlot = Display::IconSlotType::Character;
    // The loader is stored and not run, so the portrait is fetched when a view shows it. The name
    // stays empty because the view prefers a name to the loader.
    display.iconAsyncFn = card->getCardIconAsyncFn();
    return display;
}

// Unlike a character, gear is drawn by the name of its sprite, in the default Item slot, so it
// needs no loader.
std::optional<Display> ofGear(const std::string& gearId, int quantity, int fullGrade) {
    auto gear = findRow<GearInfo>(gearId);
    if (!gear) return {};
    Display display = ofPiece(gear->rarityAsKey(), quantity, fullGrade);
    display.iconName = toText(gear->iconPath);
    display.gearType = gear->type;
    return display;
}

}

std::optional<Display> SquareIconUtil::getRewardItemDisplay(Reward type, const std::string& itemId,
                                                            int quantity, int fullGrade) {
    // enumDefined also stops numbers that match no enumerator, as a cast can produce them. They
    // would otherwise get past the switch without this warning.
    if (type == Reward::Unknown || !enumDefined(type)) {
        LogUtil::logWarning("setDisplay: Not Implemented Reward Type: " + stateText(type));
        return {};
    }
    // Tested before any lookup, so an empty id is logged as such and not as a missing row.
    if (needsItemId(type) && !isValidItemId(itemId)) return {};

    // For the plain rewards below. Gear and characters get the full grade instead, since their
    // builder splits it into main and sub grade.
    int mainGrade = GradeRules::getMainGrade_SingleDigit(fullGrade);
    switch (type) {
        case Reward::GiveCurrency:
            return ofCurrency(CurrencyKey::convertNameToType(itemId), quantity);
        case Reward::GivePatrolGold:
            return ofPatrolGold(quantity);
        case Reward::GiveCharacter:
            return ofCharacter(itemId, quantity, fullGrade);
        case Reward::GiveGear:
            return ofGear(itemId, quantity, fullGrade);
        case Reward::GiveRandomRewardBox:
        case Reward::GiveAllRewardBox:
        case Reward::GiveRandomRewardGroup: {
            // The colour fills the slot of the main grade, so fullGrade has no effect on boxes and
            // groups.
            auto [iconName, color] = getSpecialProductIcon(type, itemId);
            return Display{iconName, quantity, int(color)};
        }
        case Reward::GiveRandomBlueprint:
        case Reward::GiveAccountExp:
        case Reward::GiveEnergy:
            // Just the picture is taken from the pair. Energy, for example, follows the grade here
            // and loses the green that comes with its icon.
            return Display{getSpecialProductIcon(type, itemId).first, quantity, mainGrade};
        case Reward::GiveItem:
        case Reward::GiveGachaTicket: {
            auto& item = ItemInfo::manager().get(itemId);
            // An id without a row still gives a display, with a blank picture and its count, where
            // gear and characters would give none.
            return Display{item ? item->iconPath : "", quantity, mainGrade};
        }
        case Reward::Unknown:
        case Reward::GiveSubscription:
        case Reward::QueueBundlePopUp:
        case Reward::GiveExtraPatrolEarningForDays:
        case Reward::GiveExtraQuickPatrolCountForDays:
        case Reward::GiveExtraMaxStaminaForDays:
        case Reward::GiveAdsFreeForDays:
        case Reward::GiveLifetimePrivilege:
            return {};  // the offers that give them show what they are
    }
    // Reached by an enumerator without a case above, so a newly added type shows nothing until it
    // is given one.
    return {};
}

std::optional<Display> SquareIconUtil::getRewardItemDisplay(const RewardInfo& info) {
    return getRewardItemDisplay(info.rewardType, info.getItemId(), info.getQuantity(), info.getGrade());
}

bool SquareIconUtil::isValidItemId(const std::string& itemId) {
    if (itemId.empty()) LogUtil::logError("isValidItemId: itemId is null or empty");
    return !itemId.empty();
}

// The id chooses the picture of boxes, groups and energy. Blueprints and experience have one fixed
// picture each and ignore it.
CommonIcon::RewardIcon SquareIconUtil::getSpecialProductIcon(Reward type, const std::string& itemId) {
    switch (type) {
        case Reward::GiveRandomRewardBox:
        case Reward::GiveAllRewardBox:
            return CommonIcon::getRewardBoxIconAndColorState(itemId);
        case Reward::GiveRandomRewardGroup:
            return CommonIcon::getRewardGroupIconAndColorState(itemId);
        case Reward::GiveRandomBlueprint:
            return {"ShopUI-icon-gear-upgarde-blueprint-universal", ColorState::Gray};
        case Reward::GiveAccountExp:
            return {"Common-icon-exp", ColorState::Orange};
        case Reward::GiveEnergy:
            return {Energy::getEnergyIconNameByKey(Energy::convertEnergyNameToEnergyKey(itemId)),
                    ColorState::Green};
        default:
            return {"", ColorState::Gray};
    }
}

std::string SquareIconUtil::countText(int count) { return "x" + NumberExtension::toDisplayString(count); }

UIPanelElement* SquareIconUtil::tryShowInfoPopUpOnClick(const SquareIconElementNew& icon) {
    auto& reward = icon.cacheInfo;
    // A character is previewed straight from its id, while gear must be looked up first because
    // showGear takes the row itself.
    if (reward.rewardType == Reward::GiveCharacter)
        return RewardPreviews::current().showCharacter({"Preview", reward.itemId, 0, 1, reward.fullGrade});
    if (reward.rewardType != Reward::GiveGear) return nullptr;
    auto gear = findRow<GearInfo>(reward.itemId);
    return gear ? RewardPreviews::current().showGear(gear, reward.fullGrade) : nullptr;
}

}
