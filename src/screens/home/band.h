#pragma once
// The player's heroes as they wait on the hill of the home page: the leader, and at his sides the first two
// who support him. Its view is UI/MainBase/Parts/Clearing.
#include "data/records/characterrecord.h"
#include "gameui/cards/chibicard.h"

namespace Tavik {

class BandElement final : public UIElement {
public:
    using UIElement::UIElement;

    // Empty records stand for nobody.
    void setLeader(const CharacterRecord& leader);
    void setSupports(const List<CharacterRecord>& supports);

private:
    ChibiCardElement _leader{*this, "leader"}, _left{*this, "left"}, _right{*this, "right"};
};

}
