/*
 * Asks the host for the time in UTC and turns its JSON answer into a response whose unixtime is
 * either a usable date or 0. With no host or no network the future fails before any request is
 * made; getJson must be installed by the time a request goes out.
 */
#include "data/worldtimefetcher.h"

#include "runtime/device/device.h"

namespace Tavik {

using runtime::Json, runtime::Reachability;

void WorldTimeFetcher::WorldTimeAPIResponse::fields(FieldList& f) {
    f("abbreviation", abbreviation)("client_ip", client_ip)("datetime", datetime)("day_of_week", day_of_week);
    f("day_of_year", day_of_year)("dst", dst)("dst_from", dst_from)("dst_offset", dst_offset);
    f("dst_until", dst_until)("raw_offset", raw_offset)("timezone", timezone)("unixtime", unixtime);
    f("utc_datetime", utc_datetime)("utc_offset", utc_offset)("week_number", week_number);
}

static WorldTimeFetcher::WorldTimeAPIResponse readResponse(const Ptr<const Json>& answer) {
    static const std::int64_t LAST_SECOND = DateTime(9999, 12, 31, 23, 59, 59).unixSeconds();
    WorldTimeFetcher::WorldTimeAPIResponse time;
    if (answer) time = runtime::fromJsonLeniently<decltype(time)>(*answer, "world time");
    // A null answer leaves 0 as well. The upper bound, the last second of the year 9999, also
    // keeps the multiplication in getUnixTimeMS far from overflow.
    if (time.unixtime < 0 || time.unixtime > LAST_SECOND) time.unixtime = 0;
    return time;
}

Future<WorldTimeFetcher::WorldTimeAPIResponse> WorldTimeFetcher::fetchWorldTime() {
    if (host.empty() || Device::reachability() == Reachability::None) {
        const std::string message = "No Internet Connection. Cannot get server time.";
        LogUtil::logError(message);
        return futures::failure<WorldTimeAPIResponse>(makeError(Exception(message)));
    }
    return futures::tryMap(getJson(host + "/api/timezone/Etc/UTC"), readResponse);
}

}
