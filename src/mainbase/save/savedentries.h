#pragma once
// How the parts of the save read their entries, beside the tolerant readers of core/serializationinfo.h.
#include "core/serializationinfo.h"
#include "core/serializationwriter.h"

namespace Tavik {

// The two kinds of damage after which the game starts a new player: the entry is no Base64, or a number of a
// part is none. Every other failure reaches who asked for the save.
struct SaveFormatException : FormatException {
    using FormatException::FormatException;
};

namespace SavedEntries {

// Empty when the entry is missing or null. Throws when it is no list, or a row cannot be read.
template <class Row> List<Row> readRows(const SerializationInfo& info, std::string_view key) {
    List<Row> rows;
    if (info.has(key)) info.read(key, rows);
    return rows;
}

// A missing entry is logged and gives the default; a null gives 0.
template <class Number>
Number readNumber(const SerializationInfo& info, std::string_view key, Number defaultValue) {
    try {
        return SerializationInfoExtension::tryGet(info, key, defaultValue);
    } catch (const FormatException& error) {
        throw SaveFormatException(error.message());
    }
}

}

}
