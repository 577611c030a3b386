#include <fstream>

#include "platform/fixture.h"
#include "platform/services/analytics.h"
#include "platform/services/gamingservices.h"
#include "platform/services/mediationbridge.h"
#include "platform/services/outside/advertsdk.h"
#include "platform/services/outside/sdks.h"
#include "platform/services/outside/servicelog.h"
#include "platform/services/outside/storesdk.h"
#include "platform/services/socialplatform.h"
#include "runtime/device/device.h"
#include "runtime/time/time.h"
#include "support/germannumbers.h"

using namespace Tavik;
using runtime::Device, runtime::LogCapture, runtime::Reachability, runtime::Runtime;
using Lines = std::vector<std::string>;

namespace {

// The services as they are before the game starts.
class Services : public testing::Test {
protected:
    Services() {
        MainThreadExecutor::create();
        Runtime::step();
        UnscaledFrameTimeScheduler::Shared().clear();
        ServiceLog::lines().clear();
        TavikAnalytics::bridges().clear();
        TavikAnalytics::gamePlayBridges().clear();
        VoGamingServicesBridge::callbacks().clear();
        VoGamingServicesBridge::initialized = false;
        GamingServicesSdk::start = GamingServicesSdk::Start::SUCCEEDS;
    }
    LogCapture log;
};

class Adverts : public Services {
protected:
    Adverts() {
        TavikAds::bridges().clear();
        AdvertSdk::instance() = {};
        *VoMediationBridge::createInstance() = {};
        Device::facts().reachability = Reachability::Local;
    }
    static void begin() {
        TavikAds::initialize();
        Runtime::steps(20, 0.1);
    }
    // What the player gets after watching, in words.
    static std::string show() {
        auto future = TavikAds::showRewardedAds(AdsType::Mediation);
        Runtime::steps(30, 0.1);
        return textOf(future);
    }
    static std::string textOf(const Future<bool>& future) {
        if (!future.isCompleted()) return "pending";
        return future.isSuccess() ? toText(future.value()) : runtime::messageOf(future.exception());
    }

    AdvertSdk::Behaviour& behaviour = AdvertSdk::instance().behaviour;
};

}

TEST_F(Adverts, EveryShowEnds) {
    EXPECT_EQ(show(), "No advert network of this kind is there.");
    TavikAds::initialize();
    EXPECT_EQ(textOf(TavikAds::showRewardedAds(AdsType::Mediation)), "The adverts have not started yet.");
    Runtime::steps(20, 0.1);
    EXPECT_EQ(show(), "True");

    behaviour.showing = AdvertSdk::Showing::CLOSED_EARLY;
    EXPECT_EQ(show(), "The advert was closed before its end.");
    behaviour.showing = AdvertSdk::Showing::FAILS;
    EXPECT_EQ(show(), "The advert could not be shown.");
    behaviour.showing = AdvertSdk::Showing::WATCHED;
    EXPECT_EQ(show(), "True");

    Device::facts().reachability = Reachability::None;
    EXPECT_EQ(show(), "False");
    Device::facts().reachability = Reachability::Carrier;
    int shows = ServiceLog::count("adverts: show");
    TavikAds::setAdsFreeCheckFn([] { return true; });
    EXPECT_EQ(show(), "True");
    EXPECT_EQ(ServiceLog::count("adverts: show"), shows);
    TavikAds::setAdsFreeCheckFn(nullptr);

    EXPECT_EQ(textOf(VoAdNetworkBridge().showRewardedAd()), "This advert network is not available.");
    EXPECT_EQ(ServiceLog::count("adverts: load"), 5);  // at the start, and after each show
}

