#pragma once
// The stored form of an entry of the save: named texts, each the JSON of one part, in one BSON document, as
// Base64.
#include "basics/json.h"
#include "basics/names.h"

namespace Tavik {

class SerializationInfo;

class SaveDocument {
public:
    // Throws SaveFormatException for what is no Base64, SerializationException for what is no BSON.
    static SaveDocument decode(std::string_view stored);
    std::string encode() const;

    void add(std::string name, std::string text) { _texts.add(std::move(name), std::move(text)); }
    bool has(std::string_view name) const { return _texts.contains(name); }
    // Empty for a null. Throws SerializationException when there is no such element, or it is no text.
    const std::string& text(std::string_view name) const;

    // The record that the element holds as JSON; none when it is missing or says "null". Throws
    // SerializationException for what is no JSON, and what the record's reading constructor throws.
    template <class Record> Ptr<Record> read(std::string_view name) const {
        Ptr<Record> record;
        readEntries(name, [&](const SerializationInfo& info) { record = makePtr<Record>(info); });
        return record;
    }

    // Whether some of this document is missing in `rewritten`, which was written from what could be read of
    // it: a value had the wrong type and gave way to a default, or rows or members were left out.
    bool losesContentIn(const SaveDocument& rewritten) const;

private:
    void readEntries(std::string_view name, const std::function<void(const SerializationInfo&)>& read) const;

    OrderedMap<std::string, std::optional<std::string>> _texts;  // none: an element of another type
};

}
