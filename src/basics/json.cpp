/*
 * Converts between JSON text and values by walking their Type. parseJson checks the nesting of the
 * raw text before it builds a tree; Reader then goes down the tree and the type together, carrying
 * in `where` the path that its error messages name. It writes straight into the target, so a
 * failure can leave that partly filled. writeJson takes the opposite way and, given defaults,
 * leaves out object fields that equal them, which works because reading leaves absent fields as
 * they were.
 */
#include "basics/json.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "basics/error.h"
#include "basics/text.h"

namespace runtime {

// Where the text or comment that begins at `i` ends; `i` itself when none begins there.
static std::size_t skipTextOrComment(std::string_view text, std::size_t i) {
    auto rest = text.substr(i);
    if (rest.starts_with("//")) return std::min(text.find_first_of("\r\n", i), text.size());
    if (rest.starts_with("/*")) return std::min(text.find("*/", i + 2), text.size()) + 1;
    // A backslash skips the character after it, so an escaped quote does not end the text. The
    // result is the index of the closing quote, or at least the text's size when there is none.
    if (text[i] == '"')
        for (++i; i < text.size() && text[i] != '"'; ++i) i += text[i] == '\\';
    return i;
}

// Exactly MAX_NESTING levels pass, one more does not. Unbalanced closing brackets only push the
// signed depth below zero; reporting them is left to the parser.
static bool isTooDeep(std::string_view text) {
    std::ptrdiff_t depth = 0;
    for (std::size_t i = 0; i < text.size() && depth <= MAX_NESTING; ++i) {
        if (text[i] == '[' || text[i] == '{') ++depth;
        if (text[i] == ']' || text[i] == '}') --depth;
        // Brackets inside texts and comments must not count. A lone slash leaves `i` as it is.
        if (text[i] == '"' || text[i] == '/') i = skipTextOrComment(text, i);
    }
    return depth > MAX_NESTING;
}

Json parseJson(std::string_view text, const std::string& file) {
    if (isTooDeep(text))
        throw FormatException(formatText("{0}: nested more than {1} deep", file, MAX_NESTING));
    try {
        return Json::parse(text, nullptr, true, /*ignore_comments=*/true);
    } catch (const Json::parse_error& e) {
        std::string_view before = text.substr(0, e.byte ? e.byte - 1 : 0);
        auto line = std::count(before.begin(), before.end(), '\n') + 1;
        std::string why = e.what();
        if (auto colon = why.rfind(": "); colon != std::string::npos) why = why.substr(colon + 2);
        throw FormatException(
            formatText("{0}:{1}:{2}: {3}", file, line, before.size() - (before.rfind('\n') + 1) + 1, why));
    } catch (const Json::exception& e) {
        // Errors other than syntax arrive here, such as a number too large for a double, 1e999.
        std::string why = e.what();
        throw FormatException(file + ": " + why.substr(why.find("] ") + 2));  // behind the library's own code
    }
}

namespace {

// Holds the settings of one walk. `value` is the way in: it chooses by kind, and the methods for
// records and maps call it again for their parts.
struct Reader {
    std::vector<OpenRef>* refs = nullptr;
    bool isLenient = false;
    RecordReader readsItself = nullptr;

    [[noreturn]] static void fail(const std::string& where, const std::string& why) {
        throw FormatException(where + ": " + why);
    }

    void number(const Type& type, void* at, const Json& json, const std::string& where) {
        if (!json.is_number_integer()) fail(where, "whole number expected");
        // Numbers above INT64_MAX turn negative in the signed get below, so the read-back in
        // writeInteger proves nothing for them. They are accepted only by an unsigned type of 8
        // bytes, where the bits are right: 18446744073709551615 is stored as -1, all bits set.
        bool beyond = json.is_number_unsigned() && json.get<std::uint64_t>() > INT64_MAX;
        bool fits = writeInteger(type, at, json.get<std::int64_t>());
        if (beyond ? type.isSigned || type.size < 8 : !fits) fail(where, "number too large");
        // Needed for unsigned types of 8 bytes, from which -1 reads back as -1 and so seems to
        // fit.
        if (!beyond && !type.isSigned && json.get<std::int64_t>() < 0) fail(where, "number below 0");
    }

    void realNumber(const Type& type, void* at, const Json& json, const std::string& where) {
        if (!json.is_number()) fail(where, "number expected");
        double number = json.get<double>();
        if (type.size == sizeof(double)) return void(*static_cast<double*>(at) = number);
        // Checked before storing: 1e39 is a valid double but becomes infinite as a float. Numbers
        // too small for a float are not refused, only rounded.
        if (std::isinf(static_cast<float>(number))) fail(where, "number too large");
        *static_cast<float*>(at) = static_cast<float>(number);
    }

