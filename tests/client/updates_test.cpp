/*
 * Runs the client's start and restart against a local server whose answers each test sets, then
 * looks at the visited states, the dialogs, the requests, the log and what was asked of the
 * device. UpdatedGame holds the helpers that drive the state machine and the bundle loader. The
 * tests on Updates run in one process on a game that SetUp has started. The two tests at the end
 * need two starts of the program on one folder, so the first start runs in a child process and
 * leaves nothing but files behind.
 */
#include <gmock/gmock.h>

#include "client/server.h"
#include "client/updates/downloadcheck.h"
#include "client/updates/versions.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "players/riches.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "support/testfolder.h"

namespace Tavik {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::Not;

// These are pointers and not strings, so a loop over them can tell by a plain comparison which
// path it holds.
constexpr auto STATUS = "/systemService/checkGameStatus", LOGIN = "/authenticationService/devAuth";

constexpr auto DIALOG = "ErrorConfirmationUI";

namespace {

// The references are bound to the state machine of the process and to its shared data, so what one
// helper sets there is what the states find later.
struct UpdatedGame : ServedGame {
    GameStateMachine& machine = GameStateMachine::instance();
    SharedData& params = machine.sharedData("Bootstrapping");

    // Gives the states on the way.
    std::vector<std::string> restart() {
        // The result is dropped on purpose: taking the states empties the list, and what is
        // returned below then begins with the restart itself.
        game.takeVisitedStates();
        machine.restartGame();
        waitInRealTime([&] { return game.isIn(GameStateID::MainMenu); });
        return game.takeVisitedStates();
    }
    void checkVersion() {
        // The same line may be in the log from an earlier check. Counting before the jump makes
        // the wait below end with this check and not with an old one.
        int before = game.log.count("State Not Found: ExternalLogin");
        game.log.expect("State Not Found: ExternalLogin");  // what would follow at a start with a login
        machine.goToState(GameStateID::VersionCheck);
        waitInRealTime([&] { return game.log.count("State Not Found: ExternalLogin") > before; });
    }

