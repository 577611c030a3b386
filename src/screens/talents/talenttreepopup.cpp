/*
 * Shows the talent tree and lets the player open a node and buy it. The items are built once, on
 * the first showing, and each showing then refreshes them from the save and registers their events
 * until the panel hides. A tap on a node selects it, and _selected keeps at most one info box
 * open. After a purchase only the touched node and the fill behind the tree are updated, without
 * going through the list again.
 */
#include "screens/talents/talenttreepopup.h"

#include "mainbase/account/playerprogressservice.h"
#include "platform/audio/audio.h"
#include "screens/router/popups.h"

namespace Tavik {

TalentTreePopup::TalentTreePopup() {
    _backButton.setLeftClick([this] { hidePanel(); });
    _cancelButton.setLeftClick({this, &TalentTreePopup::cancelSelection});
}

void TalentTreePopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    if (_talents.empty()) initTalentList();
    showTalentList();
    _coinDisplay.set(VoProduct::CostType::SoftCurrency, "");
}

void TalentTreePopup::initTalentList() {
    for (auto& row : TalentInfo::manager().values())
        for (int place = 0; place < row->talentCount(); ++place)
            _talents.addElement(
                TalentRowInfo{row, row->stat[place], std::uint32_t(_talents.size() + 1), place});
}

void TalentTreePopup::showTalentList() {
    int level = MainBaseServices::playerProgress().playerLevel();
    std::uint32_t unlocked = playerSave().progress->talentProgress.value();
    std::uint32_t skills = playerSave().progress->talentSkillProgress.value();
    std::uint32_t reached = 0;
    for (TalentTreeListItem& item : _talents) {
        item.show(level, unlocked, skills);
        // Adds 1 for each item whose level the player has reached, so reached counts nodes, not
        // levels.
        reached += level >= item.row.talentInfo->level;
        regsUntilHide +=
            item.onMainTalentNodeClick.register_({this, &TalentTreePopup::onMainTalentNodeClick});
        regsUntilHide +=
            item.onMainTalentUnlockClick.register_({this, &TalentTreePopup::onUnlockTalentNodeClick});
    }
    setProgress(_bigSlider, skills);
    setProgress(_backgroundFill, unlocked);
    setProgress(_mainSlider, reached);
    // Scrolls to the last unlocked node: with 11 nodes and 4 unlocked, 3 / 10 gives 0.3. The max
    // keeps the unsigned subtraction from wrapping round when nothing is unlocked.
    _scroll.setVerticalPosition(float(std::max(unlocked, 1u) - 1) / float(_talents.size() - 1));
}

// The sliders run from the first node to the last.
void TalentTreePopup::setProgress(SliderElement& slider, std::uint32_t progress) {
    // With 11 nodes, progress 1 gives 0 and progress 11 gives 1. Progress 0 would fall below the
    // range, so the slider is hidden then. The cast to float comes before the subtraction, which
    // keeps 0 from wrapping.
    slider.setSliderValue((float(progress) - 1) / float(_talents.size() - 1));
    slider.setEnabled(progress > 0);
}

void TalentTreePopup::onMainTalentNodeClick(TalentTreeListItem& item) {
    // Must be read before cancelSelection, which resets _selected. A second tap on the open node
    // thus closes it, and a tap on another one closes the old and opens the new.
    bool wasOpen = _selected == &item;
    cancelSelection();
    if (wasOpen) return;

    const TalentRowInfo& row = item.row;
    item.mainTalent.showInfo(row.talentStat);
    item.mainTalent.showInfoUnlock(
        row.talentInfo->cost,
        MainBaseServices::playerProgress().checkTalentAvailableToUnlock(*row.talentInfo, row.talentProgress));
    _selected = &item;
}

void TalentTreePopup::onUnlockTalentNodeClick(TalentTreeListItem& item) {
    // A refusal leaves the save's view, the selection and the info box as they are, and only shows
    // the message.
    if (!MainBaseServices::playerProgress().activatePlayerTalent(item.row.talentProgress,
                                                                 item.row.talentInfo->cost))
        return showMenuMessage(VoPurchase::MessageType::InSufficient_SoftCurrency);

    item.mainTalent.setOn(true);
    item.mainTalent.canUpgradeTag.setEnabled(false);
    setProgress(_backgroundFill, item.row.talentProgress);
    cancelSelection();
    ViewAudio::playOneShot("reward");
}

void TalentTreePopup::cancelSelection() {
    // Clears _selected in the same step as reading it, so a repeated call finds null and does
    // nothing.
    if (auto* item = std::exchange(_selected, nullptr)) item->mainTalent.info.setEnabled(false);
}

}
