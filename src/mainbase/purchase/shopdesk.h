#pragma once
// What rewards and banners ask of the shop and its payments.
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/services/installed.h"

namespace Tavik {

class ShopDesk : public Installed<ShopDesk> {
public:
    virtual Future<VoPurchase::Result> purchaseGacha(const GachaService::GachaPurchaseRequest& request) = 0;
    virtual bool subscribe(const std::string& subsId, LocalRewardDispatcher::Result& rewardResult) = 0;
    virtual bool addPopUpBundleToActive(const std::string& popUpId) = 0;
};

}
