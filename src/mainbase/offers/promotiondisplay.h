#pragma once
// A bundle on promotion, as its popup shows it.
#include "core/names.h"

namespace Tavik {

struct VoPopUpBundleDisplayInfo;

struct PromotionDisplay {
    std::string id;  // of the product
    std::string characterImage1, characterImage2, characterImage3, itemImage1;
    LocalizationKey desc1, desc2, title;
    float discountTagValue = 0;
    std::int64_t remainTimeInMS = 0;

    PromotionDisplay() = default;
    explicit PromotionDisplay(const VoPopUpBundleDisplayInfo& info);  // with all of its time left

    bool isTimeLimited() const { return remainTimeInMS > 0; }

    bool operator==(const PromotionDisplay& o) const { return id == o.id; }
    std::size_t hash() const { return id.empty() ? 0 : std::hash<std::string>()(id); }
};

}
