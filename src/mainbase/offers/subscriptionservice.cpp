/*
 * Sells cards that last some days, and hands out their rewards. Buying one lengthens its record in
 * the save and then redeems the purchase reward; claiming redeems the daily reward and marks the
 * record. A login removes the cards that are over, and the first login of a day opens the daily
 * rewards again. The records live in the save's SubscriptionData, and what the claimable property
 * tells is derived from them, so each change to the records is followed by an update of that
 * property and a save.
 */
#include "mainbase/offers/subscriptionservice.h"

#include "core/datetimeutil.h"
#include "data/rewards/extrarewardstatus.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "mainbase/rewards/rewardservice.h"
#include "platform/services/ads.h"

namespace Tavik {

namespace {

using Grant = LocalRewardDispatcher::Result;

// Needs a loaded save. Subscribing and claiming ask getSubscriptionData first, since this one
// dereferences without a test.
SubscriptionData& cards() { return *playerSave().subscription; }

Info<VoSubscriptionInfo> findCard(const std::string& subsId) {
    Info<VoSubscriptionInfo> info;
    VoSubscriptionInfo::manager().tryGetValue(subsId, info);
    return info;
}

std::string logLine(const char* step, const std::string& text) {
    return formatText("SubscriptionService_{0}: {1}", step, text);
}

// An invalid record for a card that lasts no day.
SubscriptionRecord postNewSubscriptionRecord(const VoSubscriptionInfo& info) {
    constexpr auto STEP = "postNewSubscriptionRecord";
    auto& id = info.subscriptionId;
    // Stays blank for a card without a record. Otherwise it is filled with the stored one, so that
    // the new days are added to what is left.
    SubscriptionRecord record;
    if (cards().tryGetSubscriptionRecord(id, record))
        LogUtil::log(logLine(STEP, "SubscriptionRecord " + id + " expends at " +
                                       DateTimeUtil::toLocalTime(record.expiryUnixTimeMS)));
    // Tested before anything is changed, so a bad table row leaves the stored record as it was.
    // The blank record returned tells subscribe that it failed.
    if (info.durationInDays < 1) {
        LogUtil::logError(logLine(STEP, "SubscriptionInfo " + id + " durationInDays is invalid"));
        return {};
    }
    // A card of 30 days bought with 5 days left then lasts 35.
    addTime(record, DateTimeUtil::getMillisecondsFromDays(info.durationInDays), DateTimeUtil::now());
    record.subsId = id;
    // Buying opens the daily reward too, so a new card can be claimed on the day it is bought.
    record.isDailyRewardClaimed = false;
    cards().setSubscriptionRecord(record);
    return record;
}

Grant resolveSubscriptionPurchaseRewards(const SubscriptionRecord& record, const VoSubscriptionInfo& info) {
    constexpr auto STEP = "resolveSubscriptionPurchaseRewards";
    // Expects the record with its new end. A card that is still over in spite of the added days
    // brings no reward.
    if (!record.isEffective(DateTimeUtil::now())) {
        LogUtil::logError(logLine(STEP, "SubscriptionRecord " + record.subsId + " is expired"));
        return Grant::failure("SubscriptionRecord is expired");
    }
    auto grant = MainBaseServices::reward().redeemSubscriptionPurchaseReward(info.purchaseReward);
    LogUtil::log(logLine(STEP, "Subscription " + record.subsId + " rewards resolved"));
    return grant;
}

// Only reports. The record has already been taken out of the save when this runs.
void onSubscriptionExpired(const SubscriptionRecord& record) {
    constexpr auto STEP = "onSubscriptionExpired";
    if (trimText(record.subsId).empty())
        LogUtil::logError(logLine(STEP, "SubscriptionRecord.subsId is null or empty"));
    else if (!findCard(record.subsId))
        LogUtil::logError(logLine(STEP, "SubscriptionInfo " + record.subsId + " not found"));
    else
        LogUtil::log(record.subsId + " expired at " + DateTimeUtil::toLocalTime(record.expiryUnixTimeMS));
}

}

SubscriptionService::SubscriptionService() {
    // Both lines hand over functions instead of values, so the service can be constructed before
    // there is a save.
    GrExtraPlayerRewardStatusBridge::setStorageProvider(getSubscriptionData);
    TavikAds::setAdsFreeCheckFn(checkAdsFreePermission);
}

Ptr<SubscriptionData> SubscriptionService::getSubscriptionData() {
    return PlayerDataGateway::instance() ? playerSave().subscription.value() : nullptr;
}

ReactiveProperty<bool>& SubscriptionService::anySubscriptionRewardClaimable() {
    static auto& dot = *new ReactiveProperty<bool>;
    return dot;
}

void SubscriptionService::updateRewardClaimStatusProp() {
    // Nothing here follows the clock: when a card runs out during a session, the property keeps
    // its value until the next call.
    anySubscriptionRewardClaimable().setValue(cards().isAnySubscriptionClaimable(DateTimeUtil::now()));
}

bool SubscriptionService::checkAdsFreePermission() {
    return GrExtraPlayerRewardStatusBridge::getAdsFreeStatus().currentValue();
}

bool SubscriptionService::subscribe(const std::string& subsId, Grant& rewardResult) {
    // Set at the start, so that each early return leaves a failure for the caller to show.
    rewardResult = Grant::failure("Subscription failed");
    if (!getSubscriptionData()) return false;
    auto info = findCard(subsId);
    if (!info) {
        LogUtil::logError("SubscriptionService_subscribe:: SubscriptionInfo " + subsId + " not found");
        return false;
    }
    // Stands before the first change, so that the new record, the rewards and the final save all
    // fall within its scope.
    OneWrite write;
    // The record comes before the rewards, because those are refused unless the card is in effect.
    auto record = postNewSubscriptionRecord(*info);
    if (record.isValid()) rewardResult = resolveSubscriptionPurchaseRewards(record, *info);
    updateRewardClaimStatusProp();
    savePlayerData();
    return record.isValid();
}

bool SubscriptionService::claimSubscriptionDailyReward(const std::string& subsId, Grant& rewardResult) {
    constexpr auto STEP = "claimSubscriptionDailyReward";
    auto refuse = [](const char* why) {
        LogUtil::logError(logLine(STEP, why));
        return false;
    };
    rewardResult = Grant::failure("Claim failed");
    if (trimText(subsId).empty()) return refuse("subsId is null or empty");
    if (!getSubscriptionData()) return refuse("SubscriptionData is null");
    SubscriptionRecord record;
    if (!cards().tryGetSubscriptionRecord(subsId, record)) return refuse("SubscriptionRecord not found");
    if (!record.isEffective(DateTimeUtil::now())) {
        // The card may have run out since the property was last set, so it is brought up to date
        // before refusing.
        updateRewardClaimStatusProp();
        return refuse("SubscriptionRecord is expired");
    }
    if (record.isDailyRewardClaimed) {
        LogUtil::logWarning(logLine(STEP, "Daily reward already claimed"));
        return false;
    }
    auto info = findCard(subsId);
    // Looked up before the reward is marked as claimed, so a card missing from the table doesn't
    // use up the day.
    if (!info) return refuse("SubscriptionInfo not found");

    OneWrite write;
    rewardResult = MainBaseServices::reward().redeemSubscriptionDailyClaimReward(info->dailyClaimReward);
    // The record is a local copy, so the mark counts only once setSubscriptionRecord has put it
    // back.
    record.isDailyRewardClaimed = true;
    cards().setSubscriptionRecord(record);
    updateRewardClaimStatusProp();
    savePlayerData();
    return !rewardResult.hasError;
}

// A save that was just loaded has no bonuses yet. Waiting for the login would be too late: a waiting battle
// and the calendar bring stamina before it ends, which would be added to the smaller maximum.
void SubscriptionService::register_(PlayerDataGateway&) {
    GrExtraPlayerRewardStatusBridge::recalculateAllStatus(DateTimeUtil::now());
}

void SubscriptionService::onPlayerLoggedIn(const LoginRecord& oldRecord, const LoginRecord&) {
    List<SubscriptionRecord> expired;
    // Takes the previous login's time, not the one being made now. Once a record is removed here,
    // buying that card again starts from a blank one.
    cards().removeExpiredSubscriptionRecord(DateTimeUtil::now(), expired, oldRecord.lastLoginTime);
    for (auto& record : expired) onSubscriptionExpired(record);
    // Comes after the removal, so that cards which are over no longer count as claimable.
    updateRewardClaimStatusProp();
    GrExtraPlayerRewardStatusBridge::recalculateAllStatus(DateTimeUtil::now(), oldRecord.lastLoginTime);
    savePlayerData();
}

void SubscriptionService::onPlayerDailyLoggedIn(const LoginRecord&, const LoginRecord&) {
    // The reset makes rewards claimable again, so the property has to be worked out after it.
    cards().resetDailyRewardClaimStatus();
    updateRewardClaimStatusProp();
    savePlayerData();
}

}
