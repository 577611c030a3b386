#pragma once
// What the tests of this folder share: waiting for other threads, and a cache to derive from.
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "platform/assets/storage.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"
#include "support/testfolder.h"

// Runs frames in which no time passes until it is so; false when that takes too long.
template <class F> bool until(F isSo) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!isSo() && std::chrono::steady_clock::now() < end) {
        runtime::Runtime::step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isSo();
}
template <class T> Tavik::Future<T> ended(const Tavik::Future<T>& future) {
    EXPECT_TRUE(until([&] { return future.isCompleted(); }));
    return future;
}

// Knows no file. Tests derive from it what they want to see asked.
struct EmptyCache : Tavik::ICacheStorage {
    template <class T> using Future = Tavik::Future<T>;
    using Text = const std::string&;

    bool cacheFull() const override { return false; }
    Future<Tavik::CacheFileGetResult> getFile(Text, Text, bool) override { return {}; }
    void prefetch(Text, Text) override {}
    Future<Tavik::CacheStatus> checkCacheStatus(Text, Text) override { return {}; }
    Future<bool> deleteCache(Text, Text) override { return {}; }
    Future<bool> cleanUpUnusedCache(const std::vector<Tavik::CacheFileData>&,
                                    const std::vector<std::string>&) override {
        return {};
    }
};