    void enumeration(const Type& type, void* at, const Json& json, const std::string& where) {
        // Numbers without a name are accepted if they fit, because writeJson writes unnamed values
        // that way.
        if (json.is_number_integer()) return number(type, at, json, where);
        if (!json.is_string()) fail(where, "a name of " + std::string(type.name) + " expected");
        auto& name = json.get_ref<const std::string&>();
        for (auto& row : type.names)
            if (row.name == name) return void(writeInteger(type, at, row.value));
        fail(where, "\"" + name + "\" is no " + std::string(type.name));
    }

    void record(const Type& type, void* at, const Json& json, const std::string& where) {
        // The hook comes before all other forms; when it returns true, the record counts as read.
        if (readsItself && readsItself(type, at, json, where)) return;
        // A record that is also a word is read from its text unless an object is given, which goes
        // on to the fields below.
        if (type.parse && !json.is_object()) return word(type, at, json, where);
        auto member = [&](const Field& f) { return static_cast<char*>(at) + f.offset; };
        if (type.asList) {
            // A shorter list is allowed: [1] for two fields sets the first and leaves the second
            // as it was.
            if (!json.is_array() || json.size() > type.fields.size())
                fail(where, formatText("a list of up to {0} values expected", type.fields.size()));
            for (std::size_t i = 0; i < json.size(); ++i)
                value(*type.fields[i].type, member(type.fields[i]), json[i],
                      formatText("{0}[{1}]", where, i));
            return;
        }
        if (!json.is_object())
            fail(where, "an object with the fields of " + std::string(type.name) + " expected");
        // Goes by the keys present, not by the fields, so a field that is not mentioned keeps its
        // value.
        for (auto& [key, part] : json.items()) {
            auto* f = type.find(key);
            if (!f && isLenient) continue;
            if (!f) fail(where, "no field \"" + key + "\" in " + std::string(type.name));
            value(*f->type, member(*f), part, where + "." + key);
        }
    }

    void map(const Type& type, void* at, const Json& json, const std::string& where) {
        if (!json.is_object()) fail(where, "an object expected");
        type.resize(at, 0);
        for (auto& [name, part] : json.items()) {
            auto place = where + "." + name;
            // The name is read as a JSON text by the key's own type, so enumerations and words
            // work as keys.
            bool isNew = type.add(at, [&](void* key, void* entry) {
                value(*type.key, key, name, place);
                value(*type.element, entry, part, place);
            });
            // Happens when two different names read as the same key, as two spellings of one word
            // may.
            if (!isNew) fail(place, "stands twice");
        }
    }

    // A word may also be written as a number: 0.99 in place of "0.99".
    void word(const Type& type, void* at, const Json& json, const std::string& where) {
        // A number is passed on as the library prints it, not as it was typed: 1.50 arrives as
        // "1.5". The empty text for other JSON is never parsed, since the check below fails first.
        auto text = json.is_string() ? json.get<std::string>() : json.is_number() ? json.dump() : "";
        if (!(json.is_string() || json.is_number()) || !type.parse(at, text))
            fail(where, json.dump() + " is no " + std::string(type.name));
    }