    // Counts the bundle together with what it depends on. With nothing in the cache that is 4
    // bytes for "hero" and 6 for "fx", so 10.
    std::int64_t missingBytes() { return ended(AllowDownloadCheckState::getDownloadSize({"hero"})).value(); }
    // The bytes of a bundle, through the cache; none where that fails.
    std::optional<std::string> download(const std::string& name, const std::string& version) {
        auto& index = AssetBundleLoader::instance();
        auto got = index.serverBundleStorage->getFile(index.getFullServerBundlePath(name, 1), version, false);
        // There are two waits in one here: the outer future gives the cache's result, and that
        // result holds a second future for the bytes. A failure of either one ends up in file.
        auto file = ended(got.flatmap([](const CacheFileGetResult& result) { return result.file; }));
        if (!file.isSuccess()) return std::nullopt;
        Bytes bytes = file.value();
        return std::string(bytes.begin(), bytes.end());
    }
};

struct Updates : testing::Test, UpdatedGame {
    void SetUp() override { start(); }
};

}

// Follows the user's id through two logins. The first goes out as "guest", the server answers with
// "u7", and the second must send the stored "u7".
TEST_F(Updates, ARestartLogsInAndComesBackToTheMainMenu) {
    EXPECT_THAT(restart(), ElementsAre("RestartGame", "RestartVersionCheck", "RestartExternalLogin",
                                       "RestartBackEndLogin", "RestartInitialization", "UIInitialization",
                                       "Landing", "MainMenu"));
    EXPECT_THAT(lastRequest(), HasSubstr(R"("userId":"guest")"));
    EXPECT_EQ(runtime::Preferences::get().text("gloamrun_live_localUserId"), "u7");
    EXPECT_TRUE(SynchronizedTime::isSync());

    restart();
    EXPECT_THAT(lastRequest(), HasSubstr(R"("userId":"u7")"));
    // This request is sent after the login, so its header shows that both the id and the session
    // token were taken over, joined by "&".
    ended(SystemService::checkConnectivity());
    EXPECT_THAT(lastRequest(), HasSubstr("Authorization: u7&s3cret&"));
    EXPECT_FALSE(game.log.has("s3cret") || game.log.has("lanternsAreLitNow"));
}

// The first answer has a token but no profile, the second a profile but no token. The profile
// decides: the first leads to the dialog, the second to the main menu.
TEST_F(Updates, ALoginWithoutAProfileIsTriedAgainAndItsTokenIsNotLogged) {
    game.log.expect("Error occurred after login success");
    game.log.allow("no profile");
    answer(LOGIN, R"({"sessionToken": "s3cret"})");
    machine.restartGame();
    waitInRealTime([&] { return game.isShown(DIALOG, "retryButton"); });
    answer(LOGIN, R"({"profile": {"userId": "u7"}})");
    game.tap(DIALOG, "retryButton");
    waitInRealTime([&] { return game.isIn(GameStateID::MainMenu); });
    EXPECT_FALSE(game.log.has("s3cret"));
}

TEST_F(Updates, AUserThatNoRequestCouldNameIsNeverStored) {
    game.log.expect("Error occurred after login success");
    game.log.allow("line break");
    // In the raw string the backslashes reach the JSON as escapes, and the parser turns them into
    // a real line break. The id is written into the Authorization header, where a line break would
    // end the header early.
    answer(LOGIN, R"({"profile": {"userId": "u7\r\nHost: elsewhere"}, "sessionToken": "s3cret"})");
    machine.restartGame();
    waitInRealTime([&] { return game.isShown(DIALOG, "retryButton"); });
    // The id has to be refused before it is stored. Otherwise the next start would read it back
    // and send it again.
    EXPECT_EQ(runtime::Preferences::get().text("gloamrun_live_localUserId"), "");
    answer(LOGIN, R"({"profile": {"userId": "u7"}, "sessionToken": "s3cret"})");
    game.tap(DIALOG, "retryButton");
    waitInRealTime([&] { return game.isIn(GameStateID::MainMenu); });
    // A request that carries the id in its header now goes through, so the second login has
    // replaced the refused one completely.
    EXPECT_TRUE(ended(SystemService::checkConnectivity()).isSuccess());
}

TEST_F(Updates, ARestartOutlastsAServerThatIsAwayForAWhile) {
    game.log.expect("responseCode");
    // Two kinds of trouble: respond sends its text as it is, here none at all for the status,
    // while the login gets a well-formed answer with the status 500.
    respond(STATUS, "");
    respond(LOGIN, LocalServer::answer("{}", "500 Oops"));
    machine.restartGame();
    for (auto* path : {STATUS, LOGIN}) {
        // The count must still be 1 when the button can be tapped, so the game asks the player and
        // does not repeat the request by itself. In the second round it also keeps the wait from
        // ending before the login was asked for.
        waitInRealTime([&] { return countRequests(path) == 1 && game.canTap(DIALOG, "retryButton"); });
        EXPECT_FALSE(game.isShown(DIALOG, "ignoreButton"));
        // One body serves both paths, because the status check gets along without any of its own
        // fields.
        answer(path, R"({"profile": {"userId": "u7"}})");
        game.tap(DIALOG, "retryButton");
    }
    waitInRealTime([&] { return game.isIn(GameStateID::UI_Main_Home); });
    // Two paths with two tries each, one failed and one answered.
    EXPECT_EQ(requests().size(), 4u);
}

TEST_F(Updates, BrokenJsonEndsARestartWithItsCauseAndWithoutTheToken) {
    game.log.expect("not valid JSON");
    for (auto* path : {LOGIN, STATUS}) {
        // The text ends inside the token, with neither the closing quote nor the brace. The parser
        // fails right at the secret, which is where an error message would be tempted to quote its
        // input.
        answer(path, R"({"sessionToken": "s3cret)");
        machine.restartGame();
        waitInRealTime([&] { return game.isShown(DIALOG, "hardRestartButton"); });
        // The dialog names the cause in general words, without a piece of the answer.
        EXPECT_EQ(game.text(DIALOG, "text"),
                  "The game cannot go on.\n\nThe server's answer is not valid JSON.");
        game.tap(DIALOG, path == LOGIN ? "=Start anew" : "=Leave");
        game.waitUntilGone(DIALOG);
    }
    EXPECT_THAT(game.deviceRequests, Contains("relaunch"));
    EXPECT_TRUE(runtime::Runtime::isQuitting());
    EXPECT_FALSE(game.log.has("s3cret"));
}

TEST_F(Updates, TheCallForAnUpdateOpensOnlyWebAddresses) {
    game.log.expect("Client Update Available");
    auto announce = [&](const std::string& address) {
        // The test announces twice, so the wait compares with the count from before, as a plain
        // search would find the first line again.
        int before = game.log.count("Client Update Available");
        answer(STATUS, R"({"minHotPatchBuildNo": 2, "clientUpdateUrl": ")" + address + "\"}");
        machine.restartGame();
        waitInRealTime([&] { return game.log.count("Client Update Available") > before; });
        game.step(2);
    };
    // The message is shown all the same, but without a button there is no way to hand the address
    // to the device.
    announce("file:///etc/passwd");
    EXPECT_TRUE(game.isShown("AppUpdateConfirmationUI", "message"));
    EXPECT_FALSE(game.isShown("AppUpdateConfirmationUI", "okButton"));
    announce("https://example.org/new");
    game.tap("AppUpdateConfirmationUI", "okButton");
    EXPECT_EQ(game.deviceRequests.back(), "open https://example.org/new");
    EXPECT_FALSE(game.isShown(DIALOG));
}

