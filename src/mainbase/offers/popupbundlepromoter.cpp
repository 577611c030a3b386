/*
 * Picks bundle offers from the table and from the saved statuses, puts them in a queue and then
 * promotes what is queued. A queue method empties and refills _promotionQueue. promoteQueued then
 * drains it, gives each offer that lacks one a status in ShopData, and fires offerShown if popups
 * are wanted. So a queue call has to come before each promotion, and the caller saves afterwards.
 * The status holds the end of the offer's time and the day's display count, while a
 * PromotionDisplay is a copy made for the popup.
 */
#include "mainbase/offers/popupbundlepromoter.h"

#include "core/datetimeutil.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/productrules.h"
#include "mainbase/save/playerdatagateway.h"

namespace Tavik {

// Multiplies as float and cuts off the fraction of a millisecond: 1.5 hours give 5,400,000. Beyond
// about 4.6 hours a float can't hold every single millisecond, so long durations are slightly
// rounded.
static std::int64_t millisecondsOf(float hours) { return std::int64_t(hours * 3'600'000.0f); }

static Info<VoPopUpBundleDisplayInfo> findOffer(const std::string& id) {
    Info<VoPopUpBundleDisplayInfo> offer;
    VoPopUpBundleDisplayInfo::manager().tryGetValue(id, offer);
    return offer;
}

PromotionDisplay::PromotionDisplay(const VoPopUpBundleDisplayInfo& info)
    : id(info.productId),
      characterImage1(info.characterImage1),
      characterImage2(info.characterImage2),
      characterImage3(info.characterImage3),
      itemImage1(info.itemImage1),
      desc1(info.desc1),
      desc2(info.desc2),
      title(info.title),
      discountTagValue(info.discountTagValue),
      remainTimeInMS(millisecondsOf(info.remainDurationInHour)) {
    // Only logs: the display is built all the same, and promoteQueued leaves out a blank id later.
    if (trimText(id).empty()) LogUtil::logError("Invalid Promotion Display Id : Null Or WhiteSpace");
}

VoEvent<PromotionDisplay>& PopUpBundlePromoter::offerShown() {
    // Allocated once and not freed, so that handlers may still use the event while other statics
    // are being destroyed at exit.
    static auto& event = *new VoEvent<PromotionDisplay>;
    return event;
}

// --- choosing

static void addOnce(PopUpBundlePromoter::Promotions& promotions, const VoPopUpBundleDisplayInfo& offer) {
    // Displays are equal when their ids are, so the one that was added first stays and a later one
    // with the same id is dropped.
    PromotionDisplay display(offer);
    if (!ListExtension::contains(promotions, display)) promotions.push_back(std::move(display));
}

// Adds to promotionSet without clearing it, so calls can be chained. Without checkCondition the
// ignored conditions play no part. A status whose offer is not in the table is passed over.
void PopUpBundlePromoter::appendActivePromotion(const ShopData& data, Promotions& promotionSet,
                                                bool checkCondition,
                                                const ConditionTypes& ignoredConditions) {
    for (auto& status : data.getPromotionStatus()) {
        auto offer = findOffer(status->id);
        if (offer && (!checkCondition ||
                      VoProduct::isAllMet(offer->popUpCondition, offer->productId, ignoredConditions)))
            addOnce(promotionSet, *offer);
    }
}

void PopUpBundlePromoter::appendValidPromotion(Promotions& promotionSet,
                                               const ConditionTypes& ignoredConditions) {
    for (auto& offer : VoPopUpBundleDisplayInfo::manager().values())
        if (VoProduct::isAllMet(offer->popUpCondition, offer->productId, ignoredConditions))
            addOnce(promotionSet, *offer);
}

void PopUpBundlePromoter::queueActiveUnseenAndValidPromotion(const ShopData& shopData) {
    using enum ProductDisplayCondition::Type;
    // Active offers go in first, under the looser test. The second call ignores no condition,
    // walks the whole table and adds just what is not queued yet.
    _promotionQueue.clear();
    // These two only decide whether an offer begins.
    appendActivePromotion(shopData, _promotionQueue, /*checkCondition=*/true,
                          {NotAutoPopUp, LastDungeonFailed});
    appendValidPromotion(_promotionQueue, {});
}

// Checks no conditions and doesn't look for duplicates; promoteQueued sorts those out.
void PopUpBundlePromoter::queueAllActivePromotion(const ShopData& shopData) {
    _promotionQueue.clear();
    for (auto& status : shopData.getPromotionStatus()) {
        auto offer = findOffer(status->id);
        if (!offer) break;
        _promotionQueue.emplace_back(*offer);
    }
}

// --- showing

// False for an offer that has run out.
static bool promote(PromotionDisplay display, ShopData& shopData, bool showPopUp) {
    auto status = shopData.getPromotionStatusRef(display.id);
    if (!status) {
        // A first showing starts the offer's full time. An offer that has a status keeps its old
        // end.
        status = PopUpBundlePromoter::createPromotionStatus(display);
        shopData.setPromotionStatus(status);
    }
    if (display.isTimeLimited()) {
        auto now = DateTimeUtil::now();  // and no offer lasts longer because the clock was ahead
        // An offer of 2 hours may end 7,200,000 ms from now at the latest. A stored end 10,800,000
        // ms away is cut to that and written back into the status; one 3,000,000 ms away stays,
        // and the popup then shows 3,000,000 ms left.
        status->expiryUnixTime = std::min(status->expiryUnixTime, now + display.remainTimeInMS);
        display.remainTimeInMS = status->expiryUnixTime - now;
        if (display.remainTimeInMS < 1) {
            LogUtil::logWarning(formatText("Ignored Expired PopUp Offer [{0}], Displayed {1} times",
                                           display.id, status->dailyDisplayCount));
            return false;
        }
    }
    if (showPopUp) {
        // Counted before the event fires, so that a handler reading the status finds this showing
        // included.
        ++status->dailyDisplayCount;
        PopUpBundlePromoter::offerShown().fire(display);
    }
    return true;
}

int PopUpBundlePromoter::promoteQueued(ShopData& shopData, bool showPopUp) {
    Promotions promoted;
    // The queue is emptied before the loop starts, so a handler of offerShown may queue offers
    // anew without disturbing the iteration.
    for (auto& display : std::exchange(_promotionQueue, {})) {
        if (ListExtension::contains(promoted, display))
            LogUtil::logWarning("Ignored Duplicate PopUp Offer [" + display.id + "]");
        else if (trimText(display.id).empty())
            LogUtil::logWarning(" PopUp Offer ID is null");
        else if (promote(display, shopData, showPopUp))
            promoted.push_back(display);
    }
    return int(promoted.size());
}

// --- statuses

Ptr<PromotionShowStatus> PopUpBundlePromoter::createPromotionStatus(const PromotionDisplay& promo) {
    auto status = makePtr<PromotionShowStatus>(promo.id);
    // For an offer without a time limit the expiry keeps its default, and promote doesn't look at
    // it.
    if (promo.isTimeLimited()) status->expiryUnixTime = DateTimeUtil::now() + promo.remainTimeInMS;
    return status;
}

Ptr<PromotionShowStatus> PopUpBundlePromoter::createPromotionStatus(const std::string& id,
                                                                    float remainDurationInHr) {
    auto status = makePtr<PromotionShowStatus>(id);
    status->expiryUnixTime = DateTimeUtil::now() + millisecondsOf(remainDurationInHr);
    return status;
}

// Puts a fresh status with the full duration in place and doesn't save; that is up to the caller.
bool PopUpBundlePromoter::addBundlePromotionStatus(ShopData& data, const std::string& bundleDisplayId) {
    auto offer = findOffer(bundleDisplayId);
    if (offer)
        data.setPromotionStatus(createPromotionStatus(bundleDisplayId, offer->remainDurationInHour));
    else
        LogUtil::logWarning("Invalid Bundle Display Id " + bundleDisplayId);
    return bool(offer);
}

// Pass false for autoSave when the caller saves anyway after further changes.
void PopUpBundlePromoter::refreshDailyPromotionStatus(ShopData& shopData, bool autoSave) {
    shopData.resetDailyPromotionStatus();
    savePlayerDataIf(autoSave);
}

}
