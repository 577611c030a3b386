/*
 * Holds the items as rows of id and count, in a collection that others fill directly.
 */
#pragma once
// The items that the player owns: blueprints, tickets, materials.
#include "mainbase/save/parts/rows.h"

namespace Tavik {

struct ItemRecord {
    std::string itemId;
    std::int32_t count = 0;

    bool isValid() const { return !itemId.empty() && count > 0; }

    // The id alone makes two rows equal, whatever their counts; hash has to use the same field.
    bool operator==(const ItemRecord& o) const { return itemId == o.itemId; }
    std::size_t hash() const { return std::hash<std::string>()(itemId); }
    void fields(FieldList& f) { f("itemId", itemId)("count", count); }
};

struct InventoryData {
    ReactiveCollection<ItemRecord> items;

    InventoryData() = default;
    explicit InventoryData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;
};
using IInventoryData = InventoryData;

}
