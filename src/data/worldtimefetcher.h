#pragma once
// Asks a public clock on the web for the time, since the device's own can be set at will. Who asks gives the
// answer to SynchronizedTime.
#include <functional>

#include "basics/json.h"
#include "core/names.h"

namespace Tavik {

class WorldTimeFetcher {
public:
    struct WorldTimeAPIResponse {
        std::string abbreviation, client_ip, datetime;
        int day_of_week = 0, day_of_year = 0;
        bool dst = false;
        std::string dst_from;
        std::int64_t dst_offset = 0;
        std::string dst_until;
        int raw_offset = 0;
        std::string timezone;
        std::int64_t unixtime = 0;  // in seconds; 0 when the clock did not tell it, or told no date
        std::string utc_datetime, utc_offset;
        int week_number = 0;

        std::int64_t getUnixTimeMS() const { return unixtime * 1000; }
        void fields(FieldList& f);
    };

    // Fails at once, with an error in the log, without a way into the internet.
    static Future<WorldTimeAPIResponse> fetchWorldTime();

    // Gets a JSON answer, null for an empty one. The web client installs it; where a request fails, it offers
    // the player a soft restart.
    using GetJson = std::function<Future<Ptr<const runtime::Json>>(const std::string& endpoint)>;
    static inline GetJson getJson;

    // "https://" and the name of any host that answers "/api/timezone/Etc/UTC"; without one the device counts
    // as offline.
    static inline std::string host;
};

}
