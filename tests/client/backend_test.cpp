/*
 * Tests how the client talks to its back end: the JSON on the wire, the addresses, the headers and
 * bodies of requests, and what becomes of a request that fails. Most tests prepare the local
 * server's response first, then send a request and either wait for its future to end or look at
 * the error dialog. A dialog holds the request open until a button decides whether it ends with
 * its error, is sent again or gives way to a restart. A response meant for a retry therefore has
 * to be in place before the button is tapped.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "client/backend/requestclient.h"
#include "client/errors/errorconfirmationui.h"
#include "client/errors/errorhandler.h"
#include "client/server.h"
#include "data/worldtimefetcher.h"
#include "players/battle/runner.h"
#include "runtime/store/preferences.h"

namespace Tavik {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::StartsWith;
using enum ErrorResolution;

constexpr auto DIALOG = "ErrorConfirmationUI";

namespace {

// The gap in the values shows that the wire carries the number 7, not the name or the position.
NAMED_ENUM(Mood, int, Calm, Cross = 7);

struct Letter {
    Guid id;
    DateTimeOffset sent;
    LocalizationKey subject;
    Mood mood{};
    std::optional<std::string> postscript;
    List<DateTimeOffset> read;
    // The order here is the order in which the fields are written, and the test compares the
    // written text as a whole.
    void fields(FieldList& f) {
        f("id", id)("sent", sent)("subject", subject)("mood", mood)("postscript", postscript)("read", read);
    }
};

struct BackEnd : OnlineGame {
    Future<SystemService::GameStatusData> askStatus(ErrorResolution option) {
        return SystemService::checkGameStatus({"Linux", "1.0", {"x86_64"}, {}, "1.0"}, option);
    }
    std::vector<std::string> buttons() {
        // Waits for the dialog's text, so an empty result means a dialog without buttons, not a
        // missing one. The names come in the fixed order of the list below, which the callers
        // compare against.
        waitInRealTime([&] { return game.isShown(DIALOG, "text"); });
        std::vector<std::string> shown;
        for (auto* name : {"ignoreButton", "retryButton", "softRestartButton", "hardRestartButton"})
            if (game.isShown(DIALOG, name)) shown.push_back(name);
        return shown;
    }
};

}

TEST(Protocol, WritesAndReadsTheFormsOfTheWire) {
    const std::string wire = R"({"id":"0123abcd-0000-4000-8000-00000000beef","sent":1675851889144,)"
                             R"("subject":"hello","mood":7,"postscript":null,"read":[5]})";
    auto letter = Protocol::fromJson<Letter>(wire);
    EXPECT_EQ(letter.sent.utc, DateTime::fromUnixMilliseconds(1675851889144));
    EXPECT_EQ(Protocol::toJson(letter), wire);
    // The other serializer leaves out a field that is null; the default one writes it as null.
    EXPECT_THAT(Protocol::toJson(letter, Protocol::nullIgnoreSerializer), Not(HasSubstr("postscript")));

    // An empty text, a byte order mark, nulls, missing fields and unknown ones are all accepted,
    // and leave the fields at their defaults.
    for (auto* blank : {"", "{}", "\xEF\xBB\xBF{}", R"({"id":null,"sent":null,"stamp":3})", R"({"id":""})"}) {
        EXPECT_EQ(Protocol::fromJson<Letter>(blank).id, Guid()) << blank;
        EXPECT_EQ(Protocol::fromJson<Letter>(blank).sent.utc, DateTime()) << blank;
    }
    // Text after the object, an array in its place, an id that is too short and a time that is no
    // number are refused.
    for (auto* broken : {"{} x", "[1]", R"({"id":"12"})", R"({"sent":true})"})
        EXPECT_THROW(Protocol::fromJson<Letter>(broken), FormatException) << broken;
}

TEST(Endpoints, KeepTheStorageOfTheSettingsLast) {
    runtime::LogCapture log;
    GameSettings::current().serviceStages.set("live", {"", "https://a"});
    for (auto* told : {"https://b", "https://c", "https://b", "/etc", "file:///etc"})
        APIEndpoint::setCurrentStageCdnUrl(told);
    EXPECT_THAT(StorageService::getAssetManifestUrls("Linux", 12),
                ElementsAre("https://b/assetManifest/Linux/12.json", "https://c/assetManifest/Linux/12.json",
                            "https://a/assetManifest/Linux/12.json"));
    GameSettings::current().serviceStage = "";
    EXPECT_THROW(APIEndpoint::serviceURL(), ArgumentException);
}

TEST_F(BackEnd, SendsItsThreeRequestsAsAgreed) {
    answer("/systemService/checkGameStatus", R"({"cdnUrl": null, "assetBundleBuildNo": 4, "news": []})");
    EXPECT_EQ(ended(askStatus(NoHandle)).value().assetBundleBuildNo, 4);
    EXPECT_THAT(lastRequest(), StartsWith("POST /systemService/checkGameStatus "));
    EXPECT_THAT(lastRequest(), HasSubstr("Content-Type: application/json; charset=UTF-8\r\n"));
    EXPECT_THAT(lastRequest(), HasSubstr("Authorization: lanternsAreLitNow\r\n"));
    EXPECT_THAT(lastRequest(),
                HasSubstr(R"({"platform":"Linux","version":"1.0","architectures":["x86_64"],)"
                          R"("executableHash":null,"executableVersion":"1.0","executableType":"Client"})"));

    auto plain = PublicServerRequestClient::instance().makeRequest(
        HTTPRequest::PUT, SystemService::Endpoints::checkConnectivity(), UserProfileData{"wren"}, NoHandle);
    EXPECT_EQ(ended(plain).value(), "here");
    EXPECT_THAT(lastRequest(), AllOf(StartsWith("PUT "), HasSubstr(R"({"userId":"wren"})")));
    // An empty optional sends no body: the request ends with the blank line after its headers,
    // although Content-Type is still among them.
    ended(PublicServerRequestClient::instance().makeRequest(HTTPRequest::POST,
                                                            SystemService::Endpoints::checkConnectivity(),
                                                            std::optional<UserProfileData>(), NoHandle));
    EXPECT_THAT(lastRequest(), AllOf(HasSubstr("Content-Type: "), testing::EndsWith("\r\n\r\n")));

    auto login = ended(AuthenticationService::devAuth("wren", {})).value();
    EXPECT_THAT(lastRequest(), HasSubstr(R"({"userId":"wren","experimentId":null})"));
    EXPECT_EQ(login.profile->userId + " " + login.sessionToken, "u7 s3cret");
    // The text form of a login must not carry the session token, or it would end up wherever that
    // text is written.
    EXPECT_THAT(login.toText(), Not(HasSubstr("s3cret")));

    // A missing token throws from the call itself; there is no future that could fail.
    EXPECT_THROW(SystemService::checkConnectivity(), Exception);  // nobody has logged in
    // The line break would let the token add a header of its own. It is refused, and the message
    // must not quote the token.
    UserServerRequestClient::instance().setAuthorizationToken("u7&s3cret\r\nHost: elsewhere");
    EXPECT_THAT(SystemService::checkConnectivity,
                testing::ThrowsMessage<ArgumentException>(Not(HasSubstr("s3cret"))));
    UserServerRequestClient::instance().setAuthorizationToken("u7&s3cret");
    game.settings.userAuthorizationMask = 0xff;
    // The last part of the header is the time in milliseconds, XORed with the mask: 1000 would
    // become 791. The clock must show the same millisecond here and when the request is built.
    auto masked = SynchronizedTime::now().unixMilliseconds() ^ 0xff;
    EXPECT_TRUE(ended(NetworkConnectionChecker::checkConnectivity(true, Retry)).value());
    EXPECT_THAT(lastRequest(), StartsWith("POST /systemService/checkConnectivity "));
    EXPECT_THAT(lastRequest(), HasSubstr(formatText("Authorization: u7&s3cret&{0}\r\n", masked)));
}

TEST_F(BackEnd, OddAnswersFailTheCallerOrGiveNothing) {
    game.log.allow("");
    // Short, so that the response that never comes fails soon. The limit is raised again below,
    // before the large answer.
    game.settings.requestSeconds = 0.3f;
    // Nested so deeply that a parser recursing without a limit would exhaust the stack; it has to
    // end in a FormatException.
    const std::string deep = std::string(100'000, '[') + std::string(100'000, ']');
    const std::pair<std::string, const char*> cases[] = {
        {LocalServer::answer(R"({"cdnUrl": )"), "FormatException"},
        {LocalServer::answer(deep), "FormatException"},
        {LocalServer::answer(R"({"minHotPatchBuildNo": 1e99})"), "FormatException"},
        {LocalServer::answer("", "500 Oops"), "ZephServerException"},
        {"", "WebRequestException"},
        {NEVER, "WebRequestException"},
    };
    for (auto& [response, failure] : cases) {
        respond("/systemService/checkGameStatus", response);
        auto* kind = runtime::typeOfError(ended(askStatus(NoHandle)).exception());
        EXPECT_EQ(kind ? typeName(*kind) : "none", failure) << response.substr(0, 80);
    }
    game.settings.requestSeconds = 30;
    // An empty body, or a field of four million characters, still gives a status, with the build
    // number at 0.
    for (const std::string& harmless :
         {std::string(), R"({"news": ")" + std::string(4'000'000, 'x') + "\"}"}) {
        answer("/systemService/checkGameStatus", harmless);
        EXPECT_EQ(ended(askStatus(NoHandle)).value().assetBundleBuildNo, 0);
    }
    // With NoHandle the failures went to the caller alone.
    EXPECT_FALSE(game.isShown(DIALOG));
}

TEST_F(BackEnd, ARefusalDecidesWhatTheDialogOffers) {
    game.log.allow("");
    ErrorConfirmationUI::instance().setUserId("u7");
    // The caller asks for Retry and Ignore, and gets them for the plain 500. The refusals override
    // that: some offer a soft restart the caller never asked for, and a ban or maintenance offers
    // no button.
    const struct {
        const char *status, *body, *told;
        std::vector<std::string> buttons;
    } cases[] = {
        {"500 Oops", "<html>", "", {"ignoreButton", "retryButton"}},
        {"403 No", R"({"message": "Unauthorized"})", "", {"softRestartButton"}},
        {"403 No", R"({"message": "BANNED"})", "u7", {}},
        {"403 No", R"({"message": "MAINTENANCE"})", "come back later", {}},
        {"400 No",
         R"({"message": "User is not authorized to access this resource with an explicit deny"})",
         "(99002) ",
         {"softRestartButton"}},
    };
    for (auto& refusal : cases) {
        respond("/systemService/checkGameStatus", LocalServer::answer(refusal.body, refusal.status));
        auto status = askStatus(Retry | Ignore);
        EXPECT_EQ(buttons(), refusal.buttons) << refusal.body;
        EXPECT_THAT(game.text(DIALOG, "text"), AllOf(HasSubstr(refusal.told), Not(HasSubstr("ERR"))));
        // Some of these dialogs have no button to tap, so the panel is hidden directly; the next
        // case must not find it still open.
        ErrorConfirmationUI::instance().hidePanel();
        game.waitUntilGone(DIALOG);
    }
}

TEST_F(BackEnd, AnAnswerThatNeverArrivesWholeCanBeIgnoredOrAskedForAgain) {
    game.log.expect("responseCode");
    // In the third case 9 bytes are promised and 2 arrive, so 7 are missing. In the last, the
    // spaces before the braces are valid JSON, so the size of over 9 MiB is what makes it fail.
    const struct {
        std::string response;
        const char* error;
        float seconds = 30;
    } cases[] = {
        {NEVER, "timed out", 0.3f},
        {"", "Empty reply"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{}", "7 bytes"},
        {LocalServer::answer(std::string(9 << 20, ' ') + "{}"), "more than"},
    };
    for (auto& mishap : cases) {
        SCOPED_TRACE(mishap.error);
        auto failAndPress = [&](const char* button) {
            game.settings.requestSeconds = mishap.seconds;
            respond("/systemService/checkGameStatus", mishap.response);
            auto status = askStatus(Retry | Ignore);
            EXPECT_THAT(buttons(), ElementsAre("ignoreButton", "retryButton"));
            EXPECT_EQ(game.text(DIALOG, "text"), "The server cannot be reached.");

            // The generous limit and the good answer must be there before the tap, since a retry
            // sends its request at once.
            game.settings.requestSeconds = 30;
            answer("/systemService/checkGameStatus", R"({"assetBundleBuildNo": 4})");
            game.tap(DIALOG, button);
            game.waitUntilGone(DIALOG);
            // The same future as before the tap: Retry gives it the new answer, Ignore the error
            // that opened the dialog.
            return ended(status);
        };
        EXPECT_THAT(messageOf(failAndPress("ignoreButton").exception()), HasSubstr(mishap.error));
        EXPECT_EQ(failAndPress("retryButton").value().assetBundleBuildNo, 4);
    }
}

TEST_F(BackEnd, EachButtonDoesWhatItSays) {
    game.log.allow("");
    auto failOnceAndPress = [&](const char* button) {
        respond("/systemService/checkGameStatus", LocalServer::answer("{}", "500 Oops"));
        auto status = askStatus(Ignore | Retry | SoftRestart | HardRestart);
        EXPECT_EQ(buttons().size(), 4u);
        // For the retry; the other three buttons end the request without needing this answer.
        answer("/systemService/checkGameStatus", "{}");
        game.tap(DIALOG, button);
        game.waitUntilGone(DIALOG);
        return ended(status).exception();
    };
    EXPECT_FALSE(failOnceAndPress("retryButton"));
    // The body "{}" names no message, so the exception carries this general one.
    EXPECT_EQ(errorAs<ZephServerException>(failOnceAndPress("ignoreButton"))->serverMessage,
              "SERVER_UNKNOWN_ERROR");
    // A restart ends the request with an exception too, so the caller does not go on as if it had
    // been answered.
    EXPECT_EQ(messageOf(failOnceAndPress("hardRestartButton")), "Restart game: HardRestart");
    EXPECT_EQ(game.deviceRequests.back(), "relaunch");

    // Discards the states visited so far, so that the first one read below is where the soft
    // restart led.
    game.takeVisitedStates();
    EXPECT_EQ(messageOf(failOnceAndPress("softRestartButton")), "Restart game: SoftRestart");
    EXPECT_EQ(game.takeVisitedStates().at(0), "RestartGame");
}

TEST_F(BackEnd, WithoutAConnectionNothingIsSentUntilThereIsOne) {
    game.log.expect("NO_NETWORK_CONNECTION");
    Device::facts().reachability = runtime::Reachability::None;
    auto status = askStatus(SoftRestart);
    // The caller allowed a soft restart, but without a connection a retry is what the dialog
    // offers.
    EXPECT_THAT(buttons(), ElementsAre("retryButton"));
    // Still offline: this tap sends nothing, and the dialog stays for the second one.
    game.tap(DIALOG, "retryButton");
    EXPECT_THAT(requests(), IsEmpty());

    Device::facts().reachability = runtime::Reachability::Carrier;
    game.tap(DIALOG, "retryButton");
    EXPECT_TRUE(ended(status).isSuccess());
}

TEST_F(BackEnd, ARequestThatCannotBeBuiltAgainFails) {
    game.log.allow("");
    auto& client = UserServerRequestClient::instance();
    // A retry builds its request anew and reads the token again. As that is gone by then, the
    // request ends with the token's error instead of opening another dialog.
    auto expectFailure = [&](const std::function<void()>& mishap) {
        client.setAuthorizationToken("u7&s3cret");
        mishap();
        auto request = SystemService::checkConnectivity();
        // Called for its waiting: the token may not be taken away before the first attempt has
        // failed.
        buttons();
        client.setAuthorizationToken("");
        // Brings the connection back for the first mishap; otherwise the retry would stop at the
        // network before it came to the token.
        Device::facts().reachability = runtime::Reachability::Local;
        game.tap(DIALOG, "retryButton");
        EXPECT_EQ(messageOf(ended(request).exception()), "NO_AUTHORIZATION_TOKEN");
        game.waitUntilGone(DIALOG);
    };
    // Once the request fails before it is sent, and once after the server has closed on it.
    expectFailure([] { Device::facts().reachability = runtime::Reachability::None; });
    expectFailure([&] { respond("/systemService/checkConnectivity", ""); });
}

TEST_F(BackEnd, SomeFailuresNeedNoDialog) {
    // An aborted future needs no handling, an aborted web request counts as ignored, and a restart
    // under way stays a failure, although Retry was on offer each time.
    EXPECT_EQ(ErrorHandler::handleError(FutureAbortedException::Shared(), Retry).value(), NoHandle);
    EXPECT_EQ(ErrorHandler::handleError(makeError(WebRequestAbortedException()), Retry).value(), Ignore);
    EXPECT_TRUE(ErrorHandler::handleError(makeError(RestartGameException(SoftRestart)), Retry).isFailure());
    EXPECT_THROW(ErrorHandler::addHandler<FutureAbortedException>({}), ArgumentException);
}

TEST_F(BackEnd, WithoutTheWorldsClockThePlayerGoesOn) {
    game.log.allow("responseCode");
    constexpr auto CLOCK = "/api/timezone/Etc/UTC";
    // The clock's server closes without a reply, which makes the fetch fail during the restart.
    respond(CLOCK, "");
    WorldTimeFetcher::host = server.address("");
    game.passDays(1);  // whose first login asks for the privilege as well
    ErrorHandler::softRestart();
    EXPECT_THAT(buttons(), ElementsAre("ignoreButton", "softRestartButton"));
    // One request, so the failure was not followed by a silent second attempt.
    EXPECT_EQ(countRequests(CLOCK), 1);
    game.tap(DIALOG, "ignoreButton");
    game.waitUntilGone(DIALOG);
    game.pass(1);
    EXPECT_FALSE(game.isShown(DIALOG));
    game.closePopups();
    EXPECT_TRUE(game.canTap("HomePage", "UIE_Button_Battle"));

    // It stays silent until the player is in a run.
    holdBack(CLOCK);
    ErrorHandler::softRestart();
    waitInRealTime([&] { return game.isIn(GameStateID::UI_Main_Home); });
    Runner(game).enter();
    // The held request fails now, in the middle of the run. The count of 2 includes the failure
    // from the first restart.
    letGo();
    waitInRealTime([&] { return game.log.count("responseCode") == 2; });
    // Time for a dialog to open, if the late failure were to raise one; the run has to go on
    // undisturbed.
    game.pass(1);
    EXPECT_FALSE(game.isShown(DIALOG));
    EXPECT_TRUE(game.isIn(GameStateID::Dungeon_Combat));
}

TEST_F(BackEnd, TheWorldClockAsksThroughIt) {
    WorldTimeFetcher::host = server.address("");
    answer("/api/timezone/Etc/UTC", R"({"unixtime": 1800000000, "dst_from": null})");
    // The null in a field of the answer does no harm to the time beside it.
    EXPECT_EQ(ended(WorldTimeFetcher::fetchWorldTime()).value().unixtime, 1800000000);
    EXPECT_THAT(lastRequest(), StartsWith("GET /api/timezone/Etc/UTC "));
}

}
