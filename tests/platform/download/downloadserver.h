#pragma once
// A web server whose answers a test holds back, fails and lets go, and a data folder for what is kept of
// them.
#include <gtest/gtest.h>

#include <condition_variable>
#include <filesystem>
#include <map>
#include <set>

#include "core/names.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "runtime/web/localserver.h"

class DownloadServer : public testing::Test {
protected:
    DownloadServer() { runtime::setDataFolder(folder); }
    ~DownloadServer() override {
        letGo();
        std::filesystem::remove_all(folder);
    }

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

    // Runs frames until it is so; false when that takes too long.
    template <class F> static bool until(F isSo) {
        for (int i = 0; i < 5000 && !isSo(); ++i) {
            runtime::Runtime::step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return isSo();
    }
    bool untilAsked(const std::string& files) {
        return until([&] { return asked() == files; });
    }
    template <class T> static const Tavik::Future<T>& ended(const Tavik::Future<T>& future) {
        EXPECT_TRUE(until([&] { return future.isCompleted(); }));
        return future;
    }

    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("downloads" + std::to_string(getpid()));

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
