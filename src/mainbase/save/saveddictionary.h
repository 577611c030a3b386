#pragma once
// A dictionary is saved as two lists side by side: "NAME_key" and "NAME_value".
#include "mainbase/save/savedentries.h"
#include "reactive/dictionary.h"

namespace Tavik::SavedEntries {

// Adds nothing unless both are lists. Throws when a key has no value or stands twice.
template <class Value> void readDictionary(const SerializationInfo& info, const std::string& name,
                                           ReactiveDictionary<std::string, Value>& dictionary) {
    if (!info.hasList(name + "_key") || !info.hasList(name + "_value")) return;
    auto keys = readRows<std::string>(info, name + "_key");
    auto values = readRows<Value>(info, name + "_value");
    for (std::size_t i = 0; i < keys.size(); ++i) {
        if (i >= values.size() || isNull(values[i]))
            throw SerializationException(formatText("{0} has no value for \"{1}\".", name, keys[i]));
        dictionary.add(keys[i], values[i]);
    }
}

template <class Value> void writeDictionary(SerializationWriter& w, const std::string& name,
                                            const ReactiveDictionary<std::string, Value>& dictionary) {
    w(name + "_key", dictionary.keys())(name + "_value", dictionary.values());
}

}
