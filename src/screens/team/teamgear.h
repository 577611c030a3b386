#pragma once
// The five places for the gear that the team wears, one for each kind. An empty one is a button that narrows
// the list of the player's gear to its kind.
#include "data/roster/gearinfo.h"
#include "screens/lists/gearlist.h"
#include "ui/element/sequence.h"

namespace Tavik {

class TeamGearListUIElement : public UIElement {
public:
    TeamGearListUIElement(Parent parent = {}, std::string_view path = {});

    IVoEvent<int, SquareUIIconElement&>& teamGearSelectedEvent() { return _teamGearClickedEvent; }
    IVoEvent<>& gearFilterChangedEvent() { return _gearFilterChangedEvent; }
    void initGearIconCallback();  // the icons tell of taps from now on
    void clear();                 // no longer; and both events lose their listeners

    void setGears(const List<GearRecord>& gears);  // of two of a kind, the later
    bool refreshTeamGearOnGearUpdate(const CollectionReplaceEvent<GearRecord>& change);  // whether it is worn

    std::optional<GearType> curGearFilterType() const { return _curGearFilterType; }
    void setCurGearFilterType(std::optional<GearType> gearType);  // the same one again ends it
    bool cancelIfFilerSelected();                                 // whether there was a filter

    StaticUISequence<SquareUIIconElement> teamGears{*this, "teamGears"};
    StaticUISequence<StateButtonElement<ActiveInactiveState>> teamGearFilterButtons{*this,
                                                                                    "teamGearFilterButtons"};

private:
    void showInSlot(int slot, const GearRecord& gear);

    std::optional<GearType> _curGearFilterType;
    VoEvent<int, SquareUIIconElement&> _teamGearClickedEvent;
    VoEvent<> _gearFilterChangedEvent;
    RegistrationGroup _gearSelectReg;
};

}
