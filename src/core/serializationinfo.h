#pragma once
// Reads saved records, also older ones that lack some of their members.
//
// A record with rules of its own has a constructor that takes a SerializationInfo and picks its members; it
// is used wherever the record stands. The others are read by their list of fields. Members that nobody asks
// for are ignored.
#include "basics/json.h"
#include "basics/names.h"

namespace Tavik {

// The members of one saved record. The JSON must outlive it.
class SerializationInfo {
public:
    explicit SerializationInfo(const runtime::Json& record, std::string where = "save");
    SerializationInfo(const runtime::Json&&, std::string = {}) = delete;

    bool has(std::string_view key) const;
    bool hasList(std::string_view key) const;

    // Reads the member. A null empties an optional or a Ptr; anything else it leaves alone, and gives false.
    // Throws SerializationException when there is no such member, or no list or record where one is asked
    // for; FormatException when the value or something inside it does not fit.
    template <class T> bool read(std::string_view key, T& value) const {
        if constexpr (requires { value.storedItems(); }) {
            return read(key, value.storedItems());
        } else if constexpr (!std::is_move_assignable_v<T>) {
            return read(key, runtime::typeOf<T>(), &value);
        } else {
            T fresh{};
            if (!read(key, runtime::typeOf<T>(), &fresh)) return false;
            value = std::move(fresh);
            return true;
        }
    }

private:
    const runtime::Json& member(std::string_view key) const;
    bool read(std::string_view key, const runtime::Type& type, void* at) const;

    const runtime::Json* _record;
    std::string _where;
};

// Readers that put up with a missing member: they log it and go on with a default. What was stored but cannot
// be read still throws, and leaves the output as it was.
namespace SerializationInfoExtension {

// For numbers, truth values and texts; a null gives T{}.
template <class T> T tryGet(const SerializationInfo& info, std::string_view key, T defaultValue) {
    try {
        T value{};
        info.read(key, value);
        return value;
    } catch (const SerializationException&) {
        LogUtil::log("SerializationException: " + std::string(key));
        return defaultValue;
    }
}
inline constexpr auto tryGetString = tryGet<std::string>;
inline constexpr auto tryGetInt32 = tryGet<std::int32_t>;
inline constexpr auto tryGetInt64 = tryGet<std::int64_t>;
inline constexpr auto tryGetByte = tryGet<std::uint8_t>;
inline constexpr auto tryGetBoolean = tryGet<bool>;
inline constexpr auto tryGetSingle = tryGet<float>;
inline constexpr auto tryGetDouble = tryGet<double>;
inline constexpr auto tryGetUInt32 = tryGet<std::uint32_t>;

std::string failureText(std::string_view traceId, std::string_view key, const SerializationException& error);

// `traceId` names the record that is being read. A null gives the default, or an empty collection, silently.
template <class T> void tryGetStructValue(const SerializationInfo& info, std::string_view key, T& outValue,
                                          std::type_identity_t<T> defaultValue,
                                          std::string_view traceId = {}) {
    try {
        if (!info.read(key, outValue)) outValue = std::move(defaultValue);
    } catch (const SerializationException& error) {
        LogUtil::logWarning(failureText(traceId, key, error));
        outValue = std::move(defaultValue);
    }
}
template <class T> void tryGetArray(const SerializationInfo& info, std::string_view key, List<T>& outArray,
                                    std::type_identity_t<List<T>> defaultValue,
                                    std::string_view traceId = {}) {
    tryGetStructValue(info, key, outArray, std::move(defaultValue), traceId);
}
// For a List or a ReactiveCollection.
template <class L> void tryGetList(const SerializationInfo& info, std::string_view key, L& outList,
                                   std::string_view traceId = {}) {
    try {
        if (!info.read(key, outList)) outList.clear();
    } catch (const SerializationException& error) {
        LogUtil::logError(SerializationException(failureText(traceId, key, error)));
        outList.clear();
    }
}
template <class Set> void tryGetHashSetFromArray(const SerializationInfo& info, std::string_view key,
                                                 Set& outHashSet, std::string_view traceId = {}) {
    List<typename Set::value_type> items;
    tryGetList(info, key, items, traceId);
    outHashSet = Set(items.begin(), items.end());
}

}

}
