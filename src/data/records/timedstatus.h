#pragma once
// A bonus that comes from several sources, each for some time: numbers add up, and one "yes" is enough.
//
// A login whose clock is ahead finds sources over that are not. So what is over stays in the save until the
// same source gives anew, and counts again when the clock has been set right. But never before the last login
// of its time: who sets his clock back gets back no more than the time between that login and the end.
#include "basics/fields.h"
#include "basics/names.h"
#include "core/datetimeutil.h"
#include "core/serializationinfo.h"
#include "core/serializationwriter.h"
#include "data/config/gameconfig.h"

namespace Tavik {

// Stands in `validFromUnixTimeMS` of a row that was bought while the clock had lost the time: its end is only
// right once the clock is.
inline constexpr std::int64_t WITHOUT_CLOCK = -1;

// For every row at a login. Notes that the row is over, and returns true if it was not at the last login. A
// row that was bought without a right clock gets its end once the clock is right: it has as much left as at
// the last login.
template <class Row> bool endAfterLogin(Row& row, std::int64_t lastLogin, std::int64_t now) {
    if (row.validFromUnixTimeMS == WITHOUT_CLOCK && !GameConfig::Login::isTimeLost()) {
        row.expiryUnixTimeMS += now - lastLogin;
        row.validFromUnixTimeMS = 0;
    }
    bool isFirst = row.validFromUnixTimeMS <= 0 || row.expiryUnixTimeMS > lastLogin;
    if (!row.isOver(now) || !isFirst) return false;
    row.validFromUnixTimeMS = std::max({row.validFromUnixTimeMS, lastLogin, std::int64_t{1}});
    return true;
}

// Adds time at the end of the row. For a new one, and for one that a login has found over, it begins now, or
// at the row's end where that still lies ahead, since the clock was ahead at that login.
template <class Row> void addTime(Row& row, std::int64_t duration, std::int64_t now) {
    if (row.expiryUnixTimeMS == 0 || row.validFromUnixTimeMS > 0) {
        row.expiryUnixTimeMS = std::max(now, row.expiryUnixTimeMS);
        row.validFromUnixTimeMS = 0;
    }
    if (GameConfig::Login::isTimeLost()) row.validFromUnixTimeMS = WITHOUT_CLOCK;
    row.expiryUnixTimeMS += duration;
}

template <class T> class TimedStatus {
public:
    struct Source {
        std::string sourceId;
        T value{};
        std::int64_t expiryUnixTimeMS = 0;     // it still counts at this moment
        std::int64_t validFromUnixTimeMS = 0;  // 0 until a login has found it over; or WITHOUT_CLOCK

        bool isOver(std::int64_t nowUnixTimeMS) const { return expiryUnixTimeMS < nowUnixTimeMS; }
        bool counts(std::int64_t nowUnixTimeMS) const {
            return validFromUnixTimeMS <= nowUnixTimeMS && !isOver(nowUnixTimeMS);
        }
        void fields(FieldList& f) {
            f("sourceId", sourceId)("value", value)("expiryUnixTimeMS", expiryUnixTimeMS);
            f("validFromUnixTimeMS", validFromUnixTimeMS);
        }
        void GetObjectData(SerializationWriter& w) const {
            w("sourceId", sourceId)("value", value)("expiryUnixTimeMS", expiryUnixTimeMS);
            if (validFromUnixTimeMS != 0) w("validFromUnixTimeMS", validFromUnixTimeMS);
        }
    };

    TimedStatus() = default;
    // From a save. The value stays at its default until the next recalculation.
    explicit TimedStatus(const SerializationInfo& info) {
        List<Source> sources;
        SerializationInfoExtension::tryGetList(info, "_sources", sources);
        for (auto& source : sources)
            source.expiryUnixTimeMS = DateTimeUtil::timeOrNone(source.expiryUnixTimeMS);
        if (!sources.empty()) _sources = std::move(sources);
    }

    // What the sources gave together at the last recalculation.
    const T& currentValue() const { return _currentValue; }

    // Adds the source or gives it a new value. A time that can be stacked adds to what the source had left,
    // unless a login has found it over.
    void setSource(const std::string& sourceId, T value, std::int64_t durationInMS,
                   std::int64_t nowUnixTimeMS, bool isTimeStackable) {
        if (trimText(sourceId).empty())
            return LogUtil::logError("Extra Reward Status SourceId is null or whitespace");
        if (!_sources) _sources.emplace();
        auto found = std::ranges::find(*_sources, sourceId, &Source::sourceId);
        if (found == _sources->end()) found = _sources->insert(found, Source{});
        if (!isTimeStackable) *found = {};
        found->sourceId = sourceId;
        found->value = std::move(value);
        addTime(*found, durationInMS, nowUnixTimeMS);
        recalculate(nowUnixTimeMS);
    }

    // A login also names the one before it, and so ends what is over.
    void recalculate(std::int64_t nowUnixTimeMS, std::optional<std::int64_t> lastLogin = {}) {
        _currentValue = T{};
        if (!_sources) return;
        for (auto& source : *_sources) {
            if (lastLogin) endAfterLogin(source, *lastLogin, nowUnixTimeMS);
            if (source.counts(nowUnixTimeMS)) _currentValue = _currentValue + source.value;
        }
    }

    void GetObjectData(SerializationWriter& w) const { w("_sources", _sources); }

private:
    std::optional<List<Source>> _sources;  // none, not empty, when there is no source
    T _currentValue{};
};

}