TEST_F(Updates, NewerFilesStartTheProgramAnew) {
    // The first restart takes over build 2, the second finds the same number and changes nothing.
    // The 3 below is then the first number that differs from a known one, and it leads to the
    // relaunch.
    answer(STATUS, R"({"assetBundleBuildNo": 2})");
    restart();  // now the game knows what it is
    restart();
    EXPECT_THAT(game.deviceRequests, Not(Contains("relaunch")));

    game.log.expect("Asset Update Available");
    answer(STATUS, R"({"assetBundleBuildNo": 3})");
    // Here the wait is for the log line and not for the main menu as in restart(), since the
    // relaunch is asked for on the way.
    machine.restartGame();
    waitInRealTime([&] { return game.log.has("Asset Update Available"); });
    EXPECT_THAT(game.deviceRequests, Contains("relaunch"));
}

TEST_F(Updates, AForcedPatchLeavesOnlyANewStart) {
    game.log.allow("");
    // The number decides the dialog: 1 brings up the error dialog with its hard restart, while 2
    // in the test of the web addresses brought up the call for an update.
    answer(STATUS, R"({"minHotPatchBuildNo": 1})");
    machine.restartGame();
    waitInRealTime([&] { return game.isShown(DIALOG, "hardRestartButton"); });
    EXPECT_FALSE(game.isShown(DIALOG, "ignoreButton"));
}

// ---- Two starts of the program on one folder

namespace {

// Ends as the player chooses, after a restart that a broken answer has stopped. Gives his save as it was
// before.
void leaveABrokenRestart(const TestFolder& folder, const char* button) {
    UpdatedGame run;
    run.game.log.expect("not valid JSON");
    auto& store = runtime::Preferences::get();
    // The store is opened before the start, so that the game loads its save from the folder and
    // writes it back there.
    store.open(folder.path / "preferences");
    run.start();
    Riches::everything();
    savePlayerData();
    // The copy is taken after the save and before the restart. The caller compares it with what
    // the store holds once the button was pressed.
    folder.write("before", store.text(LocalPlayerDataGateway::PLAYER_KEY));
    run.answer(LOGIN, "<html>");
    run.machine.restartGame();
    run.waitInRealTime([&] { return run.game.isShown(DIALOG, "hardRestartButton"); });
    run.game.tap(DIALOG, button);
    // The caller ends the process with _Exit, which runs no destructors of static objects, so
    // whatever the store still holds back must be written now.
    store.flush();
}

// The two hashes differ in the first character alone and have the same length.
const std::string HASH = "0123456789abcdef0123456789abcdef", OTHER_HASH = "f" + HASH.substr(1);
const std::string HERO = HASH + ".4.1", FX = OTHER_HASH + ".6.1";  // hash, size and version

std::string fileOf(const std::string& name, const std::string& version) {
    return "/storage/assetbundles/Linux/" + name + "." + version + ".bundle";
}

// Learns of a second web storage, which is tried first, and builds the index of the bundles.
void indexBundles(UpdatedGame& run) {
    run.answer(STATUS, R"({"assetBundleBuildNo": 12, "cdnUrl": ")" + run.server.address("/near") + "\"}");
    // The order matters: the version check needs the status answer set above, and the loader needs
    // the build number and the storage address that the check takes from it.
    run.params.set("LoadBundle", true);
    run.checkVersion();
    AllowDownloadCheckState::instance().initAssetBundleLoader(AssetBundleLocation::ServerOnly, "Linux");
}

