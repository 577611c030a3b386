#pragma once
// The team page: the members above; below them the gear that they wear, all that the player owns, and his
// blueprints. It draws what it is handed and tells of taps. All its events lose their listeners when it
// hides.
#include "mainbase/save/parts/armourydata.h"
#include "screens/lists/itemlist.h"
#include "screens/lists/listviews.h"
#include "screens/team/teamgear.h"
#include "screens/team/teamselectui.h"
#include "ui/panel/panel.h"

namespace Tavik {

class MainBaseTeamPageUI final : public UIPanelElement, public ITeamSelectUI {
public:
    MainBaseTeamPageUI();
    ~MainBaseTeamPageUI() override { _building.stop(); }
    void hidePanel() override;

    IVoEvent<>& editTeamMemberClickEvent() { return _editTeamMemberClickEvent; }
    IVoEvent<>& gearMergeClickedEvent() { return _gearMergeClickedEvent; }
    IVoEvent<>& gearSortingClickedEvent() { return _gearSortingClickedEvent; }
    IVoEvent<int, SquareUIIconElement&>& gearSelectEvent() { return gearList.onGearSelectClicked(); }

    void setVisible(bool visible);  // all but the sky
    void reset();                   // enables both lists

    void setTeamGear(const List<GearRecord>& gears);  // it also ends a filter
    void setGearList(const ArmouryData& armoury);     // what is worn comes first
    void updateGear(const CollectionReplaceEvent<GearRecord>& change);
    void nextSortingType();  // for the next list
    NewGearListElement::GearRecordSortingType curSortingType{};

    void setItemList(const InventoryData& inventory);
    void updateItem(const CollectionReplaceEvent<ItemRecord>& change) { materialList.updateItem(change); }

    ButtonElement editTeamMemberButton{characterInfo, "editTeamMemberButton"};
    Ref<RectTransform> editTeamMemberButtonRect;

    CanvasGroupElement gearArea{*this, "gearArea"};
    NewGearListElement gearList{gearArea, "gearList"};
    ItemListElement materialList{gearArea, "materialList"};
    TeamGearListUIElement equipmentContainer{gearArea, "equipmentContainer"};
    ButtonElement gearSortingButton{gearArea, "gearSortingButton"},
        gearMergeButton{gearArea, "gearMergeButton"};
    SortLabel sortButtonText{gearArea, "gearSortingButton"};

private:
    void onPanelShown(const Ptr<StateParam>& param, int prevState) override;

    VoEvent<>& _editTeamMemberClickEvent = *VoEventExtension::createWithBag(_clearEvents);
    VoEvent<>& _gearMergeClickedEvent = *VoEventExtension::createWithBag(_clearEvents);
    VoEvent<>& _gearSortingClickedEvent = *VoEventExtension::createWithBag(_clearEvents);
    RoutineHandle _building;
};

}
