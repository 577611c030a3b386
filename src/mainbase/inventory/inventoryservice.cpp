/*
 * Keeps the item counts in the player's save, finding each record by item id. Gains and costs both
 * end in addItem, which stores the new record before it fires the event, so a listener that reads
 * the save finds the count it was told. The static calls for payments go through the registered
 * service.
 */
#include "mainbase/inventory/inventoryservice.h"

namespace Tavik {

static ReactiveCollection<ItemRecord>& items() { return playerSave().inventory->items; }

ItemRecord InventoryService::getItemRecord(const std::string& itemId) {
    if (auto* item = findRow(items(), &ItemRecord::itemId, itemId)) return *item;
    ItemRecord none{itemId, 0};
    // The empty record goes into the save's own collection, so even a check by checkItemSufficient
    // can add a row.
    items().add(none);
    return none;
}

void InventoryService::addItem(const std::string& itemId, int amount) {
    auto* held = findRow(items(), &ItemRecord::itemId, itemId);
    ItemRecord item{itemId, amount + (held ? held->count : 0)};
    storeRow(items(), item);
    _itemChangedEvent.fire(item);
}

bool InventoryService::consumeItem(const std::string& itemId, int costCount) {
    auto* item = findRow(items(), &ItemRecord::itemId, itemId);
    if (!item)
        LogUtil::logWarning("InventoryService.consumeItem(" + itemId + ") : Item not exists");
    else if (item->count < costCount)
        LogUtil::logWarning("InventoryService.consumeItem(ItemRecord) : Item not enough");
    // A negative cost is refused too, since addItem would turn it into a gain. Holding 5 and
    // paying 2 calls addItem with -2 and leaves 3.
    if (!item || item->count < costCount || costCount < 0) return false;
    addItem(itemId, -costCount);
    return true;
}

bool InventoryService::checkItemSufficient(const std::string& itemId, std::int64_t amount,
                                           VoPurchase::MessageType& message) {
    using enum VoPurchase::MessageType;
    bool isSufficient = MainBaseServices::inventory().getItemRecord(itemId).count >= amount;
    message = isSufficient ? Sufficient_Item : InSufficient_Item;
    return isSufficient;
}

bool InventoryService::consumeItemAsCost(const std::string& itemId, int costAmount) {
    return MainBaseServices::inventory().consumeItem(itemId, costAmount);
}

}
