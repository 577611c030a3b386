/*
 * Runs a daily free gem grant and a pile of gems that grows with the days between logins. The
 * daily login adds to the pile and renews the free grant, by the world's clock if one is set, and
 * so possibly after the login is over. Buying the privilege pays out the pile at once, and an
 * owner later claims it through the same method. Whatever changes these values also refreshes the
 * shared claim badge before saving.
 */
#include "mainbase/offers/lifetimeprivilegeservice.h"

#include "core/datetimeutil.h"
#include "data/worldtimefetcher.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/shop/shopservice.h"

namespace Tavik {

namespace {

using VoPurchase::Result;

ShopData& savedShop() { return *playerSave().shop; }

// The pile grows for everybody, but only an owner can take it.
void updateGemClaimStatusProp() {
    bool hasPile =
        savedShop().accumulatedPrivilegeGem > 0 && LifetimePrivilegeService::isPrivilegePurchased();
    // The free grant lights the badge for everybody, the pile only for an owner.
    LifetimePrivilegeService::anyGemClaimable().setValue(!savedShop().isFreeDailyPrivilegeGemClaimed ||
                                                         hasPile);
}

LocalRewardDispatcher::Result grantGems(int count) {
    return MainBaseServices::reward().redeemCurrency(GameConfig::CurrencyKey::Type::HardCurrency, count);
}

Result withAccumulatedGems(Result result) {
    int gems = LifetimePrivilegeService::getAccumulatedGemCount(savedShop());
    // A failed purchase passes through unchanged, and so does a successful one with nothing piled
    // up.
    if (!result.transactionSuccess || gems == 0) return result;
    OneWrite write;
    result.rewardResult = grantGems(gems);
    // Emptied within the same write as the grant, so that the pile cannot be paid twice or lost
    // between the two.
    savedShop().setAccumulatedPrivilegeGem(0);
    updateGemClaimStatusProp();
    savePlayerData();
    return result;
}

// The last login was noted by the device's clock. Where that is wrong, the world's counts years since then.
int daysSince(std::int64_t lastLogin, std::int64_t now) {
    if (!GameConfig::Login::isInGamesTime(lastLogin)) return 1;  // there was none, or it was years behind
    // The smaller count wins: if the world's clock makes it 400 days and the device's 2, two days
    // are paid.
    return std::min(DateTimeUtil::computeDaysDiffFromDayStart(now, lastLogin),
                    DateTimeUtil::computeDaysDiffFromDayStart(DateTimeUtil::now(), lastLogin));
}

void accumulate(std::int64_t lastLogin, std::int64_t now) {
    // Added up in 64 bits and capped before the cast, since a long absence or a large pile could
    // overflow an int.
    auto pile = savedShop().accumulatedPrivilegeGem +
                std::int64_t{GameConfig::Gems::PILED_UP_A_DAY} * daysSince(lastLogin, now);
    savedShop().setAccumulatedPrivilegeGem(int(std::min<std::int64_t>(pile, INT32_MAX)));
    savedShop().resetFreeDailyLifetimePrivilegeClaimState();
    updateGemClaimStatusProp();
    savePlayerData();
}

}

ReactiveProperty<bool>& LifetimePrivilegeService::anyGemClaimable() {
    // Allocated once and not destroyed, so references to it hold until the program ends.
    static auto& dot = *new ReactiveProperty<bool>;
    return dot;
}

bool LifetimePrivilegeService::isPrivilegePurchased() {
    return PurchaseService::getPurchaseRecord(PRODUCT_ID).purchaseCount != 0;
}

bool LifetimePrivilegeService::claimFreeDailyGem(LocalRewardDispatcher::Result& rewardResult) {
    // Set first, so that each early return leaves a failure with the caller.
    rewardResult = LocalRewardDispatcher::Result::failure("Claim failed");
    if (!ShopService::getShopData()) {
        LogUtil::logError("LifetimePrivilegeService_claimFreeDailyGem: ShopData is null");
        return false;
    }
    if (savedShop().isFreeDailyPrivilegeGemClaimed) {
        LogUtil::logWarning("LifetimePrivilegeService_claimFreeDailyGem: already claimed.");
        return false;
    }
    OneWrite write;
    rewardResult = grantGems(GameConfig::Gems::FREE_A_DAY);
    savedShop().consumeFreeDailyLifetimePrivilegeGem();
    updateGemClaimStatusProp();
    savePlayerData();
    return !rewardResult.hasError;
}

Future<Result> LifetimePrivilegeService::purchaseOrClaimAccumulatedGem() {
    // The pile is paid only once the purchase has answered, because withAccumulatedGems needs its
    // result.
    if (!isPrivilegePurchased())
        return MainBaseServices::shop().purchaseProduct(PRODUCT_ID, 1).map(withAccumulatedGems);
    // An owner has nothing to buy, so a completed result is made up to carry the gems through the
    // same path.
    if (getAccumulatedGemCount(savedShop()) > 0)
        return withAccumulatedGems(Result::completed(true, {}, {}, {})).toFuture();
    LogUtil::logWarning("No accumulated gem to claim");
    updateGemClaimStatusProp();
    return Result::refused({}, VoPurchase::MessageType::OutOfStock).toFuture();
}

void LifetimePrivilegeService::onMainBaseUIEnter() { updateGemClaimStatusProp(); }

void LifetimePrivilegeService::onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord&) {
    // Where the settings name no world clock at all, the privilege would never pay.
    if (WorldTimeFetcher::host.empty()) return accumulate(oldRecord.lastLoginTime, DateTimeUtil::now());
    // The old login time is captured by value, as the answer can come after this call has
    // returned. Without a usable answer, neither the pile nor the free grant is renewed by this
    // login.
    WorldTimeFetcher::fetchWorldTime().onComplete([lastLogin = oldRecord.lastLoginTime](auto& answer) {
        if (!answer.hasException() && answer.value().unixtime != 0)
            accumulate(lastLogin, answer.value().getUnixTimeMS());
    });
}

}
