#pragma once
// A bonus that comes from several sources, each for some time: numbers add up, and one "yes" is enough.
#include "basics/fields.h"
#include "basics/names.h"
#include "core/serializationinfo.h"

namespace Tavik {

template <class T> class TimedStatus {
public:
    struct Source {
        std::string sourceId;
        T value{};
        std::int64_t expiryUnixTimeMS = 0;  // it still counts at this moment

        void fields(FieldList& f) {
            f("sourceId", sourceId)("value", value)("expiryUnixTimeMS", expiryUnixTimeMS);
        }
    };

    TimedStatus() = default;
    // From a save. The value stays at its default until the next recalculation.
    explicit TimedStatus(const SerializationInfo& info) {
        List<Source> sources;
        SerializationInfoExtension::tryGetList(info, "_sources", sources);
        if (!sources.empty()) _sources = std::move(sources);
    }

    // What the sources gave together at the last recalculation.
    const T& currentValue() const { return _currentValue; }

    // Adds the source or gives it a new value. A time that can be stacked adds to what the source had left.
    void setSource(const std::string& sourceId, T value, std::int64_t durationInMS,
                   std::int64_t nowUnixTimeMS, bool isTimeStackable) {
        if (trimText(sourceId).empty())
            return LogUtil::logError("Extra Reward Status SourceId is null or whitespace");
        if (!_sources) _sources.emplace();
        auto found = std::ranges::find(*_sources, sourceId, &Source::sourceId);
        bool isNew = found == _sources->end();
        if (isNew) found = _sources->insert(found, Source{sourceId, {}, 0});
        auto start = isNew || !isTimeStackable ? nowUnixTimeMS : found->expiryUnixTimeMS;
        found->value = std::move(value);
        found->expiryUnixTimeMS = start + durationInMS;
        recalculate(nowUnixTimeMS);
    }

    // Drops the sources whose time is over.
    void recalculate(std::int64_t nowUnixTimeMS) {
        _currentValue = T{};
        if (!_sources) return;
        std::erase_if(*_sources, [&](auto& source) { return source.expiryUnixTimeMS < nowUnixTimeMS; });
        for (auto& source : *_sources) _currentValue = _currentValue + source.value;
        if (_sources->empty()) _sources.reset();
    }

    void fields(FieldList& f) { f("_sources", _sources); }

private:
    std::optional<List<Source>> _sources;  // none, not empty, when there is no source
    T _currentValue{};
};

}
