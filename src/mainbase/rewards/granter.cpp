/*
 * Turns a reward into changes of the player's state. The grant method picks a handler by reward
 * type, the handler calls the service concerned, and note adds a line to the caller's list. Boxes
 * and groups lead back into grantAll, which calls grant again, so rewards can nest; _depth and
 * _isEndless are shared by these calls to stop a box that contains itself. A handler that cannot
 * give its reward returns false, and what was granted before it stays granted.
 */
#include "mainbase/rewards/granter.h"

#include "data/rewards/extrarewardstatus.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using enum ProductRewardCommandType;

// Gives false so that a caller can log and refuse in one return statement.
static bool refuseReward(const std::string& why) {
    LogUtil::logError(why);
    return false;
}

// Gives an empty Info for an unknown id, after logging the table's type and the id. Callers test
// it before they change anything.
template <class Row> static Info<Row> lookUp(const std::string& id) {
    Info<Row> row;
    if (!Row::manager().tryGetValue(id, row))
        refuseReward(formatText("{0} not found: {1}", typeName<Row>(), id));
    return row;
}

bool Granter::grant(const RewardInfo& reward) {
    auto& id = reward.getItemId();
    // What the count means depends on the type: pieces for an item, draws for a random box or
    // group, hours for patrol gold.
    int count = reward.getQuantity();
    switch (reward.rewardType) {
        case GiveCurrency:
            return giveCurrency(id, count);
        case GiveCharacter:
            return giveCharacter(id, count, reward.getGrade());
        case GiveGear:
            return giveGear(id, count, reward.getGrade());
        case GiveRandomRewardBox:
            return giveFromBox(id, count);
        case GiveAllRewardBox:
            return giveFromBox(id, std::nullopt);
        case GiveRandomRewardGroup:
            return giveFromGroup(id, count);
        case GiveRandomBlueprint:
            return giveRandomBlueprints(count);
        case GivePatrolGold:
            return givePatrolGold(count);
        case GiveSubscription:
            return giveSubscription(id);
        // Tickets are items as well, so both are recorded as GiveItem.
        case GiveItem:
        case GiveGachaTicket:
            return giveItem(id, count);
        case GiveAccountExp:
            return giveAccountExp(count);
        case GiveEnergy:
            return giveEnergy(id, count);
        case QueueBundlePopUp:
            return MainBaseServices::shop().addPopUpBundleToActive(id);
        case GiveExtraPatrolEarningForDays:
        case GiveExtraQuickPatrolCountForDays:
        case GiveExtraMaxStaminaForDays:
        case GiveAdsFreeForDays:
            return giveForDays(reward);
        case GiveLifetimePrivilege:
            note("", GiveLifetimePrivilege, 1);  // having bought it is all that it takes
            return true;
        case Unknown:
            break;
    }
    // Reached for Unknown and for a number outside of the enum, hence logged as a number.
    return refuseReward(formatText("Unknown reward type {0}", int(reward.rewardType)));
}

bool Granter::grantAll(const Rewards& rewards) {
    constexpr int DEEPEST = 16;
    // Sixteen calls may be open at once; the seventeenth is refused. With a box that holds itself,
    // the outer list is call 1 and the box is opened in calls 2 to 16 before that happens.
    if (_depth == DEEPEST) {
        _isEndless = true;
        return refuseReward("A reward box lies inside of itself.");
    }
    ++_depth;
    bool isAllGranted = true;
    // A refused reward does not stop the ones after it, and an empty entry is skipped without
    // counting as a refusal.
    for (auto& reward : rewards) {
        if (reward) isAllGranted &= grant(*reward);
        // No other box is opened on the way out, or one that holds itself twice would be opened 2^16 times.
        if (_isEndless && _depth > 1) break;
        // In the endless case only the outermost call gets here. It clears the flag, so the next
        // reward of the outer list is granted as usual, while the result stays false.
        _isEndless = false;
    }
    --_depth;
    return isAllGranted;
}

// Grants each part on its own: a refusal of one is logged but neither stops the others nor reaches
// the caller.
void Granter::grantPatrol(const PatrolYield& yield) {
    giveAccountExp(yield.exp);
    giveCurrency("SoftCurrency", yield.gold);
    giveCurrency("Essence", yield.essence);
    if (yield.blueprints > 0) giveRandomBlueprints(yield.blueprints);
    if (yield.gearBoxes > 0) giveFromBox(PatrolYield::GEAR_BOX, yield.gearBoxes);
}

void Granter::note(const std::string& itemId, ProductRewardCommandType type, int count, int grade) {
    LocalRewardDispatcher::addRecord(_granted, itemId, type, count, grade);
}

// --- things

bool Granter::giveCurrency(const std::string& name, int count) {
    int key = GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(name);
    CurrencyRecord balance;
    // The count is tested first, so the wallet is not touched for zero or less. The note below
    // follows only on success, under the name and not the key.
    if (count <= 0 || !MainBaseServices::wallet().addCurrency(key, count, balance))
        return refuseReward(formatText("add {0} x {1} failed", name, count));
    LogUtil::log(
        formatText("<color=yellow>added {0} x {1}, balance is {2}</color>", name, count, balance.amount()));
    note(name, GiveCurrency, count);
    return true;
}

bool Granter::giveCharacter(const std::string& cardId, int count, int grade) {
    if (!lookUp<CharacterCardInfo>(cardId)) return false;
    for (int i = 0; i < count; ++i)
        MainBaseServices::dormitory().addNewCharacter(cardId, grade, /*skipSave=*/true);
    note(cardId, GiveCharacter, count, grade);
    return true;
}

