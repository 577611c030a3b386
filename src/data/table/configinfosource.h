#pragma once
// Where the rows of a table come from.
#include "basics/json.h"
#include "data/table/binaryrecordserializer.h"
#include "data/table/configinfo.h"

namespace Tavik {

// The request for one table. Sources that need to know more take a type derived from it.
struct GetConfigInfoParam {
    explicit GetConfigInfoParam(std::string dataPrefix) : dataPrefix(std::move(dataPrefix)) {}
    virtual ~GetConfigInfoParam() = default;
    std::string dataPrefix;
};

// Takes the rows that a source has read; it knows their type, the source does not. Throws for a row that is
// absent, has no key, or a key that another row has already.
class IInfoSink {
public:
    virtual ~IInfoSink() = default;
    // A whole file of rows, each under its own key. Gives their number, -1 when the file holds no list.
    virtual int addFile(const IBinarySerializer& serializer, std::span<const std::uint8_t> bytes) = 0;
    virtual void addRow(const std::string& key, const runtime::Json& row, const std::string& where) = 0;
};

template <class TValue> class InfoSink : public IInfoSink {
public:
    using Key = typename TValue::Key;

    int addFile(const IBinarySerializer& serializer, std::span<const std::uint8_t> bytes) override {
        auto rows = serializer.deserialize<std::optional<List<Ptr<TValue>>>>(bytes);
        if (!rows) return -1;
        for (auto& row : *rows) {
            Key key = TValue::keyOf(*row);
            if (std::is_same_v<Key, std::string> && key == Key()) throw ArgumentNullException("key");
            infos.add(std::move(key), row);
        }
        return infos.size();
    }

    void addRow(const std::string& key, const runtime::Json& row, const std::string& where) override {
        infos.add(keyOf(key), makePtr<TValue>(runtime::fromJson<TValue>(row, where)));
    }

    OrderedMap<Key, Ptr<const TValue>> infos;

private:
    static Key keyOf(const std::string& text) {
        std::optional<Key> key;
        if constexpr (std::is_same_v<Key, std::string>)
            key = text;
        else if constexpr (std::is_integral_v<Key>)
            key = parseNumber<Key>(text);
        else
            key = Key::fromText(text);
        if (!key) throw FormatException("\"" + text + "\" is no key of " + std::string(typeName<TValue>()));
        return *key;
    }
};

class IConfigInfoSource {
public:
    virtual ~IConfigInfoSource() = default;

    // The rows by key, in the order in which the source has them.
    template <class TValue> auto getConfigInfo(const Ptr<GetConfigInfoParam>& param) {
        auto sink = makePtr<InfoSink<TValue>>();
        return read(param, sink).map([sink](bool) { return std::move(sink->infos); });
    }

protected:
    // Completes when all rows are in the sink.
    virtual Future<bool> read(const Ptr<GetConfigInfoParam>& param, const Ptr<IInfoSink>& sink) = 0;
};

}
