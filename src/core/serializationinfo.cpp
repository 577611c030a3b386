/*
 * Reads the members of a saved JSON object into typed values. A read finds the member, sorts out
 * nulls and wrong shapes, then hands the value to the lenient JSON reader, with a hook by which
 * records that have a constructor of their own are built from a nested SerializationInfo. The path
 * grows with each level, such as save.player.
 */
#include "core/serializationinfo.h"

#include <nlohmann/json.hpp>

namespace Tavik {

using runtime::Json, runtime::Kind, runtime::Type;

// False tells the reader that the type has no such constructor.
static bool readByConstructor(const Type& type, void* at, const Json& json, const std::string& where) {
    if (!type.readSaved) return false;
    if (!json.is_object()) throw SerializationException("Type Mismatch");
    type.readSaved(at, SerializationInfo(json, where));
    return true;
}

SerializationInfo::SerializationInfo(const Json& record, std::string where)
    : _record(&record), _where(std::move(where)) {
    if (!record.is_object()) throw SerializationException(_where + " is no record");
}

bool SerializationInfo::has(std::string_view key) const { return _record->contains(key); }
bool SerializationInfo::hasList(std::string_view key) const { return has(key) && member(key).is_array(); }

const Json& SerializationInfo::member(std::string_view key) const {
    auto found = _record->find(key);
    if (found == _record->end()) throw SerializationException(formatText("Member '{0}' was not found.", key));
    return *found;
}

bool SerializationInfo::read(std::string_view key, const Type& type, void* at) const {
    auto& json = member(key);
    // This comes before the shape check, or a null list would throw instead of leaving the value
    // alone.
    if (json.is_null() && type.kind != Kind::Optional) return false;
    // A record may be an object or an array here; readByConstructor takes only an object.
    if ((type.kind == Kind::List && !json.is_array()) || (type.kind == Kind::Record && !json.is_structured()))
        throw SerializationException("Type Mismatch");
    runtime::readJsonLeniently(type, at, json, formatText("{0}.{1}", _where, key), readByConstructor);
    return true;
}

std::string SerializationInfoExtension::failureText(std::string_view traceId, std::string_view key,
                                                    const SerializationException& error) {
    return formatText("traceId {0}.{1}: {2} SerializationException : {3}", traceId, key, "T", error);
}

}