bool Granter::giveGear(const std::string& gearId, int count, int grade) {
    if (!lookUp<GearInfo>(gearId)) return false;
    // The call stands on the right of `&=`, which does not short-circuit, so the remaining pieces
    // are still tried after one has failed.
    bool isAllAdded = true;
    for (int i = 0; i < count; ++i)
        isAllAdded &= MainBaseServices::armoury().addGear(gearId, /*level=*/1, grade, /*autoSave=*/false,
                                                          /*updateAchievement=*/true);
    note(gearId, GiveGear, count, grade);
    return isAllAdded;
}

bool Granter::giveItem(const std::string& itemId, int count) {
    if (!lookUp<ItemInfo>(itemId)) return false;
    note(itemId, GiveItem, count);
    MainBaseServices::inventory().addItem(itemId, count);
    return true;
}

bool Granter::giveAccountExp(int count) {
    // A negative count is raised to 0, so that experience is not taken away.
    MainBaseServices::playerProgress().playerExpGain(std::max(count, 0));
    note("", GiveAccountExp, count);
    return true;
}

bool Granter::giveEnergy(const std::string& name, int count) {
    EnergyRecord energy;
    MainBaseServices::energy().addEnergy(GameConfig::Energy::convertEnergyNameToEnergyKey(name), count,
                                         energy,
                                         /*autoSavePlayerData=*/true);
    note(name, GiveEnergy, count);
    return true;
}

// The hours are turned into gold by the adventure service and then given as plain currency. The
// record therefore shows the gold and not the hours, and an amount of 0 is refused by
// giveCurrency.
bool Granter::givePatrolGold(int hours) {
    int gold = 0;
    if (!MainBaseServices::adventure().getPatrolGoldAmount(float(hours), gold))
        return refuseReward("apply_GivePatrolGold: failed");
    return giveCurrency("SoftCurrency", gold);
}

// --- chance

bool Granter::giveFromBox(const std::string& boxId, std::optional<int> draws) {
    auto box = lookUp<RewardBoxInfo>(boxId);
    // Tests whether draws is set, not its value: 0 draws is still a draw, while no value gives the
    // whole content of the box.
    return box && grantAll(draws ? box->getRewards(*draws) : box->rewardInfos);
}

bool Granter::giveFromGroup(const std::string& groupId, int draws) {
    auto group = lookUp<RewardGroupInfo>(groupId);
    return group && grantAll(group->getRewards(draws));
}

bool Granter::giveRandomBlueprints(int count) {
    List<std::string> blueprints;
    for (auto& item : ItemInfo::manager().values())
        if (item->type == ItemType::Blueprint) blueprints.push_back(item->itemId);
    // There must be something to pick from before the draw below.
    if (blueprints.empty()) return false;
    OrderedMap<std::string, int> picks;
    // Each pick is made from the full list, so a blueprint can come up again. The tally gives one
    // record for each kind: picks of A, B, A, A, B become A x 3 and B x 2, with two calls of
    // giveItem instead of five.
    for (int i = 0; i < count; ++i) ++picks.obtain(ListExtension::random(blueprints));
    for (auto [itemId, picked] : picks) giveItem(itemId, picked);
    return true;
}

// --- for some days

bool Granter::giveSubscription(const std::string& subsId) {
    // Collects what the subscription itself gives. It is merged into the caller's list only after
    // success, behind the line for the subscription, so a failed one leaves no trace there.
    LocalRewardDispatcher::Result own;
    if (!SubscriptionService::subscribe(subsId, own)) return false;
    note(subsId, GiveSubscription, 1);
    for (auto& record : own.dispatchedRewards) RewardRecord::addRecordToList(_granted, record);
    return true;
}

static bool refuseWithoutSource(ProductRewardCommandType type) {
    // Cuts off the first four letters: GiveAdsFreeForDays is logged as "apply_AdsFreeForDays:
    // ...".
    auto message = formatText("apply_{0}: sourceId is null or empty",
                              enumName(type).substr(std::string_view("Give").size()));
    // Only this type is logged as an error; the other three are logged as exceptions. The outcome
    // is false for all four.
    if (type == GiveAdsFreeForDays) return refuseReward(message);
    LogUtil::logException(Exception(message));
    return false;
}

bool Granter::giveForDays(const RewardInfo& reward) {
    using Bonus = GrExtraPlayerRewardStatusBridge;
    auto type = reward.rewardType;
    // For these types the item id names the source of the bonus, under which it is set, so a blank
    // one is refused.
    auto& source = reward.getItemId();
    if (trimText(source).empty()) return refuseWithoutSource(type);
    int days = reward.paramBlockInt.get(ProductRewardParamType::DaysInt), count = reward.getQuantity();
    // The parameter counts ten-thousandths: 2500 becomes 0.2500, a quarter. Only the patrol
    // earnings use it.
    Decimal share(reward.paramBlockInt.get(ProductRewardParamType::PercentageBase10000Int), /*scale=*/4);

    // The type matches just one of these four lines, so one bonus is set per reward.
    if (type == GiveExtraPatrolEarningForDays) Bonus::setExtraPatrolEarningStatus(source, share, days);
    if (type == GiveExtraQuickPatrolCountForDays) Bonus::setExtraQuickPatrolCountStatus(source, count, days);
    if (type == GiveExtraMaxStaminaForDays) Bonus::setExtraMaxEnergyStatus(source, count, days);
    if (type == GiveAdsFreeForDays) Bonus::setAdsFreeStatus(source, true, days);
    // The record has room for one number. Patrol earnings and freedom from adverts show their
    // days; the other two show the count, such as 3 extra patrols, and not how long it lasts.
    bool showsDays = type == GiveExtraPatrolEarningForDays || type == GiveAdsFreeForDays;
    note(source, type, showsDays ? days : count);
    return true;
}

}
