#pragma once
// Chooses the bundles that pop up in the main menu. An offer is active from its first showing until it runs
// out or is sold out; the save keeps a status for each active one. Who promotes writes the save.
#include "data/rewards/shop/productinfo.h"
#include "mainbase/offers/promotiondisplay.h"
#include "mainbase/save/parts/shopdata.h"
#include "reactive/event.h"

namespace Tavik {

class PopUpBundlePromoter {
public:
    using Promotions = List<PromotionDisplay>;  // each id once
    using ConditionTypes = List<ProductDisplayCondition::Type>;

    // An offer is to be shown now, with the time that it has left.
    static VoEvent<PromotionDisplay>& offerShown();

    // Each fills the queue anew: with what pops up by itself, and with all that is active.
    void queueActiveUnseenAndValidPromotion(const ShopData& shopData);
    void queueAllActivePromotion(const ShopData& shopData);
    // Makes the queued offers active and tells how many have not run out.
    int promoteQueued(ShopData& shopData, bool showPopUp);

    // The active offers, and all offers of the table, as far as their conditions hold.
    static void appendActivePromotion(const ShopData& data, Promotions& promotionSet, bool checkCondition,
                                      const ConditionTypes& ignoredConditions);
    static void appendValidPromotion(Promotions& promotionSet, const ConditionTypes& ignoredConditions);

    // Makes an offer active, or starts its time again. False for an unknown one.
    static bool addBundlePromotionStatus(ShopData& data, const std::string& bundleDisplayId);
    static Ptr<PromotionShowStatus> createPromotionStatus(const PromotionDisplay& promo);
    // This one always runs out; without any hours, at once.
    static Ptr<PromotionShowStatus> createPromotionStatus(const std::string& id, float remainDurationInHr);
    static void refreshDailyPromotionStatus(ShopData& shopData, bool autoSave = true);
    static bool hasActivePromotion(const ShopData& shopData) {
        return !shopData.getPromotionStatus().empty();
    }

private:
    Promotions _promotionQueue;
};

}
