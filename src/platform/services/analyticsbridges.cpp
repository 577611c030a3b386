/*
 * Connects the analytics interface to two services. VoAttributionBridge passes initialize, start
 * and clear straight on to AttributionSdk. VoEngineAnalyticsBridge starts collecting only once the
 * gaming services report success, and turns each game play event into a named record: an
 * EventHelper gathers the parameters and sendEvent() hands them to AnalyticsSdk.
 */
#include "platform/services/analyticsbridges.h"

#include "platform/services/gamingservices.h"
#include "platform/services/outside/sdks.h"
#include "runtime/device/device.h"
#include "runtime/names.h"

namespace Tavik {

const Ptr<VoAttributionBridge>& VoAttributionBridge::createInstance() {
    // Made at the first call, then shared by all callers. The pointer itself is on the heap and
    // never destroyed, so the returned reference stays valid until the process ends.
    static auto& instance = *new auto(makePtr<VoAttributionBridge>());
    return instance;
}

void VoAttributionBridge::initialize(const AnalyticsInitParam& init) {
    // The key comes before the app id. Both are strings, so the compiler would not notice if they
    // were swapped.
    AttributionSdk::initialize(init.attributionKey, init.appId);
}
void VoAttributionBridge::start(const AnalyticsStartParam&) {
    LogUtil::log("<color=yellow>Attribution starts.</color>");
    AttributionSdk::start();
}
Future<bool> VoAttributionBridge::clear() {
    // The stop is done by the time the future is returned, hence a result that is ready at once.
    AttributionSdk::stop();
    return futures::sTrue();
}

void VoEngineAnalyticsBridge::initialize(const AnalyticsInitParam&) {
    // Collection starts inside the callback, so the return of initialize() does not mean that it
    // has begun. If the services fail, it is not started here at all.
    TavikService::addServicesInitCallback_MainThread([](bool succeeded) {
        if (!succeeded)
            return LogUtil::logError(
                "<color=red>Analytics has not started, since the gaming services have not.</color>");
        AnalyticsSdk::startDataCollection();
        LogUtil::log("<color=red>Analytics has started.</color>");
    });
}

namespace {

// Builds one event; its parameters keep their order.
class EventHelper {
public:
    // The version is added on construction, so every event carries appVersion, as its first
    // parameter.
    explicit EventHelper(std::string eventId) : _event{std::move(eventId), {}} { addAppVersion(); }
    // Returns the helper itself for chaining. The senders below chain on a temporary, so
    // sendEvent() has to be part of the same statement; a reference kept for later would dangle.
    EventHelper& addParam(std::string key, AnalyticsSdk::Value value) {
        _event.parameters.set(std::move(key), std::move(value));
        return *this;
    }
    EventHelper& addAppVersion() { return addParam("appVersion", Device::facts().version); }
    EventHelper& addChapterAndStageId(int chapter, const std::string& stage) {
        return addParam("chapterId", chapter).addParam("stageId", stage);
    }
    EventHelper& addUserLevel(int level) { return addParam("userLevel", level); }
    EventHelper& addDaysOfPlaying(int days) { return addParam("daysOfPlay", days); }
    void sendEvent() const { AnalyticsSdk::record(_event); }

private:
    AnalyticsSdk::Event _event;
};

// Gives the three stage events the same parameters, so that only their ids differ. Chapter 2,
// stage "2-5", level 14 on day 3 becomes appVersion, chapterId 2, stageId "2-5", userLevel 14,
// daysOfPlay 3.
void sendStage(const char* eventId, const AnalyticsStageEventParam& event) {
    EventHelper(eventId)
        .addChapterAndStageId(event.chapterId, event.stageId)
        .addUserLevel(event.playerLevel)
        .addDaysOfPlaying(event.daysOfPlayer)
        .sendEvent();
}

}

// Sends the step both as text and as number, but neither level nor days, which this event does not
// contain.
void VoEngineAnalyticsBridge::sendMainTutorialEvent(const AnalyticsMainTutorialEventParam& event) {
    EventHelper("tutorialMain")
        .addParam("tutorialStepName", event.tutorialStateString)
        .addParam("tutorialStepNumber", event.enumValue)
        .sendEvent();
}

void VoEngineAnalyticsBridge::sendPlayerLevelUpEvent(const AnalyticsPlayerLevelUpEventParam& event) {
    EventHelper("playerLevelUp")
        .addUserLevel(event.playerLevel)
        .addDaysOfPlaying(event.daysOfPlayer)
        .sendEvent();
}

void VoEngineAnalyticsBridge::sendStageEnterEvent(const AnalyticsStageEventParam& event) {
    sendStage("mainStageEnter", event);
}
void VoEngineAnalyticsBridge::sendStageClearEvent(const AnalyticsStageEventParam& event) {
    sendStage("mainStageClear", event);
}
void VoEngineAnalyticsBridge::sendStageFailEvent(const AnalyticsStageEventParam& event) {
    sendStage("mainStageFail", event);
}

void VoEngineAnalyticsBridge::sendCharacterObtainEvent(const AnalyticsCharacterObtainEventParam& event) {
    // Reports how many characters were obtained in total, not which one was just added.
    EventHelper("totalCharacterObtain")
        .addParam("totalCharacterObtainCount", event.totalCharacterObtainCount)
        .addUserLevel(event.playerLevel)
        .addDaysOfPlaying(event.daysOfPlayer)
        .sendEvent();
}

}
