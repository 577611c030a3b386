#pragma once
// The engine's own inventory: one amount for each kind and template, and a live map for each kind.
#include "data/older/gameitem.h"
#include "reactive/older/map.h"

namespace ZephGameEngine {

namespace observable = ZephEngine::observable;

class ZephInventoryController {
public:
    template <class T> using ItemMap = observable::Map<std::string, Ptr<T>>;  // by template

    static ZephInventoryController& instance();

    // All items of a kind; the same map with each call.
    Ptr<ItemMap<StackableItem>> getStackableMap(const std::string& itemType);
    // Empty when there is none.
    Ptr<StackableItem> tryGetStackableItem(const std::string& itemType, const std::string& templateId);

    // 0 when there is none. With `updateEnergy`, an energy first gets what has grown again until now.
    int getStackableItemAmount(const std::string& type, const std::string& templateId, bool updateEnergy);
    void setStackableItemAmount(const std::string& type, const std::string& templateId, int amount);

    // The single pieces, by their `itemId`.
    const Ptr<observable::KeyedSet<std::string, Ptr<InventoryItem>>> inventorySet;

    // For each kind: whether its table knows the item.
    using Validator = std::function<bool(const StackableItem&)>;
    const OrderedMap<std::string, Validator> validators;

private:
    ZephInventoryController();

    Ptr<observable::KeyedSet<std::string, Ptr<StackableItem>>> _stackables;  // by unique key
    OrderedMap<std::string, Ptr<ItemMap<StackableItem>>> _stackableMaps;

public:  // views of what stands above, so they are made after it
    const Ptr<ItemMap<CurrencyItem>> currencyMap;
    const Ptr<ItemMap<EnergyItem>> energyMap;
};

}
