#pragma once
// All that a light icon shows, as one value. Each is published under the name of its type.
#include <functional>
#include <optional>

#include "core/names.h"

namespace Tavik {

enum class GearType : std::int32_t;

struct SquareIconDisplayInfo_Item {
    MEMBER_ENUM(IconSlotType, std::uint8_t, Item, Character);
    using PictureLoader = std::function<Future<Ptr<Sprite>>()>;

    std::string iconName = {};
    std::optional<int> quantity = {};  // none: no count is shown
    int mainGrade = 0;                 // one digit, or a GameStyle::ColorState
    std::optional<int> subGrade = {};
    std::optional<GearType> gearType = {};
    std::string rarity = {};  // "S" or "R", of gear and characters
    IconSlotType iconSlot = IconSlotType::Item;
    PictureLoader iconAsyncFn = {};  // of a character without an `iconName`
};

// Views take these two as well, and show nothing of them.
struct SquareIconDisplayInfo_Character {};
struct SquareGearDisplayInfo_Gear {
    std::string gearIconName;
    std::optional<int> quality, level;
    std::optional<GearType> gearType;
};

}
