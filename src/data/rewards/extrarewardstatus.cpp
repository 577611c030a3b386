/*
 * Writes and reads four timed bonuses in the player's SubscriptionData. Each call asks
 * defaultStorageProvider for the data anew and keeps nothing, so another save counts from the next
 * call on. The public methods only choose a field; the templates set and get do the work for it
 * through a pointer to member.
 */
#include "data/rewards/extrarewardstatus.h"

#include "core/datetimeutil.h"

namespace Tavik {

using Bridge = GrExtraPlayerRewardStatusBridge;

// type_identity_t keeps `value` out of the deduction, so T comes from the field alone and the
// value is converted to it. The length is passed on in milliseconds: 30 days are 2,592,000,000,
// more than 32 bits with a sign can hold.
template <class T> static void set(const Ptr<SubscriptionData>& data,
                                   TimedStatus<T> SubscriptionData::*status, const std::string& sourceId,
                                   std::type_identity_t<T> value, int days) {
    if (!data) return LogUtil::logError("No save is open for the bonus of " + sourceId);
    (data.get()->*status)
        .setSource(sourceId, value, DateTimeUtil::getMillisecondsFromDays(days), DateTimeUtil::now(),
                   /*isTimeStackable=*/true);
}
template <class T>
static TimedStatus<T> get(const Ptr<SubscriptionData>& data, TimedStatus<T> SubscriptionData::*status) {
    // The caller gets a copy, so changing it leaves the save as it was.
    return data ? data.get()->*status : TimedStatus<T>();
}

void Bridge::setAdsFreeStatus(const std::string& sourceId, bool value, int days) {
    set(defaultStorageProvider(), &SubscriptionData::adsFreeStatus, sourceId, value, days);
}
void Bridge::setExtraPatrolEarningStatus(const std::string& sourceId, Decimal value, int days) {
    set(defaultStorageProvider(), &SubscriptionData::extraPatrolEarningScaler, sourceId, value, days);
}
void Bridge::setExtraQuickPatrolCountStatus(const std::string& sourceId, int value, int days) {
    set(defaultStorageProvider(), &SubscriptionData::extraQuickPatrolCount, sourceId, value, days);
}
// Writes the same field that getExtraMaxStaminaStatus reads, though the two names differ.
void Bridge::setExtraMaxEnergyStatus(const std::string& sourceId, int value, int days) {
    set(defaultStorageProvider(), &SubscriptionData::extraMaxStamina, sourceId, value, days);
}

TimedStatus<bool> Bridge::getAdsFreeStatus() {
    return get(defaultStorageProvider(), &SubscriptionData::adsFreeStatus);
}
TimedStatus<Decimal> Bridge::getExtraPatrolEarningStatus() {
    return get(defaultStorageProvider(), &SubscriptionData::extraPatrolEarningScaler);
}
TimedStatus<std::int32_t> Bridge::getExtraQuickPatrolCountStatus() {
    return get(defaultStorageProvider(), &SubscriptionData::extraQuickPatrolCount);
}
TimedStatus<std::int32_t> Bridge::getExtraMaxStaminaStatus() {
    return get(defaultStorageProvider(), &SubscriptionData::extraMaxStamina);
}

void Bridge::recalculateAllStatus(std::int64_t nowUnixTimeMS, std::optional<std::int64_t> lastLogin) {
    // Without a save this does nothing and, unlike a grant, logs nothing.
    if (auto data = defaultStorageProvider()) data->recalculateExtraRewardStatus(nowUnixTimeMS, lastLogin);
}

}
