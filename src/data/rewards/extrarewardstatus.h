#pragma once
// The bonuses that rewards give for some days: no adverts, more from patrols, more quick patrols and more
// stamina. They lie in the player's save, which the subscription service opens for them; before it has done
// so nobody has any, and a grant is lost with an error in the log.
#include "data/records/subscriptiondata.h"

namespace Tavik {

struct GrExtraPlayerRewardStatusBridge {
    using StorageProvider = std::function<Ptr<SubscriptionData>()>;
    static void setStorageProvider(StorageProvider storageFn) {
        defaultStorageProvider = std::move(storageFn);
    }

    // Another grant from the same source sets its value and adds its days.
    static void setAdsFreeStatus(const std::string& sourceId, bool value, int days);
    static void setExtraPatrolEarningStatus(const std::string& sourceId, Decimal value, int days);
    static void setExtraQuickPatrolCountStatus(const std::string& sourceId, int value, int days);
    static void setExtraMaxEnergyStatus(const std::string& sourceId, int value, int days);

    // What has run out counts until the next grant or recalculation.
    static TimedStatus<bool> getAdsFreeStatus();
    static TimedStatus<Decimal> getExtraPatrolEarningStatus();
    static TimedStatus<std::int32_t> getExtraQuickPatrolCountStatus();
    static TimedStatus<std::int32_t> getExtraMaxStaminaStatus();
    // A login also names the one before it, and so ends what is over.
    static void recalculateAllStatus(std::int64_t nowUnixTimeMS, std::optional<std::int64_t> lastLogin = {});

private:
    static inline StorageProvider defaultStorageProvider = [] { return nullptr; };
};

}
