#pragma once
// How often the player has come back, and the login calendars that offer something today.
#include "data/conditions/condition.h"
#include "data/older/controllers/controllerinfos.h"
#include "reactive/older/map.h"
#include "reactive/older/single.h"

namespace ZephGameEngine {

namespace observable = ZephEngine::observable;

class ZephDailyLoginController {
public:
    // How far the player is in a calendar. To change it, put a changed copy in its place.
    struct CalendarRecord {
        std::string calendarId;
        int claimedCount = 0;  // days
        Info<ZephDailyLoginRewardInfo> info;
        Ptr<ICondition> condition;  // may be empty

        // The day that can be claimed next; none when a calendar has come to its end.
        const ZephDailyLoginRewardDayInfo* tryGetDailyLoginDayInfo() const;
        bool isAvailable() const;
    };
    using Record = Ptr<const CalendarRecord>;

    static ZephDailyLoginController& instance();

    const Ptr<observable::MutableSingleSeq<int>> loginCount;
    const Ptr<observable::KeyedSet<std::string, Record>> calendarProgressMap;
    // Those that were available when they were last put there, in their order.
    const Ptr<observable::Seq<Record>> calendars;

private:
    ZephDailyLoginController();
    Registration _restart;
};

}
