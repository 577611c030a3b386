#pragma once
// How a bundle pops up by itself to be bought.
#include "data/rewards/shop/productinfo.h"

namespace Tavik {

struct VoPopUpBundleDisplayInfo : ConfigInfo<std::string, VoPopUpBundleDisplayInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoPopUpBundleDisplayInfo";
    std::string productId;  // what it sells
    List<ProductDisplayCondition> popUpCondition;
    LocalizationKey title;
    NullableString characterImage1, characterImage2, characterImage3;
    NullableString itemImage1, itemImage2, itemImage3;  // only the first is shown
    float discountTagValue = 0;                         // 0.3 shows as 30%
    LocalizationKey desc1, desc2;
    float remainDurationInHour = 0;  // how long it is offered
    Rewards expireRewards;           // for those who did not buy it

    const std::string& _key() const { return productId; }
    void fields(FieldList& f) {
        f("productId", productId)("popUpCondition", popUpCondition)("title", title);
        f("characterImage1", characterImage1)("characterImage2", characterImage2);
        f("characterImage3", characterImage3)("itemImage1", itemImage1)("itemImage2", itemImage2);
        f("itemImage3", itemImage3)("discountTagValue", discountTagValue)("desc1", desc1)("desc2", desc2);
        f("remainDurationInHour", remainDurationInHour)("expireRewards", expireRewards);
    }
};

}
