/*
 * Undoes the levels or the grades of one piece of gear and shows beforehand what comes back. Both
 * show and a replacement in the armoury go through updateContent, which stores the record and
 * selects a tab; displayMode is reached through the tabs and sets the parts, buttons and refund
 * from that record. The popup hides when the piece is gone.
 */
#include "screens/gear/gearrecyclepopup.h"

#include "mainbase/roster/gearupgradeservice.h"
#include "screens/gear/following.h"
#include "screens/parts/celebration.h"
#include "screens/router/router.h"

namespace Tavik {

GearRecyclePopup::GearLevelDownView::GearLevelDownView(UIElement& popup) : UIElement(popup, "levelDownPart") {
    // The view only passes the click on; the popup, which holds the record, does the work.
    gearLevelDownButton.setLeftClick(gearLevelDownButtonClickedEvent);
}

GearRecyclePopup::GearGradeDownView::GearGradeDownView(UIElement& popup) : UIElement(popup, "downGradePart") {
    gearGradeDownButton.setLeftClick(gearGradeDownButtonClickedEvent);
}

GearRecyclePopup::GearRecyclePopup() {
    for (auto* button : {&_backButton, &_blocking}) button->setLeftClick([this] { hidePanel(); });
    _taps += _levelDownPart.gearLevelDownButtonClickedEvent.register_({this, &GearRecyclePopup::levelDown});
    _taps += _downGradePart.gearGradeDownButtonClickedEvent.register_({this, &GearRecyclePopup::gradeDown});
    _tabs.setSequence({RecycleMode::levelDown, RecycleMode::gradeDown});
    _tabs.setOnTabClick({this, &GearRecyclePopup::displayMode});
}

void GearRecyclePopup::hidePanel() {
    // Hiding is also the answer to the piece leaving the armoury, so the following ends here for
    // both cases.
    _following = {};
    PopupPanelElement::hidePanel();
}

void GearRecyclePopup::show(const GearRecord& gearRecord, RecycleMode mode) {
    // The mode is read when the change arrives, so the player stays on the tab he has picked
    // since, not the one the popup opened with.
    _following = followGear(gearRecord, [this](const GearRecord& now) { updateContent(now, _recycleMode); },
                            {this, &GearRecyclePopup::hidePanel});
    updateContent(gearRecord, mode);
}

void GearRecyclePopup::updateContent(const GearRecord& record, RecycleMode mode) {
    // Stored before the tab is selected, because displayMode and showRefund read the record from
    // this field.
    _gearRecord = record;
    _gearIcon.resetView();
    _gearIcon.setGearRecord(record);
    _tabs.select(mode);
}

void GearRecyclePopup::displayMode(RecycleMode mode) {
    _recycleMode = mode;
    using enum ActiveInactiveState;
    bool isLevelDown = mode == RecycleMode::levelDown;
    _levelDownTabText.setCurrentState(isLevelDown ? active : inactive);
    _gradeDownTabText.setCurrentState(isLevelDown ? inactive : active);
    _levelDownPart.setEnabled(isLevelDown);
    _downGradePart.setEnabled(!isLevelDown);
    _levelDownPart.gearLevelDownButton.setInteractable(hasLevels(_gearRecord));
    _downGradePart.gearGradeDownButton.setInteractable(hasGrades(_gearRecord));
    showRefund();
}

// The service is asked, so that what is promised here is what it grants.
void GearRecyclePopup::showRefund() {
    List<RewardRecord> refund;
    if (_recycleMode == RecycleMode::levelDown)
        GearUpgradeService::getTotalGearLevelUpCostOnLevel(_gearRecord, refund);
    else
        refund = GearUpgradeService::getGradeDownResult(_gearRecord);

    _refund.clearSequence();
    for (auto& reward : refund) {
        // Three pieces of gear get three icons, while 500 of an item share one.
        int icons =
            reward.rewardType == ProductRewardCommandType::GiveGear ? reward.count() : 1;  // no stacks
        for (int i = 0; i < icons; ++i) _refund.addElement(_refund.size()).setRewardRecord(reward);
    }
    _nothingToUndo.setEnabled(refund.empty());
}

void GearRecyclePopup::levelDown() {
    // A second press while the result is on screen must not start another recycling.
    if (isResultShown()) return;
    // A copy, because the change the service makes can come back through updateContent and
    // overwrite _gearRecord during the call.
    auto gear = _gearRecord;
    showResult(MainBaseUIRouter::currentState(), MainBaseServices::gearUpgrade().levelDownGear(gear));
}

void GearRecyclePopup::gradeDown() {
    if (isResultShown()) return;
    auto gear = _gearRecord;
    auto outcome = MainBaseServices::gearUpgrade().gearGradeDown(gear);
    // A refused grade down shows no result, and the popup stays open as it was.
    if (outcome.success) showResult(MainBaseUIRouter::currentState(), outcome.rewards);
}

}
