/*
 * Decides which login calendars offer a day to claim and keeps those in order. A record put into
 * the progress map is filtered by its condition and its next day, then sorted by index, with the
 * calendar id to settle ties.
 */
#include "data/older/controllers/zephdailylogincontroller.h"

#include "data/older/restart.h"
#include "reactive/older/filtered.h"
#include "reactive/older/sorted.h"

namespace ZephGameEngine {

using Record = ZephDailyLoginController::Record;

const ZephDailyLoginRewardDayInfo* ZephDailyLoginController::CalendarRecord::tryGetDailyLoginDayInfo() const {
    auto& days = info->dayInfo;
    // This also keeps the remainder below from dividing by zero.
    if (days.empty()) return nullptr;
    // The number of claimed days is also the index of the next one. With 7 days and 7 claimed, a
    // looping calendar gives 7 % 7 = 0, the first day again; any other gives 7, which is past the
    // end, so null.
    std::size_t day = info->looping ? claimedCount % days.size() : claimedCount;
    return day < days.size() ? &days[day] : nullptr;
}

bool ZephDailyLoginController::CalendarRecord::isAvailable() const {
    return (!condition || condition->isCompleted()) && tryGetDailyLoginDayInfo();
}

ZephDailyLoginController& ZephDailyLoginController::instance() {
    static auto* const instance = new ZephDailyLoginController;
    return *instance;
}

static Ptr<observable::Seq<Record>> availableInOrder(observable::Map<std::string, Record>& all) {
    auto available =
        observable::FilteredMapExtension::filterBy(all, [](const Record& r) { return r->isAvailable(); });
    return observable::SortedSeqExtension::sortBy(
        *available->values(), [](const Record& r) { return r->info->index; },
        [](const Record& r) { return r->calendarId; });
}

ZephDailyLoginController::ZephDailyLoginController()
    : loginCount(makePtr<observable::MutableSingleSeq<int>>(0)),
      calendarProgressMap(
          makePtr<observable::KeyedSet<std::string, Record>>([](const Record& r) { return r->calendarId; })),
      calendars(availableInOrder(*calendarProgressMap)),
      _restart(onBeforeRestartGame().register_([this] {
          for (auto [id, record] : *calendarProgressMap)
              if (record->condition) record->condition->Dispose();
          calendarProgressMap->clear();
      })) {}

}
