/*
 * Keeps each amount together with a moment, and works out from the two what has refilled. A record
 * is brought up to date first, then changed, then stored. Types perWeek and perDay count the
 * refills that are due; type time measures how far off the full moment still is.
 */
#include "mainbase/save/parts/energydata.h"

#include "core/datetimeutil.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

namespace {

std::int64_t nextRefill(const EnergyInfo& info) {
    auto start = info.type == EnergyType::perWeek ? DateTimeUtil::getIncomingWeekStartDateTimeOffset()
                                                  : DateTimeUtil::getNextDayStartDateTime();
    // Seconds into milliseconds: 18,000 puts the refill 5 hours after the coming day or week
    // starts.
    return start.unixMilliseconds() + info.refreshTime * 1000;
}

// Unsigned, since a kind that never refills takes longer than a signed number can tell.
std::int64_t afterRefills(std::int64_t moment, std::int64_t count, const EnergyInfo& info) {
    // A negative count also works, since unsigned numbers wrap: -2 refills of 1,000 ms move the
    // moment 2,000 ms back.
    return std::int64_t(std::uint64_t(moment) + std::uint64_t(info.refreshTime) * std::uint64_t(count));
}

void refillByTime(EnergyRecord& energy, const EnergyInfo& info, std::int64_t now) {
    // A refill under way still counts as missing: 2,500 ms left at 1,000 ms each is 3, so with a
    // maximum of 10 and 1 per refill the amount is 7.
    float missing =
        energy.updateTime < now ? 0 : std::ceil(float(energy.updateTime - now) / float(info.refreshTime));
    // In double, as a far-off moment can give a number below what an int can hold.
    double amount = info.max - double(info.amountPerRefill) * missing;
    if (amount > energy.amount)
        energy.amount = std::int32_t(amount);
    else if (amount < energy.amount)  // the clock was set back, or the maximum has fallen: nothing is taken
        energy.updateTime = afterRefills(now, info.max - energy.amount, info);
}

void refillByCalendar(EnergyRecord& energy, const EnergyInfo& info, std::int64_t now, int days) {
    energy.updateTime = std::min(energy.updateTime, nextRefill(info));  // the clock may have been ahead
    if (now < energy.updateTime) return;
    // The 1 is the refill at updateTime itself: a daily one due exactly 24 hours ago has come
    // twice.
    auto refills = (now - energy.updateTime) / DateTimeUtil::getMillisecondsFromDays(days) + 1;
    energy.amount =
        std::int32_t(std::min<std::int64_t>(energy.amount + info.amountPerRefill * refills, info.max));
    energy.updateTime = nextRefill(info);
}

void spend(EnergyRecord& energy, int cost, const EnergyInfo& info) {
    auto now = DateTimeUtil::now();
    // Asked before the cost comes off. For type time, 12 of 10 with a cost of 3 leaves 9, so the
    // wait is one refill from now.
    bool wasFull = energy.amount >= info.max;
    energy.amount -= cost;
    if (info.type != EnergyType::time) {
        // A full record is not refreshed, so its moment may be long past; left there, it would pay
        // back at once what is spent now.
        if (energy.updateTime < now) energy.updateTime = nextRefill(info);
    } else if (wasFull) {
        // What lay above the maximum does not have to come back.
        energy.updateTime = afterRefills(now, std::max(info.max - energy.amount, 0), info);
    } else {
        energy.updateTime = afterRefills(std::max(energy.updateTime, now), cost, info);
    }
}

}

EnergyRecord EnergyRecord::createNewEnergyRecord(int key, const EnergyInfo& info) {
    return {key, info.max, info.type == EnergyType::time ? 0 : nextRefill(info)};
}

EnergyData::EnergyData(const SerializationInfo& info)
    : energies(SavedEntries::readRows<EnergyRecord>(info, "energies")) {}

void EnergyData::GetObjectData(SerializationWriter& w) const { w("energies", energies); }

void EnergyData::refreshEnergyAmount(EnergyRecord& energy, const EnergyInfo& info) {
    if (energy.amount >= info.max) return;
    auto now = DateTimeUtil::now();
    if (info.type == EnergyType::time) refillByTime(energy, info, now);
    if (info.type == EnergyType::perWeek) refillByCalendar(energy, info, now, 7);
    if (info.type == EnergyType::perDay) refillByCalendar(energy, info, now, 1);
}

void EnergyData::getEnergy(int energyId, const EnergyInfo& info, EnergyRecord& record) {
    if (tryGetRow(energies, &EnergyRecord::key, energyId, record))
        refreshEnergyAmount(record, info);
    else
        record = EnergyRecord::createNewEnergyRecord(energyId, info);
    // Asking stores too, so a kind has a record from then on.
    setEnergyRecord(record);
}

void EnergyData::addEnergy(int energyId, int amount, const EnergyInfo& info, EnergyRecord& record) {
    getEnergy(energyId, info, record);
    record.amount += amount;
    if (info.type == EnergyType::time) record.updateTime = afterRefills(record.updateTime, -amount, info);
    setEnergyRecord(record);
}

bool EnergyData::useEnergy(int energyId, int cost, const EnergyInfo& info, EnergyRecord& result) {
    result = {};
    if (cost == 0) return true;
    EnergyRecord energy;
    if (tryGetRow(energies, &EnergyRecord::key, energyId, energy)) {
        refreshEnergyAmount(energy, info);
        // The refresh was done on a copy, so leaving here stores nothing and result stays empty.
        if (energy.amount < cost) return false;
    } else {
        energy = EnergyRecord::createNewEnergyRecord(energyId, info);
    }
    spend(energy, cost, info);
    setEnergyRecord(energy);
    result = energy;
    return true;
}

}
