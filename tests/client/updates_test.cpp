#include <gmock/gmock.h>

#include "client/server.h"
#include "client/updates/downloadcheck.h"
#include "client/updates/versions.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "support/testfolder.h"

namespace Tavik {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::Not;

constexpr auto STATUS = "/systemService/checkGameStatus", LOGIN = "/authenticationService/devAuth";

namespace {

struct Updates : OnlineGame {
    TestFolder cache;
    GameStateMachine& machine = GameStateMachine::instance();
    SharedData& params = machine.sharedData("Bootstrapping");
    Updates() { runtime::setDataFolder(cache.path); }

    // Gives the states on the way.
    std::vector<std::string> restart() {
        game.takeVisitedStates();
        machine.restartGame();
        waitInRealTime([&] { return game.isIn(GameStateID::MainMenu); });
        return game.takeVisitedStates();
    }
    void checkVersion() {
        int before = game.log.count("State Not Found: ExternalLogin");
        game.log.expect("State Not Found: ExternalLogin");  // what would follow at a start with a login
        machine.goToState(GameStateID::VersionCheck);
        waitInRealTime([&] { return game.log.count("State Not Found: ExternalLogin") > before; });
    }
};

}

TEST_F(Updates, ARestartLogsInAndComesBackToTheMainMenu) {
    EXPECT_THAT(restart(), ElementsAre("RestartGame", "RestartVersionCheck", "RestartExternalLogin",
                                       "RestartBackEndLogin", "RestartInitialization", "UIInitialization",
                                       "Landing", "MainMenu"));
    EXPECT_THAT(lastRequest(), HasSubstr(R"("userId":"guest")"));
    EXPECT_EQ(runtime::Preferences::get().text("gloamrun_live_localUserId"), "u7");
    EXPECT_TRUE(SynchronizedTime::isSync());

    restart();
    EXPECT_THAT(lastRequest(), HasSubstr(R"("userId":"u7")"));
    ended(SystemService::checkConnectivity());
    EXPECT_THAT(lastRequest(), HasSubstr("Authorization: u7&s3cret&"));
    EXPECT_FALSE(game.log.has("s3cret") || game.log.has("lanternsAreLitNow"));
}

TEST_F(Updates, ALoginWithoutAProfileIsTriedAgainAndItsTokenIsNotLogged) {
    game.log.expect("Error occurred after login success");
    game.log.allow("no profile");
    answer(LOGIN, R"({"sessionToken": "s3cret"})");
    machine.restartGame();
    waitInRealTime([&] { return game.isShown("ErrorConfirmationUI", "retryButton"); });
    answer(LOGIN, R"({"profile": {"userId": "u7"}})");
    game.tap("ErrorConfirmationUI", "retryButton");
    waitInRealTime([&] { return game.isIn(GameStateID::MainMenu); });
    EXPECT_FALSE(game.log.has("s3cret"));
}

TEST_F(Updates, TheCallForAnUpdateOpensOnlyWebAddresses) {
    game.log.expect("Client Update Available");
    auto announce = [&](const std::string& address) {
        int before = game.log.count("Client Update Available");
        answer(STATUS, R"({"minHotPatchBuildNo": 2, "clientUpdateUrl": ")" + address + "\"}");
        machine.restartGame();
        waitInRealTime([&] { return game.log.count("Client Update Available") > before; });
        game.step(2);
    };
    announce("file:///etc/passwd");
    EXPECT_TRUE(game.isShown("AppUpdateConfirmationUI", "message"));
    EXPECT_FALSE(game.isShown("AppUpdateConfirmationUI", "okButton"));
    announce("https://example.org/new");
    game.tap("AppUpdateConfirmationUI", "okButton");
    EXPECT_EQ(game.deviceRequests.back(), "open https://example.org/new");
    EXPECT_FALSE(game.isShown("ErrorConfirmationUI"));
}

