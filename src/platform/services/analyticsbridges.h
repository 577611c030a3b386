#pragma once
// The two services that the game reports to.
#include "platform/services/analytics.h"

namespace Tavik {

// Tells the attribution service that the game runs: it finds out where the player has heard of it.
class VoAttributionBridge final : public IAnalyticsBridge {
public:
    static const Ptr<VoAttributionBridge>& createInstance();  // the only one

    void initialize(const AnalyticsInitParam& init) override;
    void start(const AnalyticsStartParam& start) override;
    Future<bool> clear() override;
    void sendWatchAdvertisementEvent(const AnalyticsWatchAdvertisementEventParam&) override {}
    void sendIapEvent(const AnalyticsIapEventParam&) override {}
};

// Records how the game is played. The service collects nothing before the gaming services have started.
class VoEngineAnalyticsBridge final : public IAnalyticsBridge, public IAnalyticsBridge_GamePlay {
public:
    static Ptr<VoEngineAnalyticsBridge> createInstance() { return makePtr<VoEngineAnalyticsBridge>(); }

    void initialize(const AnalyticsInitParam& init) override;
    void start(const AnalyticsStartParam&) override {}
    Future<bool> clear() override { return futures::sTrue(); }
    void sendWatchAdvertisementEvent(const AnalyticsWatchAdvertisementEventParam&) override {}
    void sendIapEvent(const AnalyticsIapEventParam&) override {}

    void sendMainTutorialEvent(const AnalyticsMainTutorialEventParam& event) override;
    void sendPlayerLevelUpEvent(const AnalyticsPlayerLevelUpEventParam& event) override;
    void sendStageEnterEvent(const AnalyticsStageEventParam& event) override;
    void sendStageClearEvent(const AnalyticsStageEventParam& event) override;
    void sendStageFailEvent(const AnalyticsStageEventParam& event) override;
    void sendCharacterObtainEvent(const AnalyticsCharacterObtainEventParam& event) override;
};

}
