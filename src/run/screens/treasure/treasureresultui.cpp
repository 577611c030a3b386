/*
 * Leads the popup from the chest to the cards of the prizes. onPanelShown resets both views and
 * fills them while they are hidden, so that only switching is left for later. The first tap opens
 * the chest; a second tap and the end of the show both lead to showFinalResult. The timed steps of
 * the chest are cancelled on each way out of it.
 */
#include "run/screens/treasure/treasureresultui.h"

#include "run/screens/cards/itemdisplay.h"

namespace Tavik {

// Rounds up to the next state there is: two prizes open as Three, four as Five.
static OpenBoxState openedFor(int rewardCount) {
    if (rewardCount == 1) return OpenBoxState::One;
    if (rewardCount <= 3) return OpenBoxState::Three;
    return rewardCount <= 5 ? OpenBoxState::Five : OpenBoxState::Close;
}

void TreasureRewardCard::setDisplay(const DisplayDesc& desc) {
    DungeonItemCardUIBase::setDisplay(desc);
    UIE_State_TypeIcon.setCurrentState(desc.type);
}

OpenBoxResultView::OpenBoxResultView(Parent parent, std::string_view path)
    : UIElement(parent, path, Enable::Off) {
    closeButton.setLeftClick(closeClicked);
}

void OpenBoxResultView::setRewardResultList(const List<LevelUpSelectionSlotDesc>& rewards) {
    rewardResultList.ensureSeqSize(rewardResultList, std::ssize(rewards));
    // Runs over all cards and not only over the prizes: after a chest of five, one of two has to
    // hide the other three.
    for (int i = 0; i < rewardResultList.size(); ++i) {
        TreasureRewardCard& card = rewardResultList[i];
        card.setEnabled(i < std::ssize(rewards));
        if (card.enabled()) card.setDisplay(DungeonItemCardImpl::getDisplayFromRewardSlot(rewards[i]));
    }
}

void TreasureResultUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    auto* treasure = dynamic_cast<const TreasureResultUIParam*>(stateParam.get());
    // Leaves before anything is registered or shown. A parameter of another type ends here as well
    // as a missing one.
    if (!treasure) return hidePanel();

    _rewardCount = std::ssize(treasure->rewardSlotDesc);
    regsUntilHide += openBoxView.boxConfirmClicked.register_({this, &TreasureResultUI::onOpenBoxClick});
    regsUntilHide += resultView.closeClicked.registerOnce([this] { hidePanel(); });
    openBoxView.finalAction = [this] { showFinalResult(); };

    // Comes before the filling, since the chest may still be in the open state of the last one.
    setAsCloseView();
    openBoxView.setTreasureReward(*treasure);
    resultView.setRewardResultList(treasure->rewardSlotDesc);
    openBoxView.setEnabled(true);
    openBoxView.playBoxAppearAnimation();
}

void TreasureResultUI::hidePanel() {
    // A step left running would call showFinalResult on a popup that is gone.
    openBoxView.cancelSteps();
    _rewardCount = 0;
    PopupPanelElement::hidePanel();
}

void TreasureResultUI::onOpenBoxClick(OpenBoxState state) {
    if (state == OpenBoxState::Close)
        openBoxView.setCurrentState(openedFor(_rewardCount));
    else
        showFinalResult();
}

void TreasureResultUI::setAsCloseView() {
    openBoxView.setEnabled(false);
    resultView.setEnabled(false);
    openBoxView.setCurrentState(OpenBoxState::Close);
}

void TreasureResultUI::showFinalResult() {
    // After a skip the reels would otherwise go on sounding behind the cards, and finalAction
    // would come a second time.
    openBoxView.cancelSteps();
    openBoxView.setEnabled(false);
    resultView.setEnabled(true);
}

}