TEST_F(Adverts, ASecondShowTakesThePlaceOfTheFirst) {
    begin();
    auto first = TavikAds::showRewardedAds(AdsType::Mediation);
    Future<bool> third;
    first.onFailure(
        [&](const std::exception_ptr&) { third = TavikAds::showRewardedAds(AdsType::Mediation); });
    auto second = TavikAds::showRewardedAds(AdsType::Mediation);
    EXPECT_EQ(textOf(first), "Another advert was asked for.");
    EXPECT_EQ(textOf(second), "Another advert was asked for.");  // by who could not have the first one
    Runtime::steps(30, 0.1);
    EXPECT_EQ(textOf(third), "True");

    // A reward that nobody waits for, told by another thread.
    std::thread([] { AdvertSdk::instance().onNotice({AdvertNotice::REWARD_RECEIVED, "", ""}); }).join();
    auto next = TavikAds::showRewardedAds(AdsType::Mediation);
    EXPECT_EQ(textOf(next), "pending");
    Runtime::steps(30, 0.1);
    EXPECT_EQ(textOf(next), "True");
}

TEST_F(Adverts, FailedLoadsAreTriedAgainEverLater) {
    behaviour.failingLoads = 7;
    behaviour.loadSeconds = 0;
    TavikAds::initialize();
    std::vector<int> waits;
    double last = runtime::Time::unscaledTime(), end = last + 300;
    for (int loads = 0; last < end && waits.size() < 7; Runtime::step(0.1)) {
        if (ServiceLog::count("adverts: load") == loads) continue;
        double now = runtime::Time::unscaledTime();
        if (loads++ > 0) waits.push_back(static_cast<int>(now - last));
        last = now;
    }
    EXPECT_EQ(waits, (std::vector{2, 4, 8, 16, 32, 64, 64}));
    EXPECT_EQ(log.count("RewardedAdLoadFailed, retry Attempt"), 7);
    EXPECT_EQ(show(), "True");

    // A good load has ended the row of failures; a service that throws is not asked again.
    behaviour.failingLoads = 1;
    show();
    int loads = ServiceLog::count("adverts: load");
    Runtime::steps(25, 0.1);
    EXPECT_EQ(ServiceLog::count("adverts: load"), loads + 1);
    behaviour.throwsOnLoad = true;
    EXPECT_EQ(show(), "True");
    EXPECT_TRUE(log.has("The advert service is broken."));
    EXPECT_EQ(show(), "The advert could not be shown.");
}

TEST_F(Adverts, ShowsThatFailStartNoFurtherRowsOfLoads) {
    behaviour.failingLoads = 1000;
    begin();
    for (int i = 0; i < 6; ++i) EXPECT_EQ(show(), "The advert could not be shown.");
    int loads = ServiceLog::count("adverts: load");
    Runtime::steps(640, 1);
    EXPECT_NEAR(ServiceLog::count("adverts: load") - loads, 10, 1);
}

TEST_F(Adverts, AServiceThatCannotStartShowsNothing) {
    behaviour.initializes = false;
    begin();
    EXPECT_TRUE(log.has("Adverts: initialized False"));
    EXPECT_EQ(show(), "The advert could not be shown.");
}

TEST_F(Services, AllWhoWaitForTheGamingServicesLearnHowTheyStarted) {
    std::vector<bool> early, late;
    Callback<bool> listener = [&](bool succeeded) { early.push_back(succeeded); };
    for (int i = 0; i < 2; ++i) TavikService::addServicesInitCallback_MainThread(listener);
    TavikService::addServicesInitCallback_MainThread(nullptr);
    for (auto start : {GamingServicesSdk::Start::FAILS, GamingServicesSdk::Start::IS_CANCELLED,
                       GamingServicesSdk::Start::SUCCEEDS}) {
        GamingServicesSdk::start = start;
        auto result = TavikService::initServices();
        EXPECT_FALSE(result.isCompleted());
        Runtime::steps(10, 0.1);
        EXPECT_EQ(result.value(), start == GamingServicesSdk::Start::SUCCEEDS);
        TavikService::addServicesInitCallback_MainThread([&](bool succeeded) { late.push_back(succeeded); });
    }
    EXPECT_EQ(early, (std::vector{false, false, true}));
    EXPECT_EQ(late, early);
    EXPECT_EQ(log.count("The gaming services have not started"), 2);
    VoGamingServicesBridge::callbacks().clear();
}

