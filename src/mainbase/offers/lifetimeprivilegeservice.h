#pragma once
// The lifetime privilege. Everybody may claim a few gems a day. Many more pile up day by day, and belong to
// who has bought the privilege. Days count by the world's clock: while that is silent, a day brings neither.
#include "mainbase/purchase/purchase.h"
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

class LifetimePrivilegeService : public IMainBaseService,
                                 public IServiceEventOnMainBaseUIEnter,
                                 public IServiceEventOnPlayerDailyLoggedIn {
public:
    struct UI;  // opens its popup; see screens/offers/lifetimeprivilegepopup.h

    static constexpr auto PRODUCT_ID = "lifetime_privilege";

    static ReactiveProperty<bool>& anyGemClaimable();
    static bool isPrivilegePurchased();
    static int getAccumulatedGemCount(const ShopData& shopData) {
        return std::max(shopData.accumulatedPrivilegeGem, 0);
    }

    static bool claimFreeDailyGem(LocalRewardDispatcher::Result& rewardResult);
    // Buys the privilege for who lacks it, and grants what has piled up. OutOfStock for an owner without any.
    static Future<VoPurchase::Result> purchaseOrClaimAccumulatedGem();

    void onMainBaseUIEnter() override;
    void onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) override;
};

}