// Fills the cache for the second start, after it has met a broken manifest, a download that was
// cut off and a bundle under a foreign hash. It runs in a child process, so its server and its
// loader are gone when the second start begins.
void firstStart() {
    UpdatedGame run;
    run.start();
    run.game.log.allow("");
    const std::string manifest =
        R"([{"assetBundle": "hero.)" + HERO + R"(.bundle", "assetPaths": ["hero.png"],)" +
        R"( "dependencies": ["fx"], "crc": 7}, {"assetBundle": "fx.)" + FX + R"(.bundle"}])";
    // The first 30 characters are no complete JSON. The near storage is asked four times before
    // the manifest is taken from the other one.
    run.answer("/near/assetManifest/Linux/12.json", manifest.substr(0, 30));
    run.answer("/storage/assetManifest/Linux/12.json", manifest);
    indexBundles(run);
    EXPECT_EQ(run.countRequests("/near/assetManifest"), 4);
    EXPECT_EQ(ClientVersionController::assetBundleBuildNo, 12);
    EXPECT_EQ(run.missingBytes(), 10);
    // With 10 bytes missing this fails. In the second start, with nothing missing, the same call
    // answers true.
    EXPECT_TRUE(run.ended(AllowDownloadCheckState::askForDownloadPermission(true, {"hero"})).isFailure());

    // One is cut off. The other gets into the cache with a hash that the manifest does not name.
    run.respond(fileOf("hero", HERO), "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhe");
    run.answer(fileOf("fx", HASH + ".6.1"), "sparks");
    EXPECT_FALSE(run.download("hero", HERO));
    EXPECT_EQ(run.download("fx", HASH + ".6.1"), "sparks");
    // Name, size and build fit the cached file, but the hash does not. The cache must find nothing
    // here, and the 10 missing bytes below show that the foreign file is not counted either.
    EXPECT_FALSE(run.download("fx", FX));
    EXPECT_EQ(run.missingBytes(), 10);

    run.answer(fileOf("hero", HERO), "hero");
    // The capitals tell this file from the one cached under the other hash, so the second start
    // can see which of them it gets.
    run.answer(fileOf("fx", FX), "SPARKS");
    EXPECT_TRUE(run.download("hero", HERO) && run.download("fx", FX));
}

}

TEST(BrokenAnswers, CostNothingOfTheSaveWhicheverButtonIsPressed) {
    TestFolder folder;
    for (auto* button : {"=Start anew", "=Leave"}) {
        // The child is a process of its own, so its failed expectations would not be noticed here.
        // It therefore exits with HasFailure(), and 0 means that none failed.
        ASSERT_EXIT((leaveABrokenRestart(folder, button), std::_Exit(testing::Test::HasFailure())),
                    testing::ExitedWithCode(0), "");
        // A separate object reads the file from the disk, so the comparison is with what was
        // really written.
        runtime::Preferences stored;
        stored.open(folder.path / "preferences");
        EXPECT_EQ(stored.text(LocalPlayerDataGateway::PLAYER_KEY), runtime::readFile(folder.path / "before"));
    }
    // The global store is opened once both children are done, and the game then has to start from
    // the save that they left.
    runtime::Preferences::get().open(folder.path / "preferences");
    Game next;
    next.start();
    EXPECT_GT(MainBaseServices::playerProgress().playerLevel(), 1);
}

TEST(Downloads, TheSecondStartFindsAllInTheCache) {
    TestFolder folder;
    // The folder is set before the child starts, so both starts use the same cache.
    runtime::setDataFolder(folder.path);
    ASSERT_EXIT((firstStart(), std::_Exit(testing::Test::HasFailure())), testing::ExitedWithCode(0), "");

    UpdatedGame run;
    run.start();
    indexBundles(run);
    EXPECT_EQ(run.missingBytes(), 0);
    EXPECT_TRUE(run.ended(AllowDownloadCheckState::askForDownloadPermission(true, {"hero"})).value());
    EXPECT_EQ(run.download("hero", HERO), "hero");
    EXPECT_EQ(run.download("fx", FX), "SPARKS");
    // One request in all: the manifest and both bundles came from the cache, for this server was
    // never given them.
    EXPECT_THAT(run.requests(), ElementsAre(HasSubstr(STATUS)));
}

}
