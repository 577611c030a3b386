#pragma once
// What lies on the battlefield to be collected.
#include "data/table/infomanager.h"

namespace Tavik {

NAMED_ENUM(PickupItemType, std::int32_t, None, Exp, Gold,
           Food,      // its value is in percent of all health
           Treasure,  // 1: a chest of items, 2: a chest of gold
           Magnet, UltCharger, Anvil,
           Material,  // made by the battle: draws `value` times from the reward box that is its id
           SupportCharacter, );

// The battle also makes some of its own, for what a monster drops.
struct PickupsInfo : ConfigInfo<std::string, PickupsInfo> {
    static constexpr std::string_view DATA_PREFIX = "Dungeon/PickupsInfo";
    class Manager;
    std::string pickupId, assetPath, iconPath;
    bool dropRateByLuck = false;   // not read
    std::int32_t rarity = 0;       // its weight among the drops of a map object
    std::int32_t unlockLevel = 0;  // of the character, before which map objects don't drop it
    PickupItemType type{};
    std::int32_t value = 0;
    LocalizationKey name;

    // What it gives, in the player's language; empty for most types.
    std::string desc() const;

    const std::string& _key() const { return pickupId; }
    void fields(FieldList& f) {
        f("pickupId", pickupId)("assetPath", assetPath)("iconPath", iconPath);
        f("dropRateByLuck", dropRateByLuck)("rarity", rarity)("unlockLevel", unlockLevel);
        f("type", type)("value", value)("name", name);
    }
};

class PickupsInfo::Manager : public ConfigInfoManager<std::string, PickupsInfo> {
public:
    // All that gives experience, the largest value first. The last one serves what the others are too small
    // for.
    List<Info<PickupsInfo>> cacheExpInfos;

protected:
    void onLoadComplete() override;
};

}
