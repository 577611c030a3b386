#pragma once
// The button of one way to draw: how many draws it gives, and the first of its costs that the player can pay.
// It asks for nothing by itself, so fill it again after each draw. The view is UI/MainBase/Gacha/DrawButton.
#include "gameui/icons/itemamount.h"
#include "mainbase/gacha/gachaservice.h"
#include "runtime/transform.h"
#include "ui/element/controls.h"

namespace Tavik {

using GachaPurchaseRequest = GachaService::GachaPurchaseRequest;

class GachaPurchaseButton final : public ButtonElement {
public:
    GachaPurchaseButton(Parent parent = {}, std::string_view path = {});

    // The request names no banner; whoever owns the button knows it.
    IVoEvent<GachaPurchaseRequest>& onPurchaseClicked() { return _onPurchaseClicked; }

    // Without a cost to offer it hides, and takes no taps if it is shown all the same.
    void setGachaInfo(const GachaCostInfo& costInfo, bool showAds);
    void setDrawCount(int count);
    void setCostInfo(const GachaCostInfo& costInfo, bool showAds);
    void setCost(const ProductCost& cost, ItemIconImage& iconElement);
    void setCostAmountText(int cost) { setCostAmountText(cost < 2 ? "" : toText(cost)); }
    void setCostAmountText(const std::string& cost) { setProperty("costItemAmount", cost); }

    void clear();  // forgets its listeners, and where it lies

    ItemIconImage itemIcon{*this, "itemIcon"};
    Ref<RectTransform> rectHandle;  // for the spotlight
    int index = -1;                 // of the cost that it offers; -1 for none

private:
    VoEvent<GachaPurchaseRequest> _onPurchaseClicked;
    GachaCostInfo _gachaCostInfo;
};

// The adverts of the kind that a cost names.
struct AdvertCharges {
    explicit AdvertCharges(const ProductCost& cost);
    int key;  // of their energy; 0 for an unknown kind, of which there are none
    int left = 0, max = 0;
};

inline bool isAdvert(const ProductCost& cost) { return cost.costType == VoProduct::CostType::Ads; }
inline bool isFree(const ProductCost& cost) { return cost.costType == VoProduct::CostType::DailyClick; }

}
