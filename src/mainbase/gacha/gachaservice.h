#pragma once
// Draws from banners: has them paid, keeps their guarantees and grants what comes out.
#include "data/rewards/gachainfo.h"
#include "mainbase/purchase/purchase.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class GachaService : public IMainBaseService {
public:
    struct GachaPurchaseRequest {
        std::string gachaInfoId;
        GachaCostInfo costInfo;  // one of the banner's ways to draw
        int costIndex = 0;       // which of its costs is paid; -1 for the last

        const ProductCost& getCostProduct() const;
    };
    struct GachaResult {
        MEMBER_ENUM(State, std::uint8_t, Unknown, Success, Failed);

        State result{};
        Rewards rewards;  // in the order of the draws
        VoPurchase::Result purchaseResult;

        Future<GachaResult> toFuture() const { return futures::success(*this); }
    };

    // The first cost that the player can pay, else the last one. -1 when that is an advert, and none are
    // shown.
    static std::pair<int, ProductCost> getCostInfo(const GachaCostInfo& costInfo, bool showAds);
    static bool checkAds(const std::string& energyName);  // whether such an advert is left today

    // As the page draws: an advert also takes one of those that the day brings, and fails when none is left.
    Future<GachaResult> draw(const GachaPurchaseRequest& request);
    static void costAdEnergyIfIsUsingAd(const ProductCost& cost);

    // A refusal is a result too. Nothing is paid for a banner that is over, or could not give anything.
    Future<GachaResult> purchaseGacha(const GachaPurchaseRequest& request);
    Future<GachaResult> onPaymentResult(const VoPurchase::Result& paymentResult);

    // Draws and counts, but grants nothing. Of several guarantees that are due, only the first is kept.
    Rewards getGachaReward(const VoGachaInfo& gachaInfo, int dropCount);
    Info<RewardInfo> getGachaRewardByRewardBoxId(const std::string& rewardBoxId);
    // Starts anew each guarantee that this reward is as good as.
    void checkGuaranteeCondition(const List<GachaGuaranteePool>& guaranteePools, const RewardInfo& rewardInfo,
                                 GachaRecord& gachaRecord);

    GachaRecord getGachaRecord(const std::string& gachaId);  // made at the first call
    void updateGachaRecord(const GachaRecord& gachaRecord);

private:
    Info<RewardInfo> drawGuaranteed(const List<GachaGuaranteePool>& pools, GachaRecord& record);
};

}
