#pragma once
// JSON for files that people write: comments are allowed, errors name the file and the place.
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "basics/fields.h"

namespace runtime {

using Json = nlohmann::ordered_json;  // keeps the order in which members were written

constexpr int MAX_NESTING = 200;  // of whatever is read from a file; readers go down by recursion

// Throws FormatException with the file's name, and with line and column where the text is no JSON.
Json parseJson(std::string_view text, const std::string& file);

// A reference that was read as a path. Whoever builds the tree binds it when all of the tree stands.
struct OpenRef {
    const Type* type;
    void* at;
    std::string path;
    std::string where;
};

// Reads a value of the type. Members that the text leaves out keep what they held. Whatever does not fit,
// also an unknown member, throws a FormatException that begins with `where` and the path to the member.
// References are only allowed where `refs` receives them.
void readJson(const Type& type, void* at, const Json& json, const std::string& where,
              std::vector<OpenRef>* refs = nullptr);
template <class T> T fromJson(const Json& json, const std::string& where) {
    T value{};
    readJson(typeOf<T>(), &value, json, where);
    return value;
}

// For what servers send and what other versions of the game have saved. At any depth unknown members are
// passed over, and a null empties what can be empty and leaves all else as it is. `readsItself` is offered
// each record first, and tells whether it has read it.
using RecordReader = bool (*)(const Type& type, void* at, const Json& json, const std::string& where);
void readJsonLeniently(const Type& type, void* at, const Json& json, const std::string& where,
                       RecordReader readsItself = nullptr);
template <class T> T fromJsonLeniently(const Json& json, const std::string& where) {
    T value{};
    readJsonLeniently(typeOf<T>(), &value, json, where);
    return value;
}

// The value as JSON. With `defaults`, a value of the same type, a record leaves out what equals it there, and
// records inside of lists what equals a new one.
Json writeJson(const Type& type, const void* at, const void* defaults = nullptr);
// J is always Json; as a parameter it lets files without the JSON header include this one.
template <class T, class J = Json> J toJson(const T& value) { return writeJson(typeOf<T>(), &value); }

}
