/*
 * Describes each month card from three sources: the subscription table, the product catalogue and
 * the player's subscription record. The popup draws the two descriptions, and the state in each
 * decides what its button does. A click buys or claims, then refresh fetches a new description by
 * the element's productId and draws it, which also chooses the button's next action. So a card
 * moves from buying to claiming without the popup being opened again.
 */
#include "screens/offers/monthcardpopup.h"

#include <cmath>

#include "core/datetimeutil.h"
#include "data/rewards/shop/productrules.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/table/localizationinfo.h"
#include "mainbase/purchase/productcatalogue.h"
#include "screens/router/popups.h"
#include "screens/shop/purchaseutil.h"

namespace Tavik {

using MonthCard = MonthCardPageDisplayDesc::MonthCard;

// Each id is looked up both in the subscription table and in the product catalogue, so both need a
// row for it.
static constexpr auto NORMAL_CARD = "month_card_n", SUPER_CARD = "month_card_s";

// ---- what the service has to show

static SquareIconDisplayInfo_Item firstIconOf(const Rewards& rewards) {
    // An empty list, a null first reward and a reward without an item display all give the same
    // default icon.
    if (rewards.empty() || !rewards[0]) return {};
    return SquareIconUtil::getRewardItemDisplay(*rewards[0]).value_or(SquareIconDisplayInfo_Item());
}

static MonthCard describe(const VoSubscriptionInfo& info, const IProductInfo& product) {
    auto cost = VoProduct::getUpdatedCost(product);
    MonthCard card;
    card.title = product.getLocalizedProductName();
    card.productId = product.productId;
    card.price = cost.getCostDisplayText();
    card.priceIcon = cost.getCostDisplayIcon();
    card.rewardDesc = LocalizationUtil::toStringList(info.rewardDesc);
    // Both flags are true for the super card and false for any other.
    card.rewards_adsFree = card.showStackWithOtherDisclaimer = card.productId == SUPER_CARD;
    card.purchaseRewardIconDisplay = firstIconOf(info.purchaseReward);
    card.dailyRewardIconDisplay = firstIconOf(info.dailyClaimReward);

    SubscriptionRecord record;
    // The result is not looked at: if no record is found, the test of isEffective below still
    // decides.
    SubscriptionService::getSubscriptionData()->tryGetSubscriptionRecord(card.productId, record);
    if (auto now = DateTimeUtil::now(); record.isEffective(now)) {
        // Both times are in milliseconds. Outside this block the time stays zero, which
        // getRemainDayText reads as not activated.
        card.remainTime = TimeSpan::fromMilliseconds(double(record.expiryUnixTimeMS - now));
        card.buttonState =
            record.isDailyRewardClaimed ? OfferButtonState::Claimed : OfferButtonState::Claimable;
    }
    return card;
}

std::optional<MonthCard> SubscriptionService::UI::getMonthCardDesc(const std::string& productId) {
    auto missing = [&](const char* row) {
        LogUtil::logError(
            formatText("SubscriptionService_getMonthCardDesc: {0} {1} not found", row, productId));
        return std::nullopt;
    };
    // Must come before describe, which uses the subscription data without a check. This case is
    // not logged here, unlike a missing row.
    if (!getSubscriptionData()) return std::nullopt;
    Info<VoSubscriptionInfo> info;
    if (!VoSubscriptionInfo::manager().tryGetValue(productId, info)) return missing("SubscriptionInfo");
    auto product = VoProductCatalogue::getPossibleProductInfo(productId);
    if (!product) return missing("ProductInfo");
    return describe(*info, *product);
}

MonthCardFSPopUpUI& SubscriptionService::UI::showMonthCardPopUp() {
    auto& popup = MonthCardFSPopUpUI::show(MAIN_BASE, GameStateID::UI_Main_Home);
    popup.setDisplay({getMonthCardDesc(NORMAL_CARD), getMonthCardDesc(SUPER_CARD)});
    return popup;
}

// ---- one card

void MonthCardElement::setDisplay(const MonthCard& card) {
    // Click handlers receive only the element, and find the product again by this id.
    productId = card.productId;
    UIE_Text_Title.setText(card.title);
    UIE_Text_RemainDays.setText(getRemainDayText(card.remainTime));
    UIE_Text_Disclaimer.setText(card.showStackWithOtherDisclaimer
                                    ? LocalizationKey{"ui_month_card_stack_disclaimer"}.localized()
                                    : "");
    setButtonState(card.buttonState, card.priceIcon, card.price);
    UIE_SquareIcon_RewardPurchase.setDisplay(card.purchaseRewardIconDisplay);
    UIE_SquareIcon_RewardDaily.setDisplay(card.dailyRewardIconDisplay);
    setRewardDesc(card);
}

// A zero span means that the card is not in effect. Otherwise days are rounded up: 36 hours are
// 1.5 days and show as 2, and a last minute still shows as 1.
std::string MonthCardElement::getRemainDayText(TimeSpan timeSpan) {
    auto& texts = LocalizationInfo::manager();
    if (timeSpan == TimeSpan()) return texts.getRawString("ui_month_card_not_activated");
    return formatText(texts.getRawString("ui_month_card_remain_time_fmt"),
                      int(std::ceil(timeSpan.totalDays())));
}

void MonthCardElement::setRewardDesc(const MonthCard& card) {
    // A copy, because the line about ads is added for display only and the card is const.
    auto lines = card.rewardDesc;
    if (card.rewards_adsFree) lines.push_back(LocalizationKey{"ui_month_card_ads_free_desc"}.localized());
    // The list must have an element for each line before the loop writes to them, as the number of
    // lines differs between cards.
    UIE_List_RewardDesc.ensureSeqSize(UIE_List_RewardDesc, int(lines.size()));
    for (int i = 0; i < std::ssize(lines); ++i) UIE_List_RewardDesc[i].setText(lines[i]);
}

void MonthCardElement::setPurchaseCallback(Callback<MonthCardElement&> callback) {
    // The callback is copied into the lambda, since the parameter is gone by the time of a click.
    // An empty one makes the click do nothing.
    UIE_Button_Purchase.setLeftClick([this, callback] {
        if (callback) callback(*this);
    });
}

// ---- the popup

static void refreshCardDisplay(MonthCardElement& element, const std::optional<MonthCard>& card);

// If no description can be had, the error is logged and the element keeps what it showed before.
static void refresh(MonthCardElement& card) {
    refreshCardDisplay(card, SubscriptionService::UI::getMonthCardDesc(card.productId));
}

static void onMonthCardPurchased(MonthCardElement& card) {
    // The element is captured by reference, so the popup that owns it must still exist when the
    // purchase ends. The card is redrawn whether or not the purchase succeeded.
    VoPurchaseUtil::purchaseOnce(card.productId, [&card](auto& outcome) {
        refresh(card);
        VoPurchaseUtil::handleOutcome(outcome);
    });
}

static void onMonthCardDailyRewardClaim(MonthCardElement& card) {
    LocalRewardDispatcher::Result rewards;
    // The description is built anew because the card may have expired since it was drawn. The
    // claim is then skipped, and refresh turns the button back into one that buys. If no
    // description is found, the claim is still tried.
    auto asItIsNow = SubscriptionService::UI::getMonthCardDesc(card.productId);
    bool hasRunOut = asItIsNow && asItIsNow->buttonState == OfferButtonState::Purchase;  // while it was shown
    if (!hasRunOut && SubscriptionService::claimSubscriptionDailyReward(card.productId, rewards))
        VoPurchaseUtil::handleRewardResult(rewards, /*showRewardPopUp=*/true);
    refresh(card);
}

// Claimed gets an empty callback, which setPurchaseCallback accepts.
static Callback<MonthCardElement&> getButtonCallBack(OfferButtonState state) {
    if (state == OfferButtonState::Purchase) return onMonthCardPurchased;
    if (state == OfferButtonState::Claimable) return onMonthCardDailyRewardClaim;
    return {};
}

static void refreshCardDisplay(MonthCardElement& element, const std::optional<MonthCard>& card) {
    if (!card) return LogUtil::logError("Invalid MonthCardElement or MonthCardDesc");
    element.setDisplay(*card);
    // Set together with the state at each draw; otherwise a card just bought would show a claim
    // and still try to buy.
    element.setPurchaseCallback(getButtonCallBack(card->buttonState));
}

MonthCardFSPopUpUI& MonthCardFSPopUpUI::show(const std::string& groupName, const StateID& stateId) {
    return UIPanelElementManager::showPopupPanel<MonthCardFSPopUpUI>(groupName, stateId);
}

void MonthCardFSPopUpUI::setDisplay(const MonthCardPageDisplayDesc& desc) {
    // A card without a description is disabled, and the call below then only logs an error. The
    // other card is drawn all the same.
    UIE_MonthCard_Normal.setEnabled(desc.normalCard.has_value());
    refreshCardDisplay(UIE_MonthCard_Normal, desc.normalCard);
    UIE_MonthCard_Super.setEnabled(desc.superCard.has_value());
    refreshCardDisplay(UIE_MonthCard_Super, desc.superCard);
}

}
