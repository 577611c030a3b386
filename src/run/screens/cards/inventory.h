#pragma once
// The weapons or the supplies of the team, as a grid of cards in rows of three. It shows at least six places.
#include "run/screens/cards/itemcard.h"

namespace Tavik {

class InventoryCardUI : public DungeonItemCardUIBase {
public:
    InventoryCardUI() { setEmpty(); }

    UIElement emptyBgObj{*this, "emptyBgObj"};
    ButtonElement button{*this, ""};

    void setEmpty();
    void setActive() { setFilled(true); }

private:
    void setFilled(bool isFilled);
};

class EquipmentInventoryUI : public StaticUISequence<InventoryCardUI> {
public:
    EquipmentInventoryUI(Parent parent, std::string_view path);

    VoEvent<const IEquipmentLevelInfo*> skillSelected;  // a card has been tapped

    void setDisplay(const List<DungeonItemCardUIBase::DisplayDesc>& equipmentDisplay);
    void resetSeqSize(int size) { initSequence(size); }
    void resetScroll() { setProperty("posY", 1.0f); }
};

}
