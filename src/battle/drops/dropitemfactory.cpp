/*
 * Makes dropped items from pooled templates and gives them back once they are collected. Each item
 * is listed by its type, and experience orbs are also indexed by their rounded cell, so a caller
 * can find the one lying there. A pickup comes in through pickedUpItem, which applies the item and
 * then has returnItem take it off the lists and recycle it.
 */
#include "battle/drops/dropitemfactory.h"

#include "battle/battlescoped.h"
#include "battle/drops/pickupsystem.h"
#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

using Item = DropItemFactory::Item;
using Pool::TemplatePoolManager;

// "exp_9_-4". Short enough to need no memory of its own.
static std::string keyOf(Vec2 cell) {
    // Rounds to the nearest whole number, so (9.4, -3.6) and (9, -4) share one key.
    return "exp_" + std::to_string(std::lround(cell.x)) + '_' + std::to_string(std::lround(cell.y));
}

DropItemFactory& DropItemFactory::instance() {
    static auto& ofTheBattle = *new BattleScoped<DropItemFactory>([](auto& it) { it.clear(); });
    return *ofTheBattle;
}

void DropItemFactory::initialize() {
    for (auto& row : PickupsInfo::manager().values())
        TemplatePoolManager::preloadAsset<DropItemSceneObject>(row->assetPath, 1, false, false);
    clear();
}

void DropItemFactory::clear() {
    // The member is emptied before the walk, so a recycle that leads back here cannot change the
    // lists being walked.
    for (auto& [type, items] : std::exchange(_dropItemSceneObject, {}))
        for (auto& item : items)
            if (item) item->recycle();
    _expSceneObjects.clear();
}

Item DropItemFactory::createDropItem(const std::string& id, const PickupsInfo& info) {
    static const Callback<Item, Ref<Unit>> onArrival = &pickedUpItem;
    Item item = TemplatePoolManager::getTemplateInstance<DropItemSceneObject>(info.assetPath);
    if (!item) return {};
    item->initialize(id, info.type, info.value);
    item->registerPickUpEvent(onArrival);
    getItemListByType(info.type).push_back(item);
    return item;
}

Item DropItemFactory::createExpSceneObject(Vec2 cell, const PickupsInfo& info) {
    // The key of the cell is also the item's id, by which returnItem finds the index entry again.
    Item orb = createDropItem(keyOf(cell), info);
    if (orb) tryAddExpSceneObject(cell, orb);
    return orb;
}

bool DropItemFactory::tryGetExpSceneObject(Vec2 cell, Item& ret) const {
    auto found = _expSceneObjects.find(keyOf(cell));
    ret = found != _expSceneObjects.end() ? found->second : nullptr;
    return bool(ret);
}

bool DropItemFactory::tryAddExpSceneObject(Vec2 cell, const Item& item) {
    // A cell that is taken keeps its earlier orb, and the answer is false.
    return _expSceneObjects.emplace(keyOf(cell), item).second;
}

void DropItemFactory::pickedUpItem(const Item& item, const Ref<Unit>& collector) {
    // Without a valid collector the item stays listed and is not recycled.
    if (!collector || !collector->entity.isValid()) return;
    ScopeGuard putBack(
        [&] { instance().returnItem(item); });  // whatever a listener throws, or it lies for ever
    PickupSystem::applyPickupItem(item->type, item->quantity, collector);
}

void DropItemFactory::returnItem(Item item) {
    if (!item) return;
    auto& items = getItemListByType(item->type);
    auto place = std::ranges::find(items, item);
    // An item that is not listed was already returned, so a repeated call does not recycle it
    // twice.
    if (place == items.end()) return;
    items.erase(place);
    if (item->type == PickupItemType::Exp) _expSceneObjects.erase(item->pickupId);
    item->recycle();
}

}
