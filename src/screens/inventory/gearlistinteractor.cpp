/*
 * Feeds a gear list view from the armoury and answers taps on its pieces. Changes of the armoury,
 * of the sort type and of a piece in the details popup all end in handleGearsUpdated(), which
 * sorts the records and starts a routine that fills the view. activate() must come first, since
 * without a view that method does nothing.
 */
#include "screens/inventory/gearlistinteractor.h"

#include "core/time/routineexecutor.h"
#include "mainbase/roster/armouryservice.h"
#include "screens/gear/gearinfopopup.h"
#include "screens/router/popups.h"

namespace Tavik {

void GearListInteractor::activate(IGearListUI& view) {
    _view = &view;
    _registrations += MainBaseServices::armoury().armouryChangedEvent().register_(
        [this](const Ptr<ArmouryData>& armoury) { handleGearsUpdated(*armoury); });
    _registrations +=
        view.gearListView().onGearSelectClicked().register_({this, &GearListInteractor::onGearItemSelected});
    _registrations +=
        _sorter.sortTypeChangedEvent.register_({&view, &IGearListUI::handleGearSortTypeChanged});
}

void GearListInteractor::reset() {
    // With the view gone, a details popup that closes later can still call updateGears() without
    // drawing anything. The sorter and the last list are kept.
    _view = nullptr;
    _gearListSetUpRoutine.stop();
    _registrations.unregister();
}

void GearListInteractor::handleGearsUpdated(const List<GearRecord>& gears) {
    if (!_view) return;
    // The argument may be _gears itself, by way of updateGearState(), so it is replaced only once
    // the sorter has returned its result.
    _gears = _sorter.sortGear(gears);
    // A fill that is still running would go on writing older records into the same list.
    _gearListSetUpRoutine.stop();
    _gearListSetUpRoutine =
        RoutineExecutor::instance()->execute(_view->gearListView().setGearRecordList(_gears));
}

void GearListInteractor::handleGearsUpdated(const ArmouryData& armoury) {
    handleGearsUpdated(List<GearRecord>(armoury.gears.begin(), armoury.gears.end()));
}

void GearListInteractor::updateGears() { handleGearsUpdated(*playerSave().armoury); }

void GearListInteractor::nextSortType() {
    _sorter.next();
    updateGearState();
}

void GearListInteractor::onGearItemSelected(int, SquareUIIconElement& icon) {
    // The listener of an earlier popup goes first, so that one closing leads to one refresh.
    _popupRegistrationGroup.unregister();
    if (auto gear = gearRecordOf(icon)) showGearInfoPopup(*gear);
}

// A piece that is locked there changes without a word from the armoury.
void GearListInteractor::showGearInfoPopup(const GearRecord& gearRecord) {
    auto& popup = showMenuPopup<GearInfoPopup>();
    _popupRegistrationGroup += popup.panelHidEvent().registerOnce([this] {
        updateGears();
        _popupRegistrationGroup.unregister();
    });
    popup.setConfirmButton(false);
    popup.showInfo(gearRecord);
}

}
