/*
 * Shows the worn gear by kind, with the number of a GearType serving as the slot's index. Whole
 * lists and single changes both end in showInSlot, which decides between icon and filter button.
 * Taps on icons pass from initGearIconCallback until clear.
 */
#include "screens/team/teamgear.h"

namespace Tavik {

// Relies on Shoes being the last kind and on numbers without gaps from 0: with Shoes at 4 there
// are five slots.
constexpr int SLOTS = int(GearType::Shoes) + 1;

TeamGearListUIElement::TeamGearListUIElement(Parent parent, std::string_view path) : UIElement(parent, path) {
    for (int slot = 0; slot < SLOTS; ++slot) {
        teamGears.addElement(slot);
        auto& button = teamGearFilterButtons.addElement();
        button.setCurrentState(ActiveInactiveState::inactive);
        button.setLeftClick([this, slot] { setCurGearFilterType(GearType(slot)); });
    }
    setGears({});
}

void TeamGearListUIElement::initGearIconCallback() {
    // Without this a second call would report each tap twice.
    _gearSelectReg.unregister();
    for (auto& icon : teamGears)
        _gearSelectReg += icon.onSelectClicked().register_([this](SquareUIIconElement& tapped) {
            if (enabled()) _teamGearClickedEvent.fire(tapped.index, tapped);
        });
}

void TeamGearListUIElement::clear() {
    _gearSelectReg.unregister();
    _teamGearClickedEvent.clear();
    _gearFilterChangedEvent.clear();
}

void TeamGearListUIElement::setGears(const List<GearRecord>& gears) {
    List<GearRecord> worn(SLOTS);
    for (auto& gear : gears)
        if (auto info = gear.isValid() ? GearInfo::manager().get(gear.gearId) : nullptr)
            worn[int(info->type)] = gear;
    // Goes through the empty slots too, so that gear taken off disappears.
    for (int slot = 0; slot < SLOTS; ++slot) showInSlot(slot, worn[slot]);
}

void TeamGearListUIElement::showInSlot(int slot, const GearRecord& gear) {
    auto& icon = teamGears[slot];
    icon.setProperty("gearRecord", gear);
    if (gear.isValid())
        icon.setGearRecord(gear);
    else
        icon.resetView();
    icon.setEnabled(gear.isValid());
    teamGearFilterButtons[slot].setInteractable(!gear.isValid());
}

bool TeamGearListUIElement::refreshTeamGearOnGearUpdate(const CollectionReplaceEvent<GearRecord>& change) {
    for (auto& icon : teamGears) {
        // The icon still holds the record from before the change, hence the comparison with
        // oldItem.
        if (gearRecordOf(icon) != change.oldItem) continue;
        showInSlot(icon.index, change.newItem);
        return true;
    }
    return false;
}

void TeamGearListUIElement::setCurGearFilterType(std::optional<GearType> gearType) {
    // Shoes chosen twice gives Shoes, then no filter; no filter stays so when none is passed. The
    // event below fires in either case.
    _curGearFilterType = gearType == _curGearFilterType ? std::nullopt : gearType;
    for (int slot = 0; slot < SLOTS; ++slot) {
        bool isActive = _curGearFilterType == GearType(slot);
        teamGearFilterButtons[slot].setCurrentState(isActive ? ActiveInactiveState::active
                                                             : ActiveInactiveState::inactive);
    }
    _gearFilterChangedEvent.fire();
}

bool TeamGearListUIElement::cancelIfFilerSelected() {
    if (!_curGearFilterType) return false;
    setCurGearFilterType(std::nullopt);
    return true;
}

}
