#pragma once
// A web server whose answers a test holds back, fails and lets go, and a data folder for what is kept of
// them.
#include <condition_variable>
#include <map>
#include <set>

#include "platform/fixture.h"
#include "runtime/web/localserver.h"

class DownloadServer : public testing::Test {
protected:
    DownloadServer() { runtime::setDataFolder(folder.path); }
    ~DownloadServer() override { letGo(); }

    // The server answers a file with its own name.
    std::string url(const std::string& file) const { return server.address("/files/" + file); }
    void hold(const std::set<std::string>& files) {
        change([&] { held = files; });
    }
    void letGo() { hold({}); }
    void letGo(const std::string& file) {
        change([&] { held.erase(file); });
    }
    // In turns without an answer and with an error, the last time with an error.
    void fail(const std::string& file, int times) {
        change([&] { failures[file] = times; });
    }
    // The files that were asked for, in that order.
    std::string asked() {
        std::lock_guard guard(lock);
        return Tavik::StringExtensionMethods::join(requests, " ");
    }

    bool untilAsked(const std::string& files) {
        return until([&] { return asked() == files; });
    }
    const TestFolder folder;

private:
    template <class F> void change(F action) {
        std::lock_guard guard(lock);
        action();
        changed.notify_all();
    }
    std::string answer(const std::string& request) {
        auto file = request.substr(11, request.find(' ', 11) - 11);  // behind "GET /files/"
        std::unique_lock guard(lock);
        requests.push_back(file);
        changed.wait(guard, [&] { return !held.contains(file); });
        if (failures[file] > 0) return --failures[file] % 2 ? "" : LocalServer::answer("", "500 Broken");
        return LocalServer::answer(file);
    }

    std::mutex lock;
    std::condition_variable changed;
    std::set<std::string> held;
    std::map<std::string, int> failures;
    std::vector<std::string> requests;
    LocalServer server{[this](const std::string& request) { return answer(request); }};
};
