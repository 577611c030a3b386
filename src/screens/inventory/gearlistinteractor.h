#pragma once
// Keeps a list of all the player's gear sorted and up to date, and opens the details of a piece that is
// tapped. The way of sorting lasts from one activation to the next.
#include "data/roster/gearsorter.h"
#include "mainbase/save/parts/armourydata.h"
#include "screens/lists/gearlist.h"
#include "screens/lists/listviews.h"

namespace Tavik {

class GearListInteractor {
public:
    ~GearListInteractor() { _gearListSetUpRoutine.stop(); }

    void activate(IGearListUI& view);
    void reset();  // until the next activation, nothing is drawn

    // Pieces that tie stay in the order of these.
    void handleGearsUpdated(const List<GearRecord>& gears);
    void handleGearsUpdated(const ArmouryData& armoury);
    void updateGears();                                     // from the save
    void updateGearState() { handleGearsUpdated(_gears); }  // from the list as it is shown
    void nextSortType();

    void onGearItemSelected(int index, SquareUIIconElement& icon);
    void showGearInfoPopup(const GearRecord& gearRecord);

private:
    GearSorter _sorter;
    IGearListUI* _view = nullptr;
    List<GearRecord> _gears;
    RoutineHandle _gearListSetUpRoutine;
    RegistrationGroup _registrations, _popupRegistrationGroup;
};

}
