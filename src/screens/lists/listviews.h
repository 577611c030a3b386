#pragma once
// What a screen offers to the interactor that drives its list, and the button that tells how the list is
// sorted.
#include "core/text/localizationkey.h"
#include "data/roster/rostersorter.h"
#include "ui/element/displays.h"
#include "ui/element/states.h"

namespace Tavik {

class CharacterListElement;
class NewGearListElement;

class ICharacterCardListUI {
public:
    virtual ~ICharacterCardListUI() = default;
    virtual CharacterListElement& characterListView() = 0;
    virtual void handleSortTypeChanged(RosterSorter::SortType sortType) = 0;
};

class IGearListUI {
public:
    virtual ~IGearListUI() = default;
    virtual NewGearListElement& gearListView() = 0;
    virtual void handleGearSortTypeChanged(RosterSorter::SortType sortType) = 0;
};

// The label of a UI/MainBase/Lists/SortButton: a way of sorting, in the player's language.
struct SortLabel : TextElement {
    using TextElement::TextElement;
    void setSortType(auto sortType) {
        setText(LocalizationKey{"ui_sorting_tag_" + stateText(sortType)}.toText());
    }
};

}
