#pragma once
// The player's month cards, and the bonuses that rewards give for some days.
#include "core/decimal.h"
#include "core/names.h"
#include "data/records/timedstatus.h"

namespace Tavik {

// One card.
struct SubscriptionRecord {
    std::string subsId;
    std::int64_t expiryUnixTimeMS = 0;
    bool isDailyRewardClaimed = false;

    bool isValid() const { return !subsId.empty(); }
    bool isEffective(std::int64_t nowUnixTimeMS) const { return nowUnixTimeMS < expiryUnixTimeMS; }

    // The id alone tells cards apart.
    bool operator==(const SubscriptionRecord& o) const { return subsId == o.subsId; }
    std::size_t hash() const { return std::hash<std::string>()(subsId); }
    void fields(FieldList& f) {
        f("subsId", subsId)("expiryUnixTimeMS", expiryUnixTimeMS);
        f("isDailyRewardClaimed", isDailyRewardClaimed);
    }
};

// A part of the save. Its users save it after their changes.
class SubscriptionData {
public:
    SubscriptionData() = default;
    explicit SubscriptionData(const SerializationInfo& info) {
        constexpr std::string_view TRACE_ID = "SubscriptionData";
        using namespace SerializationInfoExtension;
        tryGetList(info, "subscriptions", _subscriptions, TRACE_ID);
        tryGetStructValue(info, "adsFreeStatus", adsFreeStatus, {}, TRACE_ID);
        tryGetStructValue(info, "extraPatrolEarningScaler", extraPatrolEarningScaler, {}, TRACE_ID);
        tryGetStructValue(info, "extraQuickPatrolCount", extraQuickPatrolCount, {}, TRACE_ID);
        tryGetStructValue(info, "extraMaxStamina", extraMaxStamina, {}, TRACE_ID);
    }

    TimedStatus<bool> adsFreeStatus;
    TimedStatus<Decimal> extraPatrolEarningScaler;  // 0.1 is 10 % more
    TimedStatus<std::int32_t> extraQuickPatrolCount, extraMaxStamina;

    void recalculateExtraRewardStatus(std::int64_t nowUnixTimeMS) {
        adsFreeStatus.recalculate(nowUnixTimeMS);
        extraPatrolEarningScaler.recalculate(nowUnixTimeMS);
        extraQuickPatrolCount.recalculate(nowUnixTimeMS);
        extraMaxStamina.recalculate(nowUnixTimeMS);
    }

    bool tryGetSubscriptionRecord(const std::string& subId, SubscriptionRecord& rec) const {
        auto found = std::ranges::find(_subscriptions, subId, &SubscriptionRecord::subsId);
        bool isThere = found != _subscriptions.end();
        rec = isThere ? *found : SubscriptionRecord();
        return isThere;
    }
    // Replaces the record of the same card, or adds one.
    void setSubscriptionRecord(const SubscriptionRecord& newRec) {
        auto found = std::ranges::find(_subscriptions, newRec);
        if (found == _subscriptions.end())
            _subscriptions.push_back(newRec);
        else
            *found = newRec;
    }
    // Takes out the records without an id and those whose time is over, and adds them to `removed`, the last
    // one first. False when there was none.
    bool removeExpiredSubscriptionRecord(std::int64_t nowUnixTimeMS,
                                         List<SubscriptionRecord>* removed = nullptr) {
        return ListExtension::removeWhere(_subscriptions, [&](auto& record) {
                   bool isOver = !record.isValid() || !record.isEffective(nowUnixTimeMS);
                   if (isOver && removed) removed->push_back(record);
                   return isOver;
               }) > 0;
    }
    void resetDailyRewardClaimStatus() {
        for (auto& record : _subscriptions) record.isDailyRewardClaimed = false;
    }
    bool isAnySubscriptionClaimable(std::int64_t nowUnixTimeMS) const {
        return ListExtension::any(_subscriptions, [&](auto& record) {
            return !record.isDailyRewardClaimed && record.isEffective(nowUnixTimeMS);
        });
    }

    void fields(FieldList& f) {
        f("subscriptions", _subscriptions)("adsFreeStatus", adsFreeStatus);
        f("extraPatrolEarningScaler", extraPatrolEarningScaler);
        f("extraQuickPatrolCount", extraQuickPatrolCount)("extraMaxStamina", extraMaxStamina);
    }

private:
    List<SubscriptionRecord> _subscriptions;
};

}
