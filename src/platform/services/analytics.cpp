/*
 * Hands each event to the analytics bridges, which are held in two lists. bridges() has all of
 * them and gets the purchases; gamePlayBridges() has those that also implement the game play
 * interface and gets the other events. initialize() fills both lists, so it comes before start()
 * and before the first event: with empty lists an event goes nowhere, without an error.
 */
#include "platform/services/analytics.h"

#include <algorithm>

#include "platform/services/analyticsbridges.h"

namespace Tavik {

List<Ptr<IAnalyticsBridge>>& TavikAnalytics::bridges() {
    // Kept on the heap and never destroyed, so events can still be sent while other statics are
    // torn down.
    static auto& bridges = *new List<Ptr<IAnalyticsBridge>>;
    return bridges;
}
List<Ptr<IAnalyticsBridge_GamePlay>>& TavikAnalytics::gamePlayBridges() {
    static auto& bridges = *new List<Ptr<IAnalyticsBridge_GamePlay>>;
    return bridges;
}

void TavikAnalytics::initialize(const AnalyticsInitParam& init) {
    // Appends without looking for earlier entries; a second call would list the same bridges again
    // and report each event twice.
    bridges().push_back(VoAttributionBridge::createInstance());
    bridges().push_back(VoEngineAnalyticsBridge::createInstance());
    for (auto& bridge : bridges()) {
        bridge->initialize(init);
        // The cast gives null for a bridge without the game play interface. Otherwise both lists
        // point to the same object.
        if (auto gamePlay = castPtr<IAnalyticsBridge_GamePlay>(bridge)) gamePlayBridges().push_back(gamePlay);
    }
}

void TavikAnalytics::start(const AnalyticsStartParam& start) {
    for (auto& bridge : bridges()) bridge->start(start);
}

Future<bool> TavikAnalytics::clear() {
    // Needed because all_of over no results would be true.
    if (bridges().empty()) return futures::sFalse();
    std::vector<Future<bool>> clears;
    // Every bridge is asked before the results are combined, so one that answers false does not
    // keep the others from stopping.
    for (auto& bridge : bridges()) clears.push_back(bridge->clear());
    return futures::sequence(clears).map([](const List<bool>& results) {
        return std::all_of(results.begin(), results.end(), [](bool cleared) { return cleared; });
    });
}

template <class Bridge, class Event>
static void send(const List<Ptr<Bridge>>& bridges, void (Bridge::*report)(const Event&), const Event& event) {
    // The call through the member pointer is still virtual, so each bridge runs its own override.
    for (auto& bridge : bridges) ((*bridge).*report)(event);
}

void TavikAnalytics::sendIapEvent(const AnalyticsIapEventParam& event) {
    send(bridges(), &IAnalyticsBridge::sendIapEvent, event);
}
void TavikAnalytics::sendMainTutorialEvent(const AnalyticsMainTutorialEventParam& event) {
    send(gamePlayBridges(), &IAnalyticsBridge_GamePlay::sendMainTutorialEvent, event);
}
void TavikAnalytics::sendPlayerLevelUpEvent(const AnalyticsPlayerLevelUpEventParam& event) {
    send(gamePlayBridges(), &IAnalyticsBridge_GamePlay::sendPlayerLevelUpEvent, event);
}
void TavikAnalytics::sendStageEnterEvent(const AnalyticsStageEventParam& event) {
    send(gamePlayBridges(), &IAnalyticsBridge_GamePlay::sendStageEnterEvent, event);
}
void TavikAnalytics::sendStageClearEvent(const AnalyticsStageEventParam& event) {
    send(gamePlayBridges(), &IAnalyticsBridge_GamePlay::sendStageClearEvent, event);
}
void TavikAnalytics::sendStageFailEvent(const AnalyticsStageEventParam& event) {
    send(gamePlayBridges(), &IAnalyticsBridge_GamePlay::sendStageFailEvent, event);
}
void TavikAnalytics::sendCharacterObtainEvent(const AnalyticsCharacterObtainEventParam& event) {
    send(gamePlayBridges(), &IAnalyticsBridge_GamePlay::sendCharacterObtainEvent, event);
}

}
