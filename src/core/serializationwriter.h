#pragma once
// Writes saved records as compact JSON, which a SerializationInfo reads back. It makes the text directly,
// without a tree in between, since the player's save is written after every change.
//
// A record is written by its list of fields, unless it has a form of its own:
//
//   void GetObjectData(SerializationWriter& w) const { w.fieldsOf(*this)("isValid", isValid()); }
//
// Whatever holds such a record needs a GetObjectData too: a list of fields does not look for one.
// Enumerations are written as numbers.
#include <ranges>

#include "basics/names.h"

namespace Tavik {

class SerializationWriter {
public:
    template <class T> static std::string textOf(const T& value) {
        SerializationWriter writer;
        writer.write(value);
        return std::move(writer._text);
    }

    // One member of the record that is being written.
    template <class T> SerializationWriter& operator()(std::string_view key, const T& value) {
        writeKey(key);
        write(value);
        return *this;
    }
    // The same, with a null in place of an empty text or list.
    template <class T> SerializationWriter& orNull(std::string_view key, const T& value) {
        return value.empty() ? (*this)(key, std::optional<int>()) : (*this)(key, value);
    }
    // A member for each field of the record.
    template <class T> SerializationWriter& fieldsOf(const T& record) {
        writeFields(runtime::typeOf<T>(), &record);
        return *this;
    }

private:
    template <class T> void write(const T& value) {
        if constexpr (requires { value.GetObjectData(*this); }) {
            _text += '{';
            value.GetObjectData(*this);
            _text += '}';
        } else if constexpr (requires { *value; }) {
            value ? write(*value) : writeNull();
        } else if constexpr (requires { typename T::mapped_type; }) {
            _text += '{';
            for (auto [key, item] : value) (*this)(toText(key), item);
            _text += '}';
        } else if constexpr (std::ranges::range<T> && !std::is_same_v<T, std::string>) {
            _text += '[';
            for (auto& item : value) {
                separate();
                write(item);
            }
            _text += ']';
        } else {
            write(runtime::typeOf<T>(), &value);
        }
    }

    void write(const runtime::Type& type, const void* at);
    void writeFields(const runtime::Type& type, const void* at);
    void writeKey(std::string_view key);
    void writeQuoted(std::string_view text);
    void writeNull() { _text += "null"; }
    void separate();  // a comma, unless this is the first in its list or record

    std::string _text;
};

}
