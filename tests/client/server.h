/*
 * Runs the game against a local server that answers from a table the test fills. serve() records
 * each request, may hold one back, and looks up the response by path; a lock guards this shared
 * state between test and server. Since the server keeps real time while frames can run faster,
 * tests wait with waitInRealTime() or ended(), which go on stepping the game. start() must come
 * before any of this, as it sets the addresses.
 */
#pragma once
// The running game, and a back end on this machine whose answers a test chooses.
#include <gtest/gtest.h>

#include <chrono>
#include <condition_variable>
#include <map>

#include "client/backend/services.h"
#include "players/game.h"
#include "runtime/device/device.h"
#include "runtime/web/localserver.h"

namespace Tavik {

class ServedGame {
    std::mutex _lock;
    std::condition_variable _letGo;
    std::string _heldPath;
    bool _isHolding = false;
    std::map<std::string, std::string> _responses;
    std::vector<std::string> _requests;

public:
    static constexpr auto NEVER = "never";  // as a response: the server stays silent for a second
    // Runs before the members are destroyed: a request still held would otherwise wait on while
    // the server is being taken down.
    ~ServedGame() { letGo(); }

    // Stands below the lock and the tables that serve() uses, so it is destroyed before them, and
    // above the game, which goes first.
    LocalServer server{[this](const std::string& request) { return serve(request); }};
    Game game;

    void start() {
        game.settings.serviceStages.set("live", {server.address(""), server.address("/storage")});
        game.settings.publicAuthorization = "lanternsAreLitNow";
        game.start();
        // Set only after the game has started; until then these paths get the 404 of an unknown
        // path.
        answer("/systemService/checkGameStatus", "{}");
        answer("/systemService/checkConnectivity", "here");
        answer("/authenticationService/devAuth",
               R"({"profile": {"userId": "u7"}, "sessionToken": "s3cret", "timestamp": 1780315200000})");
    }

    // The whole response, with its status line; an empty one drops the connection.
    void respond(const std::string& path, std::string response) {
        std::lock_guard guard(_lock);
        _responses[path] = std::move(response);
    }
    void answer(const std::string& path, const std::string& body) {
        respond(path, LocalServer::answer(body));
    }
    // Keeps the next answer to that path until it may go.
    void holdBack(const std::string& path) {
        std::lock_guard guard(_lock);
        _heldPath = path;
        // One flag serves for all held requests, so letGo() frees them together.
        _isHolding = true;
    }
    void letGo() {
        std::lock_guard guard(_lock);
        _isHolding = false;
        _letGo.notify_all();
    }

    std::vector<std::string> requests() {
        std::lock_guard guard(_lock);
        return _requests;
    }
    std::string lastRequest() { return requests().back(); }
    int countRequests(const std::string& part) {
        // Counts over a copy, so the lock is not held while searching. The part may stand anywhere
        // in the request, not only in its path.
        return int(std::ranges::count_if(requests(),
                                         [&](auto& request) { return request.find(part) != part.npos; }));
    }

    // The server lives by the real clock, however fast the frames run.
    void waitInRealTime(const std::function<bool()>& condition) {
        using namespace std::chrono;
        // Steps the game between the checks, as answers take effect only while it runs, and gives
        // up after two minutes.
        for (auto end = steady_clock::now() + 120s; !condition(); game.step()) {
            if (steady_clock::now() > end) throw DriverError("Waited for the server in vain.");
            std::this_thread::sleep_for(1ms);
        }
    }
    template <class T> Future<T> ended(const Future<T>& future) {
        future.onFailure([](const std::exception_ptr&) {});
        waitInRealTime([&] { return future.isCompleted(); });
        return future;
    }

private:
    std::string serve(const std::string& request) {
        // A unique_lock, since both the waiting and the silence below must give the lock up for a
        // time.
        std::unique_lock guard(_lock);
        _requests.push_back(request);
        // The second word of the request line: "GET /a HTTP/1.1" gives "/a".
        std::string path = splitText(request, ' ').at(1);
        if (path == _heldPath) {
            // Cleared before waiting, so only the first request is held and a later one to the
            // same path passes it.
            _heldPath.clear();
            _letGo.wait(guard, [this] { return !_isHolding; });
        }
        auto found = _responses.find(path);
        if (found == _responses.end()) return LocalServer::answer("", "404 Not Found");
        if (found->second != NEVER) return found->second;
        // Without this, one silent answer would stop the other requests, and the test itself, for
        // a whole second.
        guard.unlock();
        std::this_thread::sleep_for(std::chrono::seconds(1));
        return "";
    }
};

struct OnlineGame : testing::Test, ServedGame {
    void SetUp() override { start(); }
};

}
