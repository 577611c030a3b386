/*
 * Appends JSON to one growing string by walking a type description: write picks the form by kind
 * and calls itself for list items, optionals and fields. No flag or counter tracks commas;
 * separate reads the need for one off the end of the text, so it has to run before an item or key
 * is appended.
 */
#include "core/serializationwriter.h"

#include <fmt/format.h>

#include "core/decimal.h"

namespace Tavik {

using runtime::Kind, runtime::Type;

// In the shortest form that reads back as the same number.
static void appendNumber(std::string& text, auto number) {
    // Room for a 64-bit integer (at most 20 characters) and for the shortest form of a double (at
    // most 24).
    char digits[32];
    text.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

void SerializationWriter::write(const Type& type, const void* at) {
    // JSON has no NaN or infinity, so these become null.
    auto writeFraction = [&](auto number) {
        std::isfinite(number) ? appendNumber(_text, number) : writeNull();
    };
    switch (type.kind) {
        case Kind::Bool:
            _text += *static_cast<const bool*>(at) ? "true" : "false";
            break;
        case Kind::Int:
        case Kind::Enum:
            if (type.isSigned) return appendNumber(_text, readInteger(type, at));
            return appendNumber(_text, static_cast<std::uint64_t>(readInteger(type, at)));
        case Kind::Float:
            if (type.size == sizeof(float)) return writeFraction(*static_cast<const float*>(at));
            return writeFraction(*static_cast<const double*>(at));
        case Kind::Text:
            return writeQuoted(*static_cast<const std::string*>(at));
        case Kind::Word:
            // A Decimal goes out without quotes, as a number. The test compares addresses, so it
            // relies on typeOf giving the same object each time.
            if (&type != &runtime::typeOf<Decimal>()) return writeQuoted(type.text(at));
            _text += type.text(at);
            break;
        case Kind::Optional:
            return type.count(at) ? write(*type.element, type.item(at, 0)) : writeNull();
        case Kind::List:
            _text += '[';
            for (std::size_t i = 0, count = type.count(at); i < count; ++i) {
                separate();
                write(*type.element, type.item(at, i));
            }
            _text += ']';
            break;
        case Kind::Record:
            _text += '{';
            writeFields(type, at);
            _text += '}';
            break;
        default:
            throw NotSupportedException(formatText("A field of the type {0} cannot be saved.", type.name));
    }
}

void SerializationWriter::writeFields(const Type& type, const void* at) {
    for (auto& field : type.fields) {
        writeKey(field.name);
        write(*field.type, static_cast<const char*>(at) + field.offset);
    }
}

void SerializationWriter::writeKey(std::string_view key) {
    separate();
    writeQuoted(key);
    _text += ':';
}

void SerializationWriter::writeQuoted(std::string_view text) {
    auto isSpecial = [](unsigned char c) { return c < ' ' || c == '"' || c == '\\'; };
    _text += '"';
    while (true) {
        std::size_t plain = std::ranges::find_if(text, isSpecial) - text.begin();
        _text += text.substr(0, plain);
        if (plain == text.size()) break;
        _text += fmt::format("\\u{:04x}", int(text[plain]));
        text.remove_prefix(plain + 1);
    }
    _text += '"';
}

// No comma follows a bare [, but one follows [1. A brace inside a text cannot mislead this, as the
// closing quote stands last. The text must not be empty here.
void SerializationWriter::separate() {
    if (_text.back() != '{' && _text.back() != '[') _text += ',';
}

}
