#pragma once
// Reports what happens in the game to the analytics services:
//
//   TavikAnalytics::sendStageEnterEvent({days, level, chapter, stage});
#include "core/names.h"

namespace Tavik {

struct AnalyticsInitParam {
    std::string appId;
    bool isDebug = false;
    std::string attributionKey;  // of the game's account with the attribution service
};
struct AnalyticsStartParam {
    std::string userId;
    bool isNewUser = false;
};

// daysOfPlayer: whole days since the account was created.
struct AnalyticsIapEventParam {
    int daysOfPlayer = 0, playerLevel = 0;
    std::string productId, transactionId, currencyCode, price;
};
struct AnalyticsWatchAdvertisementEventParam {
    std::string advertisementId;
};
struct AnalyticsMainTutorialEventParam {
    std::string tutorialStateString;
    int enumValue = 0;
};
struct AnalyticsPlayerLevelUpEventParam {
    int playerLevel = 0, daysOfPlayer = 0;
};
struct AnalyticsCharacterObtainEventParam {
    int totalCharacterObtainCount = 0, playerLevel = 0, daysOfPlayer = 0;
};
struct AnalyticsStageEventParam {
    int daysOfPlayer = 0, playerLevel = 0, chapterId = 0;
    std::string stageId;
};

class IAnalyticsBridge {
public:
    virtual ~IAnalyticsBridge() = default;
    virtual void initialize(const AnalyticsInitParam& init) = 0;
    virtual void start(const AnalyticsStartParam& start) = 0;
    virtual Future<bool> clear() = 0;
    virtual void sendWatchAdvertisementEvent(const AnalyticsWatchAdvertisementEventParam& event) = 0;
    virtual void sendIapEvent(const AnalyticsIapEventParam& event) = 0;
};

// For bridges that also want to know how the game is played.
class IAnalyticsBridge_GamePlay {
public:
    virtual ~IAnalyticsBridge_GamePlay() = default;
    virtual void sendMainTutorialEvent(const AnalyticsMainTutorialEventParam& event) = 0;
    virtual void sendPlayerLevelUpEvent(const AnalyticsPlayerLevelUpEventParam& event) = 0;
    virtual void sendStageEnterEvent(const AnalyticsStageEventParam& event) = 0;
    virtual void sendStageClearEvent(const AnalyticsStageEventParam& event) = 0;
    virtual void sendStageFailEvent(const AnalyticsStageEventParam& event) = 0;
    virtual void sendCharacterObtainEvent(const AnalyticsCharacterObtainEventParam& event) = 0;
};

class TavikAnalytics {
public:
    // Once a run, then `start`.
    static void initialize(const AnalyticsInitParam& init);
    static void start(const AnalyticsStartParam& start);
    // True when every bridge has stopped; false when there is none. The bridges stay.
    static Future<bool> clear();

    static void sendIapEvent(const AnalyticsIapEventParam& event);
    static void sendMainTutorialEvent(const AnalyticsMainTutorialEventParam& event);
    static void sendPlayerLevelUpEvent(const AnalyticsPlayerLevelUpEventParam& event);
    static void sendStageEnterEvent(const AnalyticsStageEventParam& event);
    static void sendStageClearEvent(const AnalyticsStageEventParam& event);
    static void sendStageFailEvent(const AnalyticsStageEventParam& event);
    static void sendCharacterObtainEvent(const AnalyticsCharacterObtainEventParam& event);

    static List<Ptr<IAnalyticsBridge>>& bridges();
    static List<Ptr<IAnalyticsBridge_GamePlay>>& gamePlayBridges();
};

}
