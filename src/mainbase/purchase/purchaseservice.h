#pragma once
// Has products and draws paid, and sees every payment to its end: the record, the counters and the rewards.
// Products are bought through ShopService, which knows their stock.
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/purchase/paymentgateway.h"

namespace Tavik {

class PurchaseService : public IPersistentService {
public:
    using Result = VoPurchase::Result;

    // The first call connects to the store, which then delivers what an earlier run has left unfinished.
    void init(PlayerDataGateway& playerDataGateway) override;
    bool isIAPReady(VoPurchase::MessageType& errorMsg) const;
    std::string getLocalizedPrice(const std::string& storeId, Decimal& price) const {
        return _iapPurchaser.getLocalizedPrice(storeId, price);
    }

    // There are no discounts by id.
    Future<Result> purchaseShopProduct(const std::string& productID, int amount,
                                       const std::string& discountID = {});
    Future<Result> purchaseGacha(const GachaService::GachaPurchaseRequest& request,
                                 const std::string& discountID = {});

    Future<Result> doInAppPurchase(const VoPurchase::Request& request, const Result::TransactionCost& cost);
    static Future<Result> completeTransaction(Result result);  // passes on what was not paid

    static PurchaseData& getPurchaseData() { return *playerSave().purchase; }
    static PurchaseRecord getPurchaseRecord(const std::string& productId);  // an empty one if never bought

private:
    Future<Result> pay(const VoPurchase::Request& request);

    std::unique_ptr<VoPurchase::IPaymentGateWay> _paymentGateWay =
        std::make_unique<VoPurchase::InternalPaymentGateway>();
    InAppPurchaser _iapPurchaser;
};

}
