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
    std::int64_t validFromUnixTimeMS = 0;  // 0 until a login has found it over; or WITHOUT_CLOCK

    bool isValid() const { return !subsId.empty(); }
    bool isOver(std::int64_t nowUnixTimeMS) const { return expiryUnixTimeMS <= nowUnixTimeMS; }
    bool isEffective(std::int64_t nowUnixTimeMS) const {
        return validFromUnixTimeMS <= nowUnixTimeMS && !isOver(nowUnixTimeMS);
    }

    // The id alone tells cards apart.
    bool operator==(const SubscriptionRecord& o) const { return subsId == o.subsId; }
    std::size_t hash() const { return std::hash<std::string>()(subsId); }
    void fields(FieldList& f) {
        f("subsId", subsId)("expiryUnixTimeMS", expiryUnixTimeMS);
        f("isDailyRewardClaimed", isDailyRewardClaimed)("validFromUnixTimeMS", validFromUnixTimeMS);
    }
    void GetObjectData(SerializationWriter& w) const {
        w("subsId", subsId)("expiryUnixTimeMS", expiryUnixTimeMS);
        w("isDailyRewardClaimed", isDailyRewardClaimed);
        if (validFromUnixTimeMS != 0) w("validFromUnixTimeMS", validFromUnixTimeMS);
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
        for (auto& record : _subscriptions)
            record.expiryUnixTimeMS = DateTimeUtil::timeOrNone(record.expiryUnixTimeMS);
        tryGetStructValue(info, "adsFreeStatus", adsFreeStatus, {}, TRACE_ID);
        tryGetStructValue(info, "extraPatrolEarningScaler", extraPatrolEarningScaler, {}, TRACE_ID);
        tryGetStructValue(info, "extraQuickPatrolCount", extraQuickPatrolCount, {}, TRACE_ID);
        tryGetStructValue(info, "extraMaxStamina", extraMaxStamina, {}, TRACE_ID);
    }

    TimedStatus<bool> adsFreeStatus;
    TimedStatus<Decimal> extraPatrolEarningScaler;  // 0.1 is 10 % more
    TimedStatus<std::int32_t> extraQuickPatrolCount, extraMaxStamina;

    // A login also names the one before it, and so ends what is over.
    void recalculateExtraRewardStatus(std::int64_t nowUnixTimeMS,
                                      std::optional<std::int64_t> lastLogin = {}) {
        adsFreeStatus.recalculate(nowUnixTimeMS, lastLogin);
        extraPatrolEarningScaler.recalculate(nowUnixTimeMS, lastLogin);
        extraQuickPatrolCount.recalculate(nowUnixTimeMS, lastLogin);
        extraMaxStamina.recalculate(nowUnixTimeMS, lastLogin);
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
    // For a login: takes out the records without an id, and ends the cards whose time is over. These stay in
    // the save, as bonuses do (timedstatus.h). Adds both to `removed`, the last one first; false when there
    // was none.
    bool removeExpiredSubscriptionRecord(std::int64_t nowUnixTimeMS, List<SubscriptionRecord>& removed,
                                         std::int64_t lastLogin) {
        const auto before = removed.size();
        for (auto& record : _subscriptions | std::views::reverse)
            if (!record.isValid() || endAfterLogin(record, lastLogin, nowUnixTimeMS))
                removed.push_back(record);
        std::erase_if(_subscriptions, [](auto& record) { return !record.isValid(); });
        return removed.size() > before;
    }
    void resetDailyRewardClaimStatus() {
        for (auto& record : _subscriptions) record.isDailyRewardClaimed = false;
    }
    bool isAnySubscriptionClaimable(std::int64_t nowUnixTimeMS) const {
        return ListExtension::any(_subscriptions, [&](auto& record) {
            return !record.isDailyRewardClaimed && record.isEffective(nowUnixTimeMS);
        });
    }

    void GetObjectData(SerializationWriter& w) const {
        w("subscriptions", _subscriptions)("adsFreeStatus", adsFreeStatus);
        w("extraPatrolEarningScaler", extraPatrolEarningScaler);
        w("extraQuickPatrolCount", extraQuickPatrolCount)("extraMaxStamina", extraMaxStamina);
    }

private:
    List<SubscriptionRecord> _subscriptions;
};

}
