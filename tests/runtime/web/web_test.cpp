/*
 * Runs real web calls against a small local server, or against files, and checks what the caller
 * sees: outcome, status, body, final address and error text. Calls complete while the main thread
 * steps the runtime, so the tests step it until a call is done. Handlers run on the server's
 * threads, which is why a test that shares a counter with them makes it atomic.
 */
#include "runtime/web/web.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>

#include "basics/error.h"
#include "localserver.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "support/testfolder.h"

using namespace runtime;

namespace {

// Completion is delivered by Runtime::step, so sleeping alone would wait forever. There is no time
// limit here: a call that never finishes keeps the test running.
void wait(const std::vector<std::shared_ptr<WebCall>>& calls) {
    for (auto& call : calls)
        while (!call->isDone()) {
            Runtime::step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
}
std::shared_ptr<WebCall> fetch(WebRequest request) {
    auto call = WebCall::send(std::move(request));
    wait({call});
    return call;
}

}

TEST(Web, SendsWhatWasAskedAndAnswersOnTheMainThread) {
    // The server sends the request back as the body of its answer, so what went over the wire can
    // be searched in call->body().
    LocalServer server([](const std::string& request) { return LocalServer::answer(request); });
    struct Case {
        WebRequest request;
        std::vector<std::string> holds;
    };
    // The explicit length keeps the zero byte in the middle; built from the literal alone, the
    // string would end after "a".
    const std::string body("a\0b", 3);
    for (auto& [request, holds] : std::vector<Case>{
             {{.address = "/a?b=c"}, {"GET /a?b=c HTTP/1.1\r\n"}},
             {{.address = "/", .method = "POST"}, {"POST / ", "Content-Length: 0\r\n"}},
             {{.address = "/", .method = "POST", .body = body},
              {"POST / ", "octet-stream", "\r\n\r\n" + body}},
             {{.address = "/",
             .method = "PUT",
             .headers = {{"Content-Type", "application/json; charset=UTF-8"}, {"Authorization", "me&1"}},
             .body = "{}"},
              {"PUT / ", "Content-Type: application/json; charset=UTF-8\r\n", "Authorization: me&1\r\n",
               "\r\n\r\n{}"}}}) {
        auto asked = request;
        asked.address = server.address(request.address);
        auto call = WebCall::send(asked);
        auto thread = std::this_thread::get_id();
        int told = 0;
        // Adds 1 when told on the thread that sent the call and 0 on another one, so a total of 1
        // means told exactly once on this thread.
        auto listening = call->onCompleted([&] { told += thread == std::this_thread::get_id(); });
        // Holds even if the server has answered by now, because no step has run since the call was
        // sent.
        EXPECT_EQ(call->outcome(), WebOutcome::InProgress);
        wait({call});
        EXPECT_EQ(told, 1);
        EXPECT_EQ(call->outcome(), WebOutcome::Success) << call->error();
        EXPECT_EQ(call->status(), 200);
        EXPECT_EQ(call->address(), asked.address);
        EXPECT_EQ(call->progress(), 1);
        for (auto& part : holds)
            EXPECT_NE(call->body().find(part), std::string::npos) << part << call->body();
    }
    // The server answers HEAD with a body all the same, and the call must still report an empty
    // one.
    auto head = fetch({.address = server.address(), .method = "HEAD"});
    EXPECT_EQ(head->outcome(), WebOutcome::Success) << head->error();
    EXPECT_EQ(head->body(), "");
    // A line break inside a value would start a second header, so the call is refused with an
    // exception before there is anything to wait for.
    EXPECT_THROW(WebCall::send({.address = "http://x", .headers = {{"A", "b\r\nC: d"}}}), ArgumentException);
}

TEST(Web, TellsErrorsApart) {
    LocalServer server([](const std::string& request) -> std::string {
        if (request.starts_with("GET /moved"))
            return LocalServer::answer("", "302 Found", "Location: /here\r\n");
        if (request.starts_with("GET /here")) return LocalServer::answer("found");
        // Sleeps 300 ms against the limit of 100 ms that the caller sets below, so the call gives
        // up first.
        if (request.starts_with("GET /slow")) std::this_thread::sleep_for(std::chrono::milliseconds(300));
        // The headers take 58 bytes here, so a cut at 64 delivers 6 of the 10 bytes that
        // Content-Length promises.
        if (request.starts_with("GET /half")) return LocalServer::answer("1234567890").substr(0, 64);
        if (request.starts_with("GET /drop")) return "";
        return LocalServer::answer(R"({"message":"BANNED"})", "403 Forbidden");
    });
    auto moved = fetch({.address = server.address("/moved")});
    EXPECT_EQ(moved->body(), "found");
    // After a redirect the call reports the address it ended at, not the one that was asked for.
    EXPECT_EQ(moved->address(), server.address("/here"));

    // An answer with an error status is still an answer: status and body stay readable, unlike
    // with the connection errors below.
    auto refused = fetch({.address = server.address("/no")});
    EXPECT_EQ(refused->outcome(), WebOutcome::ProtocolError);
    EXPECT_EQ(refused->status(), 403);
    EXPECT_EQ(refused->body(), R"({"message":"BANNED"})");
    EXPECT_EQ(refused->error(), "HTTP status 403");

    // In turn: closed without an answer, cut short, too slow, a port where no server is expected,
    // and a scheme that web calls do not take. They share one outcome, so just the presence of an
    // error text is checked.
    for (auto address : {server.address("/drop"), server.address("/half"), server.address("/slow"),
                         std::string("http://127.0.0.1:1/"), std::string("ftp://127.0.0.1/x")}) {
        auto call = fetch({.address = address, .timeLimit = 0.1f});
        EXPECT_EQ(call->outcome(), WebOutcome::ConnectionError) << address;
        EXPECT_FALSE(call->error().empty());
    }
}

TEST(Web, BreaksOffAnAnswerThatIsTooLong) {
    // Without a length that could warn of it.
    LocalServer server([](auto&) { return "HTTP/1.1 200 OK\r\n\r\n" + std::string(100'000, 'x'); });
    // The limit itself is still allowed: 100,000 bytes pass with a limit of 100,000 and fail with
    // 99,999.
    EXPECT_EQ(fetch({.address = server.address(), .sizeLimit = 100'000})->body().size(), 100'000u);
    auto tooLong = fetch({.address = server.address(), .sizeLimit = 99'999});
    EXPECT_EQ(tooLong->outcome(), WebOutcome::ConnectionError);
    EXPECT_EQ(tooLong->error(), "The answer has more than 99999 bytes");
}

TEST(Web, CarriesManyCallsAtOnceAndAnswersAbortedOnes) {
    // Declared before the server so that it outlives it: the server's destructor waits for
    // handlers that still use this counter.
    std::atomic<int> held = 0;
    LocalServer server([&](const std::string& request) {
        if (request.starts_with("GET /never")) std::this_thread::sleep_for(std::chrono::milliseconds(500));
        ++held;
        // Holds an answer back until eight requests have arrived, so that the calls are open side
        // by side. After about two seconds it answers anyway, so calls sent one by one would slow
        // the test down but not hang it.
        for (int i = 0; i < 2000 && held < 8; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return LocalServer::answer(std::string(300'000, 'x'));
    });
    std::vector<std::shared_ptr<WebCall>> calls;
    for (int i = 0; i < 8; ++i) calls.push_back(WebCall::send({.address = server.address()}));
    wait(calls);
    for (auto& call : calls) EXPECT_EQ(call->body().size(), 300'000u);

    auto never = WebCall::send({.address = server.address("/never")});
    never->abort();
    // Aborting does not finish the call on the spot; the next step does, like any other ending.
    EXPECT_FALSE(never->isDone());
    Runtime::step();
    EXPECT_EQ(never->outcome(), WebOutcome::ConnectionError);
    EXPECT_EQ(never->error(), "Request aborted");
    // Aborting a call that is already done must do no harm, neither at once nor in the step after
    // it.
    never->abort();
    Runtime::step();
}

TEST(Web, ReadsLocalPathsLikeAddresses) {
    TestFolder folder;
    auto file = folder.path / "file";
    writeFile(file, "local");
    EXPECT_EQ(fetch({.address = file})->body(), "local");
    auto call = fetch({.address = "file://" + file.string()});
    EXPECT_EQ(call->body(), "local");
    // Files borrow the statuses of the web: 200 for one that was read, and 404 with a protocol
    // error for one that is not there.
    EXPECT_EQ(call->status(), 200);
    std::filesystem::remove(file);
    auto missing = fetch({.address = file});
    EXPECT_EQ(missing->outcome(), WebOutcome::ProtocolError);
    EXPECT_EQ(missing->status(), 404);
}
