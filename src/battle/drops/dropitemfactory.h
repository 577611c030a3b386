#pragma once
// Owns all that lies on the battlefield: takes it from the pools, and when it has been collected lets it take
// effect and puts it back. An orb of experience is also found by its cell, so that it can grow.
//
//   auto chest = DropItemFactory::instance().createDropItem(row->pickupId, *row);
//   chest->transform().setAt(place);
#include <map>
#include <unordered_map>

#include "battle/drops/dropitemsceneobject.h"
#include "battle/entities/componentmemory.h"

namespace Tavik {

class DropItemFactory {
public:
    using Item = Ref<DropItemSceneObject>;
    static DropItemFactory& instance();

    // Begins to load the templates of all rows of the table.
    void initialize();
    // All goes back to its pool.
    void clear();

    List<Item>& getItemListByType(PickupItemType type) { return _dropItemSceneObject[type]; }
    const List<Item>& getAllExpItems() { return getItemListByType(PickupItemType::Exp); }

    // The caller puts it in its place. Both throw NotInitializedException while the template is not loaded.
    Item createDropItem(const std::string& id, const PickupsInfo& info);
    Item createExpSceneObject(Vec2 cell, const PickupsInfo& info);

    bool tryGetExpSceneObject(Vec2 cell, Item& ret) const;
    // False when the cell has one.
    bool tryAddExpSceneObject(Vec2 cell, const Item& item);

    // Nothing for a collector who has left the battle.
    static void pickedUpItem(const Item& item, const Ref<Unit>& collector);
    // Nothing for an item that it does not hold.
    void returnItem(Item item);

private:
    std::map<PickupItemType, List<Item>> _dropItemSceneObject;
    std::pmr::unordered_map<std::string, Item> _expSceneObjects{componentMemory()};
};

}
