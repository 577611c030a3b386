/*
 * Checks what the device reports about itself, the calls it records for a test, and the worker
 * threads. Workers are used in two ways: forRange splits a range into pieces and returns when all
 * are done, while run starts a task and returns at once.
 */
#include "runtime/device/device.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "basics/log.h"
#include "basics/scopeguard.h"
#include "runtime/device/workers.h"
#include "runtime/runtime.h"

using namespace runtime;

TEST(Device, KnowsItself) {
    auto& facts = Device::facts();
    EXPECT_FALSE(facts.architecture.empty());
    EXPECT_GT(facts.memoryMegabytes, 100);
    // A value set here takes the place of the real one. It is reset below, or later tests would
    // see it too.
    facts.reachability = Reachability::Carrier;
    EXPECT_EQ(Device::reachability(), Reachability::Carrier);
    facts.reachability.reset();
    Device::reachability();  // whatever this machine says, it says something
}

TEST(Device, WritesDownWhatATestAsksOfIt) {
    std::vector<std::string> asked;
    Device::record(&asked);
    Device::vibrate();
    EXPECT_TRUE(Device::openAddress("https://example.org"));
    Device::keepAwake(true);
    Device::relaunch();
    EXPECT_EQ(asked, (std::vector<std::string>{"vibrate", "open https://example.org", "awake", "relaunch"}));
    // A relaunch also ends the run, and finish returns the code given to quit.
    EXPECT_TRUE(Runtime::isQuitting());
    Device::quit(3);
    EXPECT_EQ(Device::finish(nullptr), 3);
}

TEST(Workers, ReachEveryIndexOnceBeforeTheCallReturns) {
    // The sizes lie around the piece size of 100, where a range is easily cut one too short or too
    // long.
    for (int count : {0, 1, 99, 100, 101, 2500}) {
        std::vector<int> visits(count);  // no lock: no two pieces share an index
        for (int round = 0; round < 50; ++round)
            Workers::forRange(count, 100, [&](int from, int to) {
                while (from < to) ++visits[from++];
            });
        EXPECT_EQ(visits, std::vector<int>(count, 50));
    }
}

TEST(Workers, DoNotWaitForBusyThreadsAndHandErrorsOn) {
    static std::atomic<bool> go = false;  // outlives the threads that still look at it
    // These tasks hold the threads, so the calling thread has to be able to work through the range
    // itself.
    for (int i = 0; i < 8; ++i) Workers::run([] { go.wait(false); });
    std::atomic<int> sum = 0;
    auto body = [&](int from, int to) {
        // The piece is counted before it throws, so a sum of 100 shows that the other nine pieces
        // ran despite the error.
        sum += to - from;
        if (from == 20) throw Exception("piece");
    };
    EXPECT_THROW(Workers::forRange(100, 10, body), Exception);
    EXPECT_EQ(sum, 100);
    // The value is set before the call that wakes the threads, since a thread that still finds
    // false goes back to waiting.
    go = true;
    go.notify_all();

    LogCapture log;
    std::atomic<bool> done = false;
    Workers::run([&] {
        // The guard sets done while the exception leaves the task, before it is caught and logged.
        // Once the log has the message, done must be true.
        ScopeGuard finish([&] { done = true; });
        throw Exception("late");
    });
    while (!log.has("late")) std::this_thread::yield();
    EXPECT_TRUE(done);
}
