#pragma once
// A VoMap that can be saved: as two arrays, "keys" and "values", in which the same place belongs together.
//
//   Json saved = toJson(scores.GetObjectData());
//   StoredVoMap<std::string, int> again{SerializationInfo(saved)};
#include "core/serializationinfo.h"
#include "reactive/observable/map.h"

namespace Tavik {

template <class K, class V> class StoredVoMap : public VoMap<K, V> {
public:
    struct Arrays {
        List<K> keys;
        List<V> values;
        void fields(FieldList& f) { f("keys", keys)("values", values); }
    };

    using VoMap<K, V>::VoMap;
    // Empty when an array is missing or null. Throws when a key stands twice or has no value.
    explicit StoredVoMap(const SerializationInfo& info) : VoMap<K, V>(entriesIn(info)) {}

    Arrays GetObjectData() const {
        Arrays stored;
        for (auto [key, value] : *this) {
            stored.keys.push_back(key);
            stored.values.push_back(value);
        }
        return stored;
    }

private:
    static OrderedMap<K, V> entriesIn(const SerializationInfo& info) {
        Arrays stored;
        try {
            if (!info.read("keys", stored.keys) || !info.read("values", stored.values)) return {};
        } catch (const SerializationException&) {
            return {};
        }
        OrderedMap<K, V> entries;
        for (int i = 0; i < std::ssize(stored.keys); ++i) entries.add(stored.keys[i], stored.values[i]);
        return entries;
    }
};

}
