#pragma once
// A row of the player's items with their counts. Each icon carries its record as the property "itemRecord";
// those that a shorter list does not need are hidden and used again.
#include "mainbase/save/parts/inventorydata.h"
#include "screens/lists/gearlist.h"

namespace Tavik {

class ItemListElement : public UISequence<SquareUIIconElement> {
public:
    using Icon = SquareUIIconElement;
    ItemListElement(Parent parent = {}, std::string_view path = {});

    void setItemList(const List<ItemRecord>& items, int startIndex = 0);
    void updateItem(const CollectionReplaceEvent<ItemRecord>& change);  // nothing for one that is not shown

    Icon& setItem(int index, const std::string& itemId, int count);
    Icon& getItemDisplay(int index);  // reset; beyond the last, a new one
    static void setDisplay(Icon& icon, const std::string& itemId, int count);
    void onItemClick(int index, Icon& icon) { _onItemSelectClicked.fire(index, icon); }

private:
    UIElement _emptyNote{*this, "emptyNote"};
    Ptr<VoSeq<Ptr<Icon>>> _itemSeq;
    VoEvent<int, Icon&> _onItemSelectClicked;
    RegistrationGroup _registrations;
};

}
