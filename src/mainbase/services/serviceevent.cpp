/*
 * Hands events to the bound services at once and in the order of binding, within the caller's own
 * call. There is one list for all events; each firing walks it whole and picks the services that
 * have the event's interface, so a service needs a single binding however many events it hears.
 * The payload goes along by reference and is not stored here.
 */
#include "mainbase/services/serviceevent.h"

namespace Tavik {

static List<IServiceEvent*>& boundServices() {
    // Created at the first use, so a service can be bound at any time in the start of the program,
    // and never deleted.
    static auto* const services = new List<IServiceEvent*>;
    return *services;
}

// The interface is deduced from the member pointer, so the event named in the call also decides
// who hears it. The cast must be dynamic: IServiceEvent is a virtual base, from which static_cast
// cannot lead down.
template <class Interface, class... Parameters>
static void fire(void (Interface::*event)(Parameters...), const auto&... payload) {
    for (auto* service : boundServices())
        if (auto* listener = dynamic_cast<Interface*>(service)) (listener->*event)(payload...);
}

void ServiceEvent::bindServiceEvent(IServiceEvent& service) {
    // Compares addresses, so two objects of one class may both be bound. The same object twice is
    // logged and left out, or it would hear each event twice.
    if (std::ranges::count(boundServices(), &service))
        return LogUtil::logError("ServiceEvents.addServiceEvent() : Multiple Event Service Instance");
    boundServices().push_back(&service);
}

void ServiceEvent::onAllServicesLoaded() { fire(&IServiceEventOnAllServicesLoaded::onAllServicesLoaded); }
void ServiceEvent::onMainBaseUIEnter() { fire(&IServiceEventOnMainBaseUIEnter::onMainBaseUIEnter); }
void ServiceEvent::onDungeonResult(const DungeonResult& result) {
    fire(&IServiceEventOnDungeonResult::onDungeonResult, result);
}
void ServiceEvent::onChapterCompleted(const ChapterPlayRecord& completedRec) {
    fire(&IServiceEventOnChapterCompleted::onChapterCompleted, completedRec);
}
void ServiceEvent::onChapterUnlocked(const ChapterPlayRecord& unlockedRec) {
    fire(&IServiceEventOnChapterUnlocked::onChapterUnlocked, unlockedRec);
}
void ServiceEvent::onNewStageCleared(int chapterId, const std::string& stageId) {
    fire(&IServiceEventOnNewStageCleared::onNewStageCleared, chapterId, stageId);
}
void ServiceEvent::onPlayerLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) {
    fire(&IServiceEventOnPlayerLoggedIn::onPlayerLoggedIn, oldRecord, newRecord);
}
void ServiceEvent::onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) {
    fire(&IServiceEventOnPlayerDailyLoggedIn::onPlayerDailyLoggedIn, oldRecord, newRecord);
}
void ServiceEvent::onPlayerWeeklyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) {
    fire(&IServiceEventOnPlayerWeeklyLoggedIn::onPlayerWeeklyLoggedIn, oldRecord, newRecord);
}
void ServiceEvent::onPlayerMonthlyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) {
    fire(&IServiceEventOnPlayerMonthlyLoggedIn::onPlayerMonthlyLoggedIn, oldRecord, newRecord);
}

}
