#include "client/backend/protocol.h"

#include <nlohmann/json.hpp>

namespace Tavik {

using runtime::Json, runtime::Kind, runtime::Type;

constexpr std::size_t GUID_DASHES[] = {8, 13, 18, 23};

std::string Guid::toText() const {
    std::string text = digits;
    for (auto at : GUID_DASHES) text.insert(at, 1, '-');
    return text;
}

std::optional<Guid> Guid::fromText(std::string_view text) {
    if (text.empty()) return Guid();
    Guid guid{lowerText(text)};
    std::erase(guid.digits, '-');
    bool isWhole = guid.digits.size() == 32 && guid.digits.find_first_not_of("0123456789abcdef") == text.npos;
    return isWhole ? std::optional(guid) : std::nullopt;
}

std::string DateTimeOffset::toText() const { return std::to_string(utc.unixMilliseconds()); }

std::optional<DateTimeOffset> DateTimeOffset::fromText(std::string_view milliseconds) {
    auto number = parseNumber<std::int64_t>(milliseconds);
    return number ? std::optional(DateTimeOffset{DateTime::fromUnixMilliseconds(*number)}) : std::nullopt;
}

// Calls `change` with each value inside of `json`, and with the type that it stands for.
static void forEachValue(const Type& type, Json& json,
                         const std::function<void(const Type&, Json&)>& change) {
    if (json.is_null()) return;
    if (type.kind == Kind::Optional) return forEachValue(*type.element, json, change);
    if (type.kind == Kind::Record && json.is_object()) {
        for (auto& field : type.fields)
            if (auto member = json.find(field.name); member != json.end())
                forEachValue(*field.type, *member, change);
    } else if ((type.kind == Kind::List || type.kind == Kind::Map) && json.is_structured()) {
        for (Json& item : json) forEachValue(*type.element, item, change);
    }
    change(type, json);
}

static bool isMoment(const Type& type) { return &type == &runtime::typeOf<DateTimeOffset>(); }

static void dropNulls(Json& record) {
    for (auto member = record.begin(); member != record.end();)
        member = member->is_null() ? record.erase(member) : std::next(member);
}

Ptr<const Json> Protocol::parse(std::string_view text) {
    if (text.empty()) return nullptr;
    try {
        return makePtr<const Json>(runtime::parseJson(text, "answer"));
    } catch (const FormatException&) {
        // The parser quotes what it has read last, and that may be a token.
        throw FormatException("The server's answer is not valid JSON.");
    }
}

void Protocol::read(const Type& type, void* at, std::string_view text) { readNode(type, at, *parse(text)); }

void Protocol::readNode(const Type& type, void* at, const Json& node) {
    Json json = node;
    forEachValue(type, json, [](const Type& type, Json& value) {
        if (isMoment(type) && value.is_number_integer()) value = value.dump();
    });
    runtime::readJsonLeniently(type, at, json, "answer");
}

std::string Protocol::write(const Type& type, const void* at, JsonSerializer how) {
    Json json = runtime::writeJson(type, at);
    forEachValue(type, json, [how](const Type& type, Json& value) {
        if (isMoment(type)) value = std::stoll(value.get<std::string>());
        if (type.kind == Kind::Enum && value.is_string())
            value = *runtime::valueOfName(type.names, value.get<std::string>(), false);
        if (type.kind == Kind::Record && value.is_object() && !how.writesNulls) dropNulls(value);
    });
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

const Json* ProtoExtension::find(const Json& node, std::string_view path) {
    const Json* found = &node;
    for (auto& name : splitText(path, '.')) {
        auto member = found->find(name);
        if (member == found->end()) return nullptr;
        found = &*member;
    }
    return found->is_null() ? nullptr : found;
}

std::optional<std::string> ProtoExtension::getString(const Json& node, std::string_view path) {
    auto* found = find(node, path);
    if (!found) return std::nullopt;
    if (found->is_structured()) throw FormatException(std::string(path) + ": text expected");
    return found->is_string() ? found->get<std::string>() : found->dump();
}

std::int64_t ProtoExtension::getLong(const Json& node, std::string_view path) {
    return getObject<std::int64_t>(node, path).value_or(0);
}

const Json* ProtoExtension::getMap(const Json& node, std::string_view path) {
    auto* found = find(node, path);
    return found && found->is_object() ? found : nullptr;
}

}
