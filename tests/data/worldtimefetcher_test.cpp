/*
 * Replaces the fetcher's request function with canned answers and checks the time made from them,
 * without a network. The host, the request function and the reachability are static and stay set
 * after a test, so both tests first set what they depend on.
 */
#include "data/worldtimefetcher.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "runtime/device/device.h"

using namespace Tavik;
using runtime::Device, runtime::Json, runtime::LogCapture, runtime::Reachability;

TEST(WorldTimeFetcher, ReadsTheTimeFromAPublicClock) {
    Device::facts().reachability = Reachability::Local;
    WorldTimeFetcher::host = "https://clock.example";
    struct Case {
        const char* answer;
        std::int64_t milliseconds;
    };
    for (
        auto [answer, milliseconds] : {
            // Seconds become milliseconds: 1782345678 gives 1782345678000. The highest time
            // accepted is the last second of the year 9999; one second more, a negative time, a
            // missing member or a null document gives 0 and not a failure.
            Case{
                R"({"unixtime": 1782345678, "dst": false, "dst_from": null, "timezone": "Etc/UTC", "new": 1})",
                1782345678000},
            {R"({"timezone": "Etc/UTC"})", 0},
            {R"({"unixtime": 253402300799})", 253402300799000},
            {R"({"unixtime": 253402300800})", 0},
            {R"({"unixtime": -5})", 0},
            {"null", 0},
        }) {
        std::string asked;
        WorldTimeFetcher::getJson = [&](const std::string& endpoint) {
            asked = endpoint;
            auto json = Json::parse(answer);
            return futures::success(json.is_null() ? Ptr<const Json>() : makePtr<const Json>(json));
        };
        EXPECT_EQ(WorldTimeFetcher::fetchWorldTime().value().getUnixTimeMS(), milliseconds) << answer;
        EXPECT_EQ(asked, "https://clock.example/api/timezone/Etc/UTC");
    }
    // Replaces the function set in the loop, which refers to variables that are gone by now. Text
    // in place of the number is a failure, unlike a missing member.
    WorldTimeFetcher::getJson = [](auto&) {
        return futures::success(makePtr<const Json>(Json{{"unixtime", "now"}}));
    };
    EXPECT_TRUE(WorldTimeFetcher::fetchWorldTime().isFailure());
}

TEST(WorldTimeFetcher, AsksNobodyWithoutInternet) {
    LogCapture log;
    Device::facts().reachability = Reachability::None;
    // With no function set there is nothing to send a request with, so the expected message shows
    // that reachability is checked first.
    WorldTimeFetcher::getJson = {};
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(runtime::messageOf(WorldTimeFetcher::fetchWorldTime().exception()),
                  "No Internet Connection. Cannot get server time.");
    EXPECT_EQ(log.count("No Internet Connection. Cannot get server time."), 2);
}
