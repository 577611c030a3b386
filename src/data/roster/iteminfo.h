#pragma once
// What the player collects besides currencies and gear.
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(ItemType, std::int32_t, None, Material, Blueprint, Ticket);

struct ItemInfo : ConfigInfo<std::string, ItemInfo> {
    static constexpr std::string_view DATA_PREFIX = "ItemInfo";
    std::string itemId, displayName, iconPath;
    ItemType type{};
    std::int32_t grade = 0;    // as gear has it; the icon shows it as a frame
    List<std::string> params;  // not read

    const std::string& _key() const { return itemId; }
    void fields(FieldList& f) {
        f("itemId", itemId)("displayName", displayName)("iconPath", iconPath);
        f("type", type)("grade", grade)("params", params);
    }
};

}
