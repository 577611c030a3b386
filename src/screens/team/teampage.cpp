/*
 * Puts the team's gear, the player's gear and the blueprints on the page from the data handed in.
 * The gear list is filtered by the kind chosen in equipmentContainer, sorted, and then built by a
 * routine held in _building. A single changed record goes to the slots first and then to the list,
 * without building it again. Hiding ends the listeners and the routine, so showing has to connect
 * the gear icons again.
 */
#include "screens/team/teampage.h"

#include <algorithm>

#include "core/time/routineexecutor.h"
#include "data/roster/iteminfo.h"
#include "mainbase/team/playerteamservice.h"
#include "screens/parts/buttons.h"

namespace Tavik {

using SortingType = NewGearListElement::GearRecordSortingType;

MainBaseTeamPageUI::MainBaseTeamPageUI()
    : ITeamSelectUI(static_cast<UIElement&>(*this), "background_characterContainer") {
    editTeamMemberButton.setLeftClick(_editTeamMemberClickEvent);
    gearSortingButton.setLeftClick(_gearSortingClickedEvent);
    gearMergeButton.setLeftClick(_gearMergeClickedEvent);
    sortButtonText.setSortType(curSortingType);
    keepRectOf(editTeamMemberButton, editTeamMemberButtonRect);
}

void MainBaseTeamPageUI::onPanelShown(const Ptr<StateParam>& param, int prevState) {
    UIPanelElement::onPanelShown(param, prevState);
    setVisible(true);
    // Needed at every showing, since hidePanel has equipmentContainer drop these registrations.
    equipmentContainer.initGearIconCallback();
}

void MainBaseTeamPageUI::hidePanel() {
    UIPanelElement::hidePanel();
    _clearEvents.invokeClear();
    equipmentContainer.clear();
    standDraw.setEmpty();
    // A list still being built would otherwise go on filling a page that is hidden.
    _building.stop();
}

void MainBaseTeamPageUI::setVisible(bool visible) {
    standDraw.setEnabled(visible);
    upperArea.setEnabled(visible);
    gearArea.setEnabled(visible);
}

void MainBaseTeamPageUI::reset() {
    gearList.setEnabled(true);
    materialList.setEnabled(true);
}

// ---- gear

void MainBaseTeamPageUI::setTeamGear(const List<GearRecord>& gears) {
    equipmentContainer.setGears(gears);
    if (equipmentContainer.cancelIfFilerSelected()) return;  // which has the list built anew
    // Without a filter the icons stay as they are and just their marks change. An icon without a
    // record is passed over.
    gearList.refreshAllGear([&](SquareUIIconElement& icon) {
        if (auto gear = gearRecordOf(icon)) icon.setEquipped(std::ranges::count(gears, *gear) > 0);
    });
}

// All of them without a kind, and for a kind of which the table knows nothing.
static List<GearRecord> gearOfKind(const ArmouryData& armoury, std::optional<GearType> kind) {
    // A copy, so that the erasing below leaves the armoury itself untouched.
    List<GearRecord> gears(armoury.gears.begin(), armoury.gears.end());
    auto& idsByKind = GearInfo::manager().gearIdByType;
    if (!kind || !idsByKind.contains(*kind)) return gears;
    auto& ids = idsByKind.get(*kind);
    std::erase_if(gears, [&](const GearRecord& gear) { return std::ranges::count(ids, gear.gearId) == 0; });
    return gears;
}

static bool isWorn(const GearRecord& gear) {
    return MainBaseServices::playerTeam().checkGearIsEquipped(gear);
}

void MainBaseTeamPageUI::setGearList(const ArmouryData& armoury) {
    auto gears =
        NewGearListElement::sortGearRecord(gearOfKind(armoury, equipmentContainer.curGearFilterType()),
                                           curSortingType, [](auto& gear) { return isWorn(gear) ? 0 : 1; });
    sortButtonText.setSortType(curSortingType);
    // The earlier routine has to end before the next one starts, or two of them would fill the
    // same list.
    _building.stop();
    _building = RoutineExecutor::instance()->execute(gearList.setGearRecordList(
        std::move(gears), 0,
        [](const GearRecord& gear, SquareUIIconElement& icon) { icon.setEquipped(isWorn(gear)); }));
}

void MainBaseTeamPageUI::updateGear(const CollectionReplaceEvent<GearRecord>& change) {
    // The slots are asked first because their answer, whether the old record was worn, becomes the
    // mark of the list's icon.
    bool isOnSlot = equipmentContainer.refreshTeamGearOnGearUpdate(change);
    gearList.updateGearRecord(change, [isOnSlot](SquareUIIconElement& icon) { icon.setEquipped(isOnSlot); });
}

void MainBaseTeamPageUI::nextSortingType() {
    // Steps through the enumerators by number and wraps from getTime_asc to grade, so getTime_asc
    // has to stay the last. The label and the list change with the next setGearList.
    curSortingType = curSortingType == SortingType::getTime_asc ? SortingType::grade
                                                                : SortingType(int(curSortingType) + 1);
}

void MainBaseTeamPageUI::setItemList(const InventoryData& inventory) {
    List<ItemRecord> blueprints;
    for (auto& item : inventory.items) {
        // A record that is invalid, or whose id the table does not know, gives null here and is
        // left out.
        auto info = item.isValid() ? ItemInfo::manager().get(item.itemId) : nullptr;
        if (info && info->type == ItemType::Blueprint) blueprints.push_back(item);
    }
    materialList.setItemList(blueprints);
}

}