    void value(const Type& type, void* at, const Json& json, const std::string& where) {
        // Lenient reading takes null as "not given" and keeps the present value. An Optional is
        // exempt, because there null means empty.
        if (isLenient && json.is_null() && type.kind != Kind::Optional) return;
        switch (type.kind) {
            case Kind::Bool:
                if (!json.is_boolean()) fail(where, "true or false expected");
                *static_cast<bool*>(at) = json.get<bool>();
                break;
            case Kind::Int:
                number(type, at, json, where);
                break;
            case Kind::Enum:
                enumeration(type, at, json, where);
                break;
            case Kind::Float:
                realNumber(type, at, json, where);
                break;
            case Kind::Text:
                if (!json.is_string()) fail(where, "text expected");
                *static_cast<std::string*>(at) = json.get<std::string>();
                break;
            case Kind::Word:
                word(type, at, json, where);
                break;
            case Kind::Optional:
                // Emptied first, so null leaves it empty and anything else is read into a new
                // value instead of over the old one.
                type.resize(at, 0);
                if (json.is_null()) break;
                type.resize(at, 1);
                value(*type.element, type.item(at, 0), json, where);
                break;
            case Kind::List:
                if (!json.is_array()) fail(where, "list expected");
                // Dropping the old elements makes the new ones start from their defaults;
                // otherwise a field missing in the JSON would keep what an earlier element held.
                // The full size is set before the first element is read, as a later growth could
                // move elements whose addresses are already noted in `refs`.
                type.resize(at, 0);
                type.resize(at, json.size());
                for (std::size_t i = 0; i < json.size(); ++i)
                    value(*type.element, type.item(at, i), json[i], formatText("{0}[{1}]", where, i));
                break;
            case Kind::Map:
                map(type, at, json, where);
                break;
            case Kind::Record:
                record(type, at, json, where);
                break;
            case Kind::Ref:
                if (!refs || !json.is_string()) fail(where, "a path inside the tree expected");
                // Notes the address itself, so the value must not move or die before the caller
                // has used the list.
                refs->push_back({&type, at, json.get<std::string>(), where});
        }
    }
};

}

void readJson(const Type& type, void* at, const Json& json, const std::string& where,
              std::vector<OpenRef>* refs) {
    Reader{refs}.value(type, at, json, where);
}

void readJsonLeniently(const Type& type, void* at, const Json& json, const std::string& where,
                       RecordReader readsItself) {
    // No list for references is passed, so one that is given in the JSON fails here, unless it is
    // null and thus skipped.
    Reader{nullptr, true, readsItself}.value(type, at, json, where);
}

Json writeJson(const Type& type, const void* at, const void* defaults) {
    // Keeps null as null: adding an offset to it would make absent defaults look like a real
    // address.
    auto part = [](const void* whole, const Field& f) {
        return whole ? static_cast<const char*>(whole) + f.offset : nullptr;
    };
    switch (type.kind) {
        case Kind::Bool:
            return *static_cast<const bool*>(at);
        case Kind::Int: {
            auto value = readInteger(type, at);
            // readInteger returns large unsigned values as negative ones; the cast restores them,
            // so -1 becomes 18446744073709551615 again.
            return type.isSigned ? Json(value) : Json(static_cast<std::uint64_t>(value));
        }
        case Kind::Enum: {
            auto name = nameOfValue(type.names, readInteger(type, at));
            return name.empty() ? Json(readInteger(type, at)) : Json(name);
        }
        case Kind::Float: {
            if (type.size == sizeof(double)) return *static_cast<const double*>(at);
            // The shortest decimal that reads back as the same float: 0.1 and not 0.10000000149011612.
            float value = *static_cast<const float*>(at);
            return std::isfinite(value) ? Json::parse(toText(value)) : Json();  // null, as for a double
        }
        case Kind::Text:
            return *static_cast<const std::string*>(at);
        case Kind::Word:
            return type.text(at);
        case Kind::Optional:
            if (!type.count(at)) return nullptr;
            // Compares with a fresh element and not with the one in `defaults`, since reading
            // starts from a fresh one too. The temporary from create lives until the call has
            // returned.
            return writeJson(*type.element, type.item(at, 0),
                             defaults ? type.element->create().get() : nullptr);
        case Kind::List: {
            Json list = Json::array();
            // One blank serves for all elements, as each is read back into a newly made one.
            auto blank = defaults ? type.element->create() : nullptr;
            for (std::size_t i = 0, count = type.count(at); i < count; ++i)
                list.push_back(writeJson(*type.element, type.item(at, i), blank.get()));
            return list;
        }
        case Kind::Map: {
            Json map = Json::object();
            type.each(at, [&](const void* key, const void* value) {
                // The key must come out as a JSON text, or get throws. Values are written without
                // defaults, so their fields appear in full.
                map[writeJson(*type.key, key).get<std::string>()] = writeJson(*type.element, value);
            });
            return map;
        }
        case Kind::Record: {
            if (type.text) return type.text(at);
            Json record = type.asList ? Json::array() : Json::object();
            // In list form each field is written, because its position is its only name: leaving
            // one out would shift those behind it. In object form, a speed of 7 against a default
            // of 5 is written, while equal fields are dropped.
            for (auto& f : type.fields) {
                if (type.asList)
                    record.push_back(writeJson(*f.type, part(at, f)));
                else if (!defaults || !sameValue(*f.type, part(at, f), part(defaults, f)))
                    record[std::string(f.name)] = writeJson(*f.type, part(at, f), part(defaults, f));
            }
            return record;
        }
        case Kind::Ref:
            break;
    }
    return nullptr;
}

}
