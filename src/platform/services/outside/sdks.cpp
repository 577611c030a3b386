/*
 * Answers for the attribution, analytics, gaming and social services by writing a log line for
 * each call. Only the gaming and social services call back, from the frame's scheduler, and static
 * settings decide how. Nothing else is kept between calls.
 */
#include "platform/services/outside/sdks.h"

#include "platform/services/outside/servicelog.h"

namespace Tavik {

void AttributionSdk::initialize(const std::string&, const std::string& appId) {
    ServiceLog::add("attribution: initialize " + appId);
}
void AttributionSdk::start() { ServiceLog::add("attribution: start"); }
void AttributionSdk::stop() { ServiceLog::add("attribution: stop"); }

void AnalyticsSdk::startDataCollection() { ServiceLog::add("analytics: start"); }

void AnalyticsSdk::record(const Event& event) {
    std::string line = "analytics: " + event.name;
    for (auto [key, value] : event.parameters) {
        // The pointer is null for a number, and a `Value` holds nothing but these two types, so
        // the `std::get<int>` cannot throw.
        auto* text = std::get_if<std::string>(&value);
        line += " " + key + "=" + (text ? '"' + *text + '"' : toText(std::get<int>(value)));
    }
    ServiceLog::add(std::move(line));
}

Future<bool> GamingServicesSdk::initialize() {
    ServiceLog::add("gaming services: initialize");
    Promise<bool> promise;
    UnscaledFrameTimeScheduler::Shared().addTask(seconds, [promise] {
        // `start` is read when the time is up, so a change made during the wait still counts;
        // `seconds` is read at the call.
        if (start == Start::SUCCEEDS) return promise.resolve(true);
        if (start == Start::FAILS) return promise.reject("The gaming services do not answer.");
        promise.reject(makeError(OperationCanceledException("The start was cancelled.")));
    });
    return promise.future();
}

void SocialSdk::initialize(Callback<> onInitComplete) {
    ServiceLog::add("social network: initialize");
    // Without an answer the callback is dropped, and no activation is reported.
    if (answers) UnscaledFrameTimeScheduler::Shared().addTask(0.5, std::move(onInitComplete));
}
void SocialSdk::reportActivation() { ServiceLog::add("social network: activation"); }

}
