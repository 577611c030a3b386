/*
 * Shows item records in a row of icons that are made on demand and kept for reuse. Filling and
 * updating both go through `setItem`, which resets or creates the icon, then sets its content and
 * enables it.
 */
#include "screens/lists/itemlist.h"

namespace Tavik {

ItemListElement::ItemListElement(Parent parent, std::string_view path)
    : UISequence(parent, path), _itemSeq(makePtr<VoSeq<Ptr<Icon>>>()) {
    setSequence(_itemSeq);
}

void ItemListElement::setItemList(const List<ItemRecord>& items, int startIndex) {
    _emptyNote.setEnabled(items.empty());
    for (int position = startIndex; auto& item : items)
        setItem(position++, item.itemId, item.count).setProperty("itemRecord", item);
    // From index 0, three items on five icons leave positions 3 and 4 to hide. Their record is
    // blanked too, or `updateItem` could match the old one and show the icon again.
    for (int position = int(items.size()); position < Count(); ++position) {
        (*this)[position]->setEnabled(false);
        (*this)[position]->setProperty("itemRecord", ItemRecord());
    }
}

void ItemListElement::updateItem(const CollectionReplaceEvent<ItemRecord>& change) {
    for (int position = 0; position < Count(); ++position)
        if ((*this)[position]->getProperty<ItemRecord>("itemRecord") == change.oldItem)
            setItem(position, change.oldItem.itemId, change.newItem.count);
}

SquareUIIconElement& ItemListElement::setItem(int index, const std::string& itemId, int count) {
    Icon& icon = getItemDisplay(index);
    icon.setIndex(index);
    setDisplay(icon, itemId, count);
    return icon;
}

SquareUIIconElement& ItemListElement::getItemDisplay(int index) {
    if (index < Count()) {
        (*this)[index]->resetView();
        return *(*this)[index];
    }
    auto icon = makePtr<Icon>(index);
    // The index can be captured by value because this class only appends icons and never moves
    // them.
    _registrations +=
        icon->onSelectClicked().register_([this, index](Icon& tapped) { onItemClick(index, tapped); });
    _itemSeq->add(icon);
    return *icon;
}

void ItemListElement::setDisplay(Icon& icon, const std::string& itemId, int count) {
    icon.setItem(itemId, count);
    // Undoes the hiding of an icon left over from a shorter list.
    icon.setEnabled(true);
}

}
