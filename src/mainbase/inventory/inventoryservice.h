#pragma once
// Counts, adds and takes items. It never saves: who changes something here does that.
#include "mainbase/purchase/messagetype.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class InventoryService : public IMainBaseService {
public:
    IVoEvent<ItemRecord>& itemChangedEvent() { return _itemChangedEvent; }  // tells the new record

    // An item that the player never had gets a record with a count of 0.
    ItemRecord getItemRecord(const std::string& itemId);
    void addItem(const std::string& itemId, int amount);  // any amount, also a negative one
    // False, and a warning in the log, when there are too few.
    bool consumeItem(const std::string& itemId, int costCount);

    // For payments.
    static bool checkItemSufficient(const std::string& itemId, std::int64_t amount,
                                    VoPurchase::MessageType& message);
    static bool consumeItemAsCost(const std::string& itemId, int costAmount);

private:
    VoEvent<ItemRecord> _itemChangedEvent;
};

}
