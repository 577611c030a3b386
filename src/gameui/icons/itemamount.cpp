/*
 * Shows the icon of a cost and how much of it the player has. set() chooses the icon, then
 * registers with the wallet or the inventory, writes the amount at once and writes it again at
 * each matching change. All registrations share one group that is emptied before a new source is
 * followed, so two sources do not write the same amount.
 */
#include "gameui/icons/itemamount.h"

#include "core/text/numberextension.h"
#include "data/roster/iteminfo.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using VoProduct::CostType;

void ItemIconImage::setIcon(CostType itemType, const std::string& itemId) {
    switch (itemType) {
        case CostType::SoftCurrency:
            return setSpriteName("Common-icon-coin");
        case CostType::HardCurrency:
            return setSpriteName("Common-icon-gem");
        case CostType::IAP:
            return;
        case CostType::Item:
            return SetItemIcon(itemId);
        case CostType::Ads:
            return setSpriteName("Common-icon-ads");
        case CostType::DailyClick:
            return setSpriteName("");
        default:
            throw ArgumentOutOfRangeException("itemType");
    }
}

void ItemIconImage::SetItemIcon(const std::string& itemId) {
    // The lookup can give an empty entry, which becomes an empty sprite name.
    auto& item = ItemInfo::manager().get(itemId);
    setSpriteName(item ? item->iconPath : "");
}

void ItemAmountUIElement::set(CostType newType, const std::string& newId) {
    // The old registration ends before `id` changes, because the handler of an item compares with
    // that member and would start to answer for the new item.
    reset();
    type = newType;
    id = newId;
    icon.setIcon(type, id);
    if (type == CostType::SoftCurrency) setCurrencyAmount(Currency::GOLD);
    if (type == CostType::HardCurrency) setCurrencyAmount(Currency::GEMS);
    if (type == CostType::Item) followItem();
}

// Can be called without set(), so it ends the earlier registration itself. A key other than GOLD
// or GEMS stops there and leaves the last amount standing.
void ItemAmountUIElement::setCurrencyAmount(int currencyKey) {
    reset();
    if (currencyKey == Currency::GOLD) followCurrency(Currency::GOLD, Currency::PAID_GOLD);
    if (currencyKey == Currency::GEMS) followCurrency(Currency::GEMS, Currency::PAID_GEMS);
}

// Short at first, and with every digit once it has changed.
void ItemAmountUIElement::followCurrency(int freeKey, int paidKey) {
    // The amount covers the free and the paid key together while a change names one of them, so
    // the wallet is asked for the total again. Both keys are captured by value, as the handler
    // outlives this call.
    auto total = [=] { return MainBaseServices::wallet().getTotalCurrencyOf(freeKey, paidKey); };
    _registrationGroup +=
        MainBaseServices::wallet().currencyChangedEvent().register_([=, this](const CurrencyRecord& changed) {
            if (changed.key == freeKey || changed.key == paidKey) setProperty("amount", toText(total()));
        });
    setProperty("amount", NumberExtension::toDisplayString(total()));
}

void ItemAmountUIElement::followItem() {
    InventoryService& inventory = MainBaseServices::inventory();
    // The changed record brings the item's new count, so the inventory is asked just once, for the
    // first amount.
    _registrationGroup += inventory.itemChangedEvent().register_([this](const ItemRecord& changed) {
        if (changed.itemId == id) setProperty("amount", toText(changed.count));
    });
    setProperty("amount", toText(inventory.getItemRecord(id).count));
}

}
