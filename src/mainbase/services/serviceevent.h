#pragma once
// Tells services that something has happened. A service listens by deriving from the event's interface; its
// registry binds it for good. Listeners are called in the order of the registry, up to one that throws.
#include "basics/names.h"

namespace Tavik {

struct ChapterPlayRecord;
struct DungeonResult;
struct LoginRecord;

struct IServiceEvent {
    virtual ~IServiceEvent() = default;
};
struct IServiceEventOnAllServicesLoaded : virtual IServiceEvent {
    virtual void onAllServicesLoaded() = 0;
};
struct IServiceEventOnMainBaseUIEnter : virtual IServiceEvent {
    virtual void onMainBaseUIEnter() = 0;
};
struct IServiceEventOnDungeonResult : virtual IServiceEvent {
    virtual void onDungeonResult(const DungeonResult& result) = 0;
};
struct IServiceEventOnChapterCompleted : virtual IServiceEvent {
    virtual void onChapterCompleted(const ChapterPlayRecord& completedRec) = 0;
};
struct IServiceEventOnChapterUnlocked : virtual IServiceEvent {
    virtual void onChapterUnlocked(const ChapterPlayRecord& unlockedRec) = 0;
};
struct IServiceEventOnNewStageCleared : virtual IServiceEvent {
    virtual void onNewStageCleared(int chapterId, const std::string& stageId) = 0;
};

// At the end of every login. The two records differ only at the first one of a day.
struct IServiceEventOnPlayerLoggedIn : virtual IServiceEvent {
    virtual void onPlayerLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) = 0;
};
// At the first login of a day, a week and a month, in this order.
struct IServiceEventOnPlayerDailyLoggedIn : virtual IServiceEvent {
    virtual void onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) = 0;
};
struct IServiceEventOnPlayerWeeklyLoggedIn : virtual IServiceEvent {
    virtual void onPlayerWeeklyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) = 0;
};
struct IServiceEventOnPlayerMonthlyLoggedIn : virtual IServiceEvent {
    virtual void onPlayerMonthlyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) = 0;
};

struct ServiceEvent {
    // To every event whose interface it has. It must live as long as events are fired.
    static void bindServiceEvent(IServiceEvent& service);

    static void onAllServicesLoaded();
    static void onMainBaseUIEnter();
    static void onDungeonResult(const DungeonResult& result);
    static void onChapterCompleted(const ChapterPlayRecord& completedRec);
    static void onChapterUnlocked(const ChapterPlayRecord& unlockedRec);
    static void onNewStageCleared(int chapterId, const std::string& stageId);
    static void onPlayerLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord);
    static void onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord);
    static void onPlayerWeeklyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord);
    static void onPlayerMonthlyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord);
};

}
