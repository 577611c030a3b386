/*
 * Brings the game to the point where one more press pays or grants something, and hands that
 * button back unpressed. A walk first sets the player up through the services or the save where
 * that is needed, then opens the page or popup and returns the button's place, a tally and the
 * change one press should make. The tally is a function, so the caller can read it before and
 * after the press and compare. All walks work on the same running game, so what one leaves in the
 * save or the wallet is there for the next.
 */
#include "screens/paying/buttons.h"

#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/roster/talentinfo.h"
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/offers/lifetimeprivilegeservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/wares.h"
#include "screens/gacha/resultpopup.h"
#include "screens/missions/newbiemissionpopup.h"
#include "screens/router/popups.h"

namespace Tavik {

namespace {

using VoProduct::Category, VoProduct::CostType;
using Walk = std::function<PayingButton(Game&)>;
using Tally = std::function<std::int64_t()>;

constexpr auto HOME = "HomePage", GACHA = "GachaPage", MISSIONS = "MissionUI",
               FIRST_WEEK = "NewbieMissionFSPopup", PRIVILEGE = "LifetimePrivilegePopup",
               BARGAINS = "DiscountShopFSPopup", CARDS = "MonthCardFSPopup";
// One path serves both for buying the card and for claiming its gift; whether a card is held
// decides which of the two a press does.
constexpr auto MONTH_CARD = "month_card_n", ITS_BUTTON = "UIE_MonthCard_Normal/UIE_Button_Purchase";

void openFromHome(Game& game, const char* button) {
    game.openPage("Home");
    game.tap(HOME, button);
}

// ---- what is counted

int keyOf(const std::string& currency) {
    return GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(currency);
}

// The key is looked up once, when the tally is made; the wallet is asked anew at each call.
Tally amountOf(const std::string& currency) {
    return [key = keyOf(currency)] { return MainBaseServices::wallet().getTotalCurrencyOf(key, 0); };
}

// Only the pointer is captured, so the name must outlive the tally. String literals do.
Tally counter(const char* name) {
    return [name] { return std::int64_t(MainBaseServices::achievement().getRecordProgress(name)); };
}

// The product is looked up here and dereferenced at each call without a check, so the id must be
// in the catalogue.
Tally purchasesOf(const std::string& productId) {
    return [product = VoProductCatalogue::getPossibleProductInfo(productId)] {
        return Wares::timesBought(*product);
    };
}

// Picks the tally by the kind of reward: the wallet for a currency, the inventory for an item, and
// the number of characters in the dormitory for whatever else. The change to expect is the
// reward's quantity, so a reward of 50 of a currency must raise that currency by 50.
PayingButton granting(const RewardInfo& reward, std::string panel, std::string path) {
    Tally tally = [] { return std::int64_t(playerSave().dormitory->characters().size()); };
    if (reward.rewardType == ProductRewardCommandType::GiveCurrency) tally = amountOf(reward.getItemId());
    if (reward.rewardType == ProductRewardCommandType::GiveItem)
        tally = [id = reward.getItemId()] { return MainBaseServices::inventory().getItemRecord(id).count; };
    return {panel, path, tally, reward.getQuantity()};
}

// ---- missions

const MissionGroupInfo& group(const std::string& id) { return *MissionGroupInfo::manager().get(id); }

// The home page has no button for the first week once that is over.
const char* openMissions(Game& game, const std::string& groupId) {
    // Any other id is taken for a group of the first week, whose popup is shown directly and not
    // by way of the home page.
    if (groupId == "daily") {
        openFromHome(game, "dailyMission");
        return MISSIONS;
    }
    showMenuPopup<NewbieMissionFSPopup>();
    return FIRST_WEEK;
}

// Finishes one more mission, so that it is the only one to claim.
Walk mission(std::string groupId, std::string path) {
    // The strings are captured by copy, because the walk is kept in a list and runs long after
    // this call has returned.
    return [=](Game& game) {
        auto& service = MainBaseServices::mission();
        service.claimAllMissionRewardByMissionGroupId(groupId);
        auto isOpen = [&](auto& row) { return !service.checkMissionComplete(groupId, row.id); };
        // The result is dereferenced unchecked, so the group must still have an unfinished
        // mission. Each walk uses one up: the two ways through "Newbie1" and the two through
        // "daily" need two each.
        auto& next = *std::ranges::find_if(group(groupId).missions, isOpen);
        // Adds the whole requirement whatever has been done already: with 3 of 5 done the record
        // goes to 8, which is still enough.
        MainBaseServices::achievement().increment(next.objectiveKey, next.requirement);
        // Only the first reward is counted, here and for the chests; others in the row go
        // unnoticed.
        return granting(*next.rewards[0], openMissions(game, groupId), path);
    };
}

// Gives the player the full points for the first or the last chest of the group, on top of those
// he has, so the chest is within reach whatever he earned before. The path must belong to the same
// chest that isLast selects.
Walk chest(std::string groupId, bool isLast, std::string path) {
    return [=](Game& game) {
        auto& chests = group(groupId).pointMissions;
        auto& wanted = isLast ? chests.back() : chests.front();
        MainBaseServices::wallet().addCurrency(keyOf(wanted.pointKey), int(wanted.requirement), true);
        return granting(*wanted.rewards[0], openMissions(game, groupId), path);
    };
}

// ---- shops

Walk shopCard(Category category, CostType cost) {
    return [=](Game& game) -> PayingButton {
        game.openPage("Shop");
        auto product = Wares::find(category, cost);
        // Scrolling comes before anything else, since the path returned here is the one to press
        // or tap.
        auto price = Wares::bringIntoView(game, *product);
        // With a direct purchase the price on the card is already the paying button, so it must be
        // left untapped. For other products the tap on the price only opens the question, and the
        // confirm button there is the one that pays.
        if (product->confirmType == VoProduct::PurchaseConfirmType::DirectPurchase)
            return {"ShopPage", price, purchasesOf(product->productId)};
        game.tap("ShopPage", price);
        return {"ShopProductConfirmPopupUI", "UIE_Button_Confirm", purchasesOf(product->productId)};
    };
}

PayingButton bargain(Game& game) {
    openFromHome(game, "UIE_Button_DiscountShop");
    auto product = Wares::find(Category::DiscountShop_Daily, CostType::HardCurrency);
    return {BARGAINS, Wares::bringIntoView(game, *product), purchasesOf(product->productId)};
}

// Sets the count of purchase days to just what the first milestone asks for, so no buying over
// several days is needed. This overwrites whatever the bargain before it has counted, and is done
// before the popup opens.
PayingButton milestone(Game& game) {
    auto& first = *VoLimitedDiscountAchievementInfo::manager().values()[0];
    playerSave().shop->discountShop.progress = first.requiredPurchaseDayCount;
    openFromHome(game, "UIE_Button_DiscountShop");
    return granting(*first.rewards[0], BARGAINS, "UIE_ProgressRewardList/0/icon");
}

PayingButton bundle(Game& game) {
    std::string id = VoPopUpBundleDisplayInfo::manager().values()[0]->productId;
    // The bundle is made active before the home page is opened, as its button there is the way in.
    MainBaseServices::shop().addPopUpBundleToActive(id);
    openFromHome(game, "UIE_Button_Bundle");
    return {"PopupBundlePopup", "UIE_Button_Purchase", purchasesOf(id)};
}

PayingButton monthCard(Game& game) {
    openFromHome(game, "UIE_Button_MonthCard");
    return {CARDS, ITS_BUTTON, purchasesOf(MONTH_CARD)};
}

PayingButton monthCardsGift(Game& game) {
    // After the way that buys the card there is already a gift to claim, and a second subscription
    // is not wanted. A caller that walks only the ways that run out skips that purchase, and then
    // the card has to be granted here. The result is declared only because subscribe needs
    // somewhere to put its rewards.
    if (LocalRewardDispatcher::Result ignored; !SubscriptionService::anySubscriptionRewardClaimable().value())
        SubscriptionService::subscribe(MONTH_CARD, ignored);
    openFromHome(game, "UIE_Button_MonthCard");
    return granting(*VoSubscriptionInfo::manager().get(MONTH_CARD)->dailyClaimReward[0], CARDS, ITS_BUTTON);
}

// Puts one day's worth of gems into the pile before the popup opens. It sets the pile and does not
// add to it, so the amount to claim is the same however often this is walked. The caller chooses
// which button is pressed and what is counted.
Walk privilege(std::string path, Tally tally, int once) {
    return [=](Game& game) -> PayingButton {
        playerSave().shop->setAccumulatedPrivilegeGem(GameConfig::Gems::PILED_UP_A_DAY);
        openFromHome(game, "UIE_Button_LifetimePrivilege");
        return {PRIVILEGE, path, tally, once};
    };
}

// ---- draws

Walk draw(std::string tab, std::string path, int count) {
    // Stops with the draw button in view. The counter goes up by draws and not by presses, so the
    // button for ten must change it by 10.
    return [=](Game& game) -> PayingButton {
        game.openPage("Gacha");
        game.tap(GACHA, "CommonUITabBar/" + tab);
        return {GACHA, path, counter("gachaCount"), count};
    };
}

// Goes through a whole single draw to reach the button on its result that draws once more. The
// first draw is over before the caller reads the tally, so only the second counts and the change
// stays at the default of 1.
PayingButton drawAgain(Game& game) {
    constexpr auto RESULT = "GachaCharacterResultPopup";
    game.tap(GACHA, draw("character", "gachaPurchaseButton_0", 1)(game).path);
    game.tap("ConfirmPopupUI", "confirmButton");
    // The animation lies within the result popup, so waiting for the popup alone would not be
    // enough.
    game.waitUntilGone(RESULT, "GachaAnimUI");
    game.tap(RESULT, "UIE_Button_Confirm");
    return {RESULT, "UI_common_popup_button", counter("gachaCount")};
}

// ---- the rest of the home page

PayingButton patrol(Game& game) {
    // Two hours go by before the popup opens, so that the patrol has something to hand over.
    game.skip(TimeSpan::fromHours(2));
    openFromHome(game, "UIE_Button_Patrol");
    return {"PatrolPopupUI", "UI_button_claim", counter("patrolCollectionCount")};
}

PayingButton quickPatrol(Game& game) {
    openFromHome(game, "UIE_Button_Patrol");
    game.tap("PatrolPopupUI", "UI_button_quick_earnings");
    return {"QuickRewardPopupUI", "UI_button_claim", counter("quickPatrolCount")};
}

PayingButton talent(Game& game) {
    constexpr auto TALENTS = "TalentTreeFSPopup";
    // The list shows the rows in reverse, so the first talent has the last index: with 30 rows it
    // is "talents/29/".
    auto first = formatText("talents/{0}/", TalentInfo::manager().totalRowCount() - 1);
    openFromHome(game, "UIE_Button_talentTree");
    game.tap(TALENTS, first + "node");
    // The tally is the player's gold, which a purchase lowers, hence the negative change: a cost
    // of 100 is expected as -100.
    return {TALENTS, first + "UI_common_popup_button", amountOf("SoftCurrency"),
            -TalentInfo::manager().values()[0]->cost};
}

// It only shows what the login has granted.
PayingButton calendar(Game& game) {
    openFromHome(game, "loginBonus");
    return {"DailyLoginPopupUI-14Days", "confirmButton", amountOf("HardCurrency"), 0};
}

// Taps the top bar of whatever page is open, so that bar must be showing. It counts purchases and
// not the stamina gained, which lets gems and adverts share one counter.
Walk stamina(std::string path) {
    return [=](Game& game) -> PayingButton {
        game.tap("TopBar", "energy");
        return {"RechargePopupUI", path, counter("staminaPurchaseCount")};
    };
}

}

// Makes a fresh list at each call. Most walks look up their data only when they run, but the
// tallies passed to the privilege's ways are made right here, so the game's data must be loaded
// before this is called.
List<WayToButton> waysToPayingButtons() {
    using Privilege = LifetimePrivilegeService;
    constexpr bool RUNS_OUT = true;
    // The order matters. The privilege is bought and its gems are claimed with the same button, so
    // the purchase has to come first; the month card and its gift follow the same pattern.
    return {
        {"a mission of the first week", mission("Newbie1", "missions/0/claimRewardButton"), RUNS_OUT},
        {"all missions of the first week", mission("Newbie1", "claimAllButton"), RUNS_OUT},
        {"a chest of the first week", chest("Newbie1", false, "chest/0"), RUNS_OUT},
        {"the hero of the first week", chest("Newbie1", true, "SquareUIIcon_NewbieMission"), RUNS_OUT},
        {"a mission of the day", mission("daily", "pointRewardMissionList/0/claimRewardButton")},
        {"all missions of the day", mission("daily", "claimAllButton")},
        {"a chest of the day", chest("daily", false, "chest/0")},

        {"a gift", shopCard(Category::DailyShop, CostType::DailyClick)},
        {"a gift for an advert", shopCard(Category::DailyShop, CostType::Ads)},
        {"a ware for gold", shopCard(Category::DailyShop, CostType::SoftCurrency)},
        {"gold for gems", shopCard(Category::SoftCurrency, CostType::HardCurrency)},
        {"gems for money", shopCard(Category::HardCurrency, CostType::IAP)},
        {"a chapter's chest", shopCard(Category::ChapterChest, CostType::HardCurrency)},

        {"a hero", draw("character", "gachaPurchaseButton_0", 1)},
        {"ten heroes", draw("character", "gachaPurchaseButton_1", 10)},
        {"a hero for an advert", draw("character", "adButton", 1)},
        {"another hero", drawAgain},
        {"gear for an advert", draw("gear", "gearGachaView/gachaPruchaseButtons/0", 1)},
        {"ten pieces of gear", draw("gear", "gearGachaView/gachaPruchaseButtons/1", 10)},

        {"a bargain", bargain},
        {"a milestone of the bargains", milestone},
        {"a bundle", bundle, RUNS_OUT},
        {"a month card", monthCard},
        {"a month card's gift", monthCardsGift, RUNS_OUT},
        {"the free gems",
         privilege("UIE_Button_DailyClaim", amountOf("HardCurrency"), GameConfig::Gems::FREE_A_DAY)},
        {"the privilege", privilege("UIE_Button_PurchaseClaim", purchasesOf(Privilege::PRODUCT_ID), 1)},
        {"the privilege's gems",
         privilege("UIE_Button_PurchaseClaim", amountOf("HardCurrency"), GameConfig::Gems::PILED_UP_A_DAY)},

        {"the patrol", patrol},
        {"a quick patrol", quickPatrol},
        {"a talent", talent},
        {"stamina for gems", stamina("gemRechargeButton")},
        {"stamina for an advert", stamina("adRechargeButton")},
        {"the calendar", calendar},
    };
}

}
