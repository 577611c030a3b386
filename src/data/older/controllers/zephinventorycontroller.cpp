/*
 * Keeps the stackable items in one set keyed by kind and template, and derives from it a map for
 * each kind, keyed by template alone. Reads go through those maps; a write replaces the whole item
 * in the set, and the maps follow. Asking for an energy may first call the energy controller,
 * which writes its new amount back through setStackableItemAmount.
 */
#include "data/older/controllers/zephinventorycontroller.h"

#include "data/older/controllers/controllerinfos.h"
#include "data/older/controllers/zephenergycontroller.h"
#include "data/older/gameitemfactory.h"
#include "reactive/older/casted.h"
#include "reactive/older/filtered.h"
#include "reactive/older/reindexed.h"

namespace ZephGameEngine {

using Item = Ptr<StackableItem>;

ZephInventoryController& ZephInventoryController::instance() {
    static auto* const instance = new ZephInventoryController;
    return *instance;
}

template <class Table> static bool isListedIn(const StackableItem& item) {
    return Table::manager().containsKey(item.templateId);
}

static auto makeValidators() {
    OrderedMap<std::string, ZephInventoryController::Validator> validators;
    validators.add(CurrencyItem::TYPE, isListedIn<ZephCurrencyInfo>);
    validators.add(EnergyItem::TYPE, isListedIn<ZephEnergyInfo>);
    return validators;
}

// The last two members call getStackableMap, which needs _stackables and _stackableMaps to be
// built by then. Members are built in the order of their declaration in the class, whatever the
// order of this list.
ZephInventoryController::ZephInventoryController()
    : inventorySet(makePtr<observable::KeyedSet<std::string, Ptr<InventoryItem>>>(
          [](const Ptr<InventoryItem>& item) { return item->itemId; })),
      validators(makeValidators()),
      _stackables(makePtr<observable::KeyedSet<std::string, Item>>(
          [](const Item& item) { return item->uniqueKey(); })),
      currencyMap(observable::CastedMapExtension::castToCovariant<CurrencyItem>(
          *getStackableMap(CurrencyItem::TYPE))),
      energyMap(
          observable::CastedMapExtension::castToCovariant<EnergyItem>(*getStackableMap(EnergyItem::TYPE))) {}

Ptr<ZephInventoryController::ItemMap<StackableItem>> ZephInventoryController::getStackableMap(
    const std::string& itemType) {
    auto& map = _stackableMaps.obtain(itemType);
    if (!map) {
        auto ofType = observable::FilteredMapExtension::filterBy(
            *_stackables, [itemType](const Item& item) { return item->enforcedType() == itemType; });
        // The template is enough as a key within one kind, as the key in the set is kind, "-" and
        // template: "energy-stamina" becomes "stamina" here.
        map = observable::ReIndexedMapExtension::reIndexBy(*ofType,
                                                           [](const Item& item) { return item->templateId; });
    }
    return map;
}

Item ZephInventoryController::tryGetStackableItem(const std::string& itemType,
                                                  const std::string& templateId) {
    return getStackableMap(itemType)->find(templateId).value_or(nullptr);
}

int ZephInventoryController::getStackableItemAmount(const std::string& type, const std::string& templateId,
                                                    bool updateEnergy) {
    // The update may put a new item in place of the old one, so the item is looked up only
    // afterwards.
    if (updateEnergy && type == EnergyItem::TYPE) ZephEnergyController::instance().updateEnergy(templateId);
    Item item = tryGetStackableItem(type, templateId);
    return item ? item->amount : 0;
}

void ZephInventoryController::setStackableItemAmount(const std::string& type, const std::string& templateId,
                                                     int amount) {
    // The new item has the same unique key as the old one and so takes its place. A kind without a
    // creator throws.
    _stackables->upsert(GameItemFactory::createStackable(type, templateId, amount));
}

}
