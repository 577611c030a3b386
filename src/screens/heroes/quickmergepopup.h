#pragma once
// All merges of equal heroes that could be made at once, each with a switch that leaves it out.
#include "mainbase/roster/charactermerges.h"
#include "screens/lists/charactercard.h"
#include "screens/parts/confirmationpopup.h"
#include "ui/element/sequence.h"

namespace Tavik {

class CharacterQuickMergeListItem : public UIElement {
public:
    explicit CharacterQuickMergeListItem(int index);

    void setCoreCharacter(const CharacterRecord& characterRecord);
    void setMaterialCharacters(const CharacterRecord& first, const CharacterRecord& second);
    bool isToggleOn() const { return _toggle.currentValue(); }

    const int index;  // its place among the rows

private:
    StateControlElement<int> _rarity{*this, "rarity"};  // the main grade that the core will reach
    CharacterListCardUI _core{*this, "coreCharacter"};
    StaticUISequence<CharacterListCardUI> _materials{*this, "materialCharacters"};
    ToggleElement _toggle{*this, "toggle"};
};

class CharacterQuickMergePopup final : public ConfirmationPopup {
public:
    void hidePanel() override;  // and drops the rows

    void clearItems() { detailListSeq.clearSequence(); }
    void addItem(const CharacterMergeSet& set);

    StaticUISequence<CharacterQuickMergeListItem> detailListSeq{*this, "detailList"};
};

}