TEST_F(Services, AnalyticsGetsTheEventsOfTheGame) {
    TestFolder folder;
    ServiceLog::copyTo(folder.path / "log");
    Device::facts().version = "1.2";
    EXPECT_FALSE(TavikAnalytics::clear().value());
    TavikAnalytics::initialize({"game.gloamrun", true, "secret"});
    TavikAnalytics::start({});
    TavikService::initServices();
    Runtime::steps(10, 0.1);
    TavikAnalytics::sendMainTutorialEvent({"FirstBattle", 4});
    TavikAnalytics::sendPlayerLevelUpEvent({7, 2});
    TavikAnalytics::sendStageEnterEvent({2, 7, 3, "3-1"});
    TavikAnalytics::sendStageClearEvent({2, 7, 3, "3-1"});
    TavikAnalytics::sendStageFailEvent({2, 7, 3, "3-1"});
    TavikAnalytics::sendCharacterObtainEvent({5, 7, 2});
    TavikAnalytics::sendIapEvent({});
    EXPECT_TRUE(TavikAnalytics::clear().value());
    const std::string stage = R"( appVersion="1.2" chapterId=3 stageId="3-1" userLevel=7 daysOfPlay=2)";
    Lines expected{
        "attribution: initialize game.gloamrun",
        "attribution: start",
        "gaming services: initialize",
        "analytics: start",
        R"(analytics: tutorialMain appVersion="1.2" tutorialStepName="FirstBattle" tutorialStepNumber=4)",
        R"(analytics: playerLevelUp appVersion="1.2" userLevel=7 daysOfPlay=2)",
        "analytics: mainStageEnter" + stage,
        "analytics: mainStageClear" + stage,
        "analytics: mainStageFail" + stage,
        R"(analytics: totalCharacterObtain appVersion="1.2" totalCharacterObtainCount=5 userLevel=7 daysOfPlay=2)",
        "attribution: stop"};
    EXPECT_EQ(ServiceLog::lines(), expected);

    ServiceLog::copyTo({});
    std::ifstream copy(folder.path / "log");
    Lines copied;
    for (std::string line; std::getline(copy, line);) copied.push_back(line);
    EXPECT_EQ(copied, expected);
}

TEST_F(Services, AnalyticsCollectsNothingWithoutTheGamingServices) {
    GamingServicesSdk::start = GamingServicesSdk::Start::FAILS;
    TavikAnalytics::initialize({});
    TavikService::initServices();
    Runtime::steps(10, 0.1);
    EXPECT_TRUE(log.has("Analytics has not started"));
    EXPECT_EQ(ServiceLog::count("analytics: start"), 0);
}

TEST_F(Services, TheStoreWritesPricesAsTheLanguageDoes) {
    StoreProduct::Metadata gems;
    gems.localizedPrice = Decimal(499, 2);
    EXPECT_EQ(gems.localizedPriceString(), "$4.99");
    numberMarks() = GERMAN_NUMBERS;
    EXPECT_EQ(gems.localizedPriceString(), "4,99\u00a0$");
}

TEST_F(Services, TheirLogKeepsOnlyItsNewestLines) {
    for (int line = 1; line <= 1000; ++line) ServiceLog::add(toText(line));
    EXPECT_LT(ServiceLog::lines().size(), 1000u);
    EXPECT_EQ(ServiceLog::lines().back(), "1000");
}

TEST_F(Services, TheSocialNetworkHearsOfTheStart) {
    SocialSdk::answers = false;
    TavikPlatform::initialize({});
    Runtime::steps(10, 0.1);
    EXPECT_EQ(ServiceLog::lines(), Lines{"social network: initialize"});
    SocialSdk::answers = true;
    VoSocialBridge::createInstance()->initialize({});
    Runtime::steps(10, 0.1);
    EXPECT_EQ(ServiceLog::lines().back(), "social network: activation");
}