TEST_F(Updates, NewerFilesStartTheProgramAnew) {
    game.log.expect("Asset Update Available");
    answer(STATUS, R"({"assetBundleBuildNo": 3})");
    machine.restartGame();
    waitInRealTime([&] { return game.log.has("Asset Update Available"); });
    EXPECT_THAT(game.deviceRequests, Contains("relaunch"));
}

TEST_F(Updates, AForcedPatchLeavesOnlyANewStart) {
    game.log.allow("");
    answer(STATUS, R"({"minHotPatchBuildNo": 1})");
    machine.restartGame();
    waitInRealTime([&] { return game.isShown("ErrorConfirmationUI", "hardRestartButton"); });
    EXPECT_FALSE(game.isShown("ErrorConfirmationUI", "ignoreButton"));
}

TEST_F(Updates, ManifestAndBundlesAreDownloadedOnce) {
    game.log.allow("");
    const std::string hash = "0123456789abcdef0123456789abcdef", other = "f" + hash.substr(1);
    const std::string manifest = R"([{"assetBundle": "hero.)" + hash +
                                 R"(.4.1.bundle", "assetPaths": ["hero.png"],)"
                                 R"( "dependencies": ["fx"], "crc": 7}, {"assetBundle": "fx.)" +
                                 other + R"(.6.1.bundle"}])";
    answer(STATUS, R"({"assetBundleBuildNo": 12, "cdnUrl": ")" + server.address("/near") + "\"}");
    answer("/near/assetManifest/Linux/12.json", manifest.substr(0, 30));
    answer("/storage/assetManifest/Linux/12.json", manifest);
    params.set("LoadBundle", true);

    checkVersion();
    EXPECT_EQ(countRequests("/near/assetManifest"), 4);
    EXPECT_EQ(ClientVersionController::assetBundleBuildNo, 12);
    checkVersion();
    EXPECT_EQ(countRequests("/storage/assetManifest"), 1);

    AllowDownloadCheckState::instance().initAssetBundleLoader(AssetBundleLocation::ServerOnly, "Linux");
    auto& index = AssetBundleLoader::instance();
    auto missingBytes = [&] { return ended(AllowDownloadCheckState::getDownloadSize({"hero"})).value(); };
    auto download = [&](const std::string& name, const std::string& version) {
        auto result =
            index.serverBundleStorage->getFile(index.getFullServerBundlePath(name, 1), version, false);
        return ended(result.flatmap([](const CacheFileGetResult& got) { return got.file; })).isSuccess();
    };
    EXPECT_EQ(missingBytes(), 10);
    EXPECT_TRUE(ended(AllowDownloadCheckState::askForDownloadPermission(true, {"hero"})).isFailure());

    // One is cut off at first; the other lies there under a hash that the manifest does not name.
    const std::string heroFile = "/storage/assetbundles/Linux/hero." + hash + ".4.1.bundle";
    respond(heroFile, "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhe");
    answer("/storage/assetbundles/Linux/fx." + hash + ".6.1.bundle", "sparks");
    EXPECT_FALSE(download("hero", hash + ".4.1"));
    EXPECT_FALSE(download("fx", other + ".6.1"));
    EXPECT_TRUE(download("fx", hash + ".6.1"));
    EXPECT_EQ(missingBytes(), 10);

    answer(heroFile, "hero");
    answer("/storage/assetbundles/Linux/fx." + other + ".6.1.bundle", "SPARKS");
    EXPECT_TRUE(download("hero", hash + ".4.1") && download("fx", other + ".6.1"));
    auto sent = requests().size();
    AllowDownloadCheckState::instance().initAssetBundleLoader(AssetBundleLocation::ServerOnly, "Linux");
    EXPECT_EQ(missingBytes(), 0);
    EXPECT_TRUE(download("hero", hash + ".4.1"));
    EXPECT_TRUE(ended(AllowDownloadCheckState::askForDownloadPermission(true, {"hero"})).value());
    EXPECT_EQ(requests().size(), sent);
}

}
