#include "core/serializationinfo.h"

#include <nlohmann/json.hpp>

namespace Tavik {

using runtime::Json, runtime::Kind, runtime::Type;

namespace {

// Like readJson, but for files of older and newer versions: unknown members are passed over, and a null
// leaves the value as it is.
void readSaved(const Type& type, void* at, const Json& json, const std::string& where) {
    if (type.kind == Kind::Record && !type.asList && json.is_object()) {
        for (auto& field : type.fields)
            if (auto part = json.find(field.name); part != json.end())
                readSaved(*field.type, static_cast<char*>(at) + field.offset, *part,
                          formatText("{0}.{1}", where, field.name));
    } else if (type.kind == Kind::List && json.is_array()) {
        type.resize(at, 0);
        type.resize(at, json.size());
        for (std::size_t i = 0; i < json.size(); ++i)
            readSaved(*type.element, type.item(at, i), json[i], formatText("{0}[{1}]", where, i));
    } else if (type.kind == Kind::Map && json.is_object()) {
        type.resize(at, 0);
        for (auto& [name, part] : json.items()) {
            auto place = formatText("{0}.{1}", where, name);
            type.add(at, [&](void* key, void* value) {
                runtime::readJson(*type.key, key, name, place);
                readSaved(*type.element, value, part, place);
            });
        }
    } else if (type.kind == Kind::Optional && !json.is_null()) {
        type.resize(at, 1);
        readSaved(*type.element, type.item(at, 0), json, where);
    } else if (!json.is_null()) {
        runtime::readJson(type, at, json, where);
    }
}

}

SerializationInfo::SerializationInfo(const Json& record, std::string where)
    : _record(&record), _where(std::move(where)) {
    if (!record.is_object()) throw SerializationException(_where + " is no record");
}

const Json& SerializationInfo::member(std::string_view key) const {
    auto found = _record->find(key);
    if (found == _record->end()) throw SerializationException(formatText("Member '{0}' was not found.", key));
    return *found;
}

std::optional<SerializationInfo> SerializationInfo::readRecord(std::string_view key) const {
    auto& json = member(key);
    if (json.is_null()) return std::nullopt;
    if (!json.is_object()) throw SerializationException("Type Mismatch");
    return SerializationInfo(json, formatText("{0}.{1}", _where, key));
}

bool SerializationInfo::read(std::string_view key, const Type& type, void* at) const {
    auto& json = member(key);
    if (json.is_null()) return false;
    if ((type.kind == Kind::List && !json.is_array()) || (type.kind == Kind::Record && !json.is_structured()))
        throw SerializationException("Type Mismatch");
    readSaved(type, at, json, formatText("{0}.{1}", _where, key));
    return true;
}

std::string SerializationInfoExtension::failureText(std::string_view traceId, std::string_view key,
                                                    const SerializationException& error) {
    return formatText("traceId {0}.{1}: {2} SerializationException : {3}", traceId, key, "T", error);
}

}
