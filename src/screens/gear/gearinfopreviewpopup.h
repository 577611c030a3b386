#pragma once
// A look at gear that the player need not own, as it is at level 1.
//
//   GearInfoPreviewPopup::showGearInfo(gear, 30);
//   showMenuPopup<GearInfoPreviewPopup>().show(banner.pickupsId);
#include "data/roster/gearinfo.h"
#include "gameui/icons/squareuiiconelement.h"
#include "gameui/roster/skillinfolist.h"
#include "ui/panel/panel.h"

namespace Tavik {

class GearInfoPreviewPopup final : public PopupPanelElement {
public:
    GearInfoPreviewPopup();
    static GearInfoPreviewPopup& showGearInfo(const Info<GearInfo>& gearInfo, int grade);

    void show(const Info<GearInfo>& gearInfo, int grade);
    // A row of icons to choose from, and the first of them, at the lowest grade. Unknown ids are left out.
    void show(const List<std::string>& gearIds);
    void setGearSelectionList(const List<Info<GearInfo>>& gears);  // without any there is no row

    void setInfo(const Info<GearInfo>& gearInfo, int fullGrade);
    void setInfo(SquareUIIconElement& icon);

    void onCloseClick();
    IVoEvent<>& backButtonClickedEvent() { return _backButtonClicked; }  // after that has hidden it

private:
    void addChoice(const Info<GearInfo>& gearInfo);

    ButtonElement _blocking{*this, "blocking"}, _closeButton{*this, "closeButton"};
    SquareUIIconElement _icon{*this, "itemIconDisplay"};
    UIGearSkillInfoList _skills{*this, "gearSkillInfoList"};
    StaticUISequence<SquareUIIconElement> _choices{*this, "gearSelectionList"};
    VoEvent<> _backButtonClicked;
};

}
