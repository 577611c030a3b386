#pragma once
// The JSON that the game exchanges with its back end: compact, with the members of a record's list of fields.
// Members that the record lacks are passed over; text after the value is a mistake.
//
//   std::string text = Protocol::toJson(request);
//   auto status = Protocol::fromJson<GameStatusData>(answer);
#include "basics/json.h"
#include "basics/names.h"

namespace Tavik {

// A unique identifier. On the wire: 32 hexadecimal digits, 8-4-4-4-12; null and "" are all zeros.
struct Guid {
    std::string digits = std::string(32, '0');

    bool operator==(const Guid&) const = default;
    std::string toText() const;
    static std::optional<Guid> fromText(std::string_view text);
};

// A moment. On the wire: a whole number of Unix milliseconds; null is the first moment of the calendar.
struct DateTimeOffset {
    DateTime utc;

    bool operator==(const DateTimeOffset&) const = default;
    std::string toText() const;
    static std::optional<DateTimeOffset> fromText(std::string_view milliseconds);
};

struct JsonSerializer {
    bool writesNulls = true;
};

class Protocol {
public:
    static constexpr JsonSerializer serializer{}, nullIgnoreSerializer{.writesNulls = false};
    static JsonSerializer createJsonSerializer() { return {}; }

    // An empty text gives a T as it is at first. Throws FormatException for what is no T.
    template <class T> static T fromJson(std::string_view text) {
        T value{};
        if (!text.empty()) read(runtime::typeOf<T>(), &value, text);
        return value;
    }
    template <class T> static T fromJson(const std::vector<std::uint8_t>& bytes) {
        return fromJson<T>(std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
    }
    template <class T> static T fromNode(const runtime::Json& node) {
        T value{};
        readNode(runtime::typeOf<T>(), &value, node);
        return value;
    }
    template <class T> static std::string toJson(const T& value, JsonSerializer how = serializer) {
        return write(runtime::typeOf<T>(), &value, how);
    }

    // Empty for an empty text.
    static Ptr<const runtime::Json> parse(std::string_view text);

private:
    static void read(const runtime::Type& type, void* at, std::string_view text);
    static void readNode(const runtime::Type& type, void* at, const runtime::Json& node);
    static std::string write(const runtime::Type& type, const void* at, JsonSerializer how);
};

// Single values out of parsed JSON. A path is the names of members, joined by "."; a null counts as missing.
namespace ProtoExtension {

const runtime::Json* find(const runtime::Json& node, std::string_view path);
std::optional<std::string> getString(const runtime::Json& node, std::string_view path);
std::int64_t getLong(const runtime::Json& node, std::string_view path);  // 0 when it is missing
const runtime::Json* getMap(const runtime::Json& node, std::string_view path);
template <class T> std::optional<T> getObject(const runtime::Json& node, std::string_view path) {
    auto* found = find(node, path);
    return found ? std::optional(Protocol::fromNode<T>(*found)) : std::nullopt;
}

}

}
