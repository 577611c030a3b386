/*
 * Plays the opening of a chest as a chain of animation and timed steps. setTreasureReward dresses
 * the reels and the gold while the chest is closed; a change to another state starts the opening,
 * whose end calls playListResultAnimation, and that schedules the reels, the gold and finalAction.
 * What is still to come lies in two places, the animator's finish callback and _steps, and
 * cancelSteps has to clear both.
 */
#include "run/screens/treasure/openboxview.h"

#include "platform/audio/audio.h"
#include "run/screens/cards/itemdisplay.h"
#include "runtime/random.h"

namespace Tavik {
namespace {

constexpr int REELS = 5;
// Seconds after the lid is up.
constexpr double FIRST_REEL_STOPS = 2, BETWEEN_REELS = 0.2, GOLD_SHOWS = 3.5, SHOW_ENDS = 5;

}

OpenTreasureListItem::OpenTreasureListItem() {
    for (int i = 0; i < std::ssize(icons); ++i) icons[i].attachTo(*this, formatText("icon{0}", i));
}

void OpenTreasureListItem::randomAssignIcon(const List<std::string>& spriteNames) {
    listAnimator.setAnimatorState("Spin");
    // Without names the reel still spins, with the pictures it had.
    if (spriteNames.empty()) return;
    for (SpriteElement& icon : icons)
        icon.setSpriteName(spriteNames[Random::range(0, int(spriteNames.size()))]);
}

OpenBoxView::OpenBoxView(Parent parent, std::string_view path) : StateControlElement(parent, path) {
    rewardList.initSequence(REELS);
    // The state is read at the moment of the click, so the listener can tell a tap that opens from
    // one that skips.
    boxConfirmButton.setLeftClick([this] { boxConfirmClicked.fire(currentState()); });
    // The base constructor can't reach this override, so the look of the first state is set here.
    OpenBoxView::onChangeState(currentState());
}

void OpenBoxView::setTreasureReward(const TreasureResultUIParam& rewards) {
    // With three prizes the last two reels are hidden. More than five prizes get no reel of their
    // own.
    for (int i = 0; i < REELS; ++i) rewardList[i].setEnabled(i < std::ssize(rewards.rewardSlotDesc));
    setGoldReward(rewards.gold);
    setRewardListIcon(rewards.rewardSlotDesc, rewards.dummyIconNames);
}

void OpenBoxView::setGoldReward(int goldAmount) {
    std::string pattern = LocalizationKey{"treasureResultUI_goldReceiveMsg"}.localized();
    goldAmountText.setProperty("goldText", goldAmount == 0 ? "" : formatText(pattern, goldAmount));
    goldAmountText.setEnabled(goldAmount != 0);
}

void OpenBoxView::setRewardListIcon(const List<LevelUpSelectionSlotDesc>& rewards,
                                    const List<std::string>& coverUpIconNames) {
    for (int i = 0; i < std::min(REELS, int(rewards.size())); ++i) {
        // The prize is put in place while the reel spins, so that stopping it later only takes a
        // change of the animator.
        rewardList[i].randomAssignIcon(coverUpIconNames);
        rewardList[i].setTargetIcon(DungeonItemCardImpl::getDisplayFromRewardSlot(rewards[i]).iconPath);
    }
}

void OpenBoxView::playBoxAppearAnimation() {
    _animatorElement.setAnimatorState("start");
    _skeletonGraphicElement1.setAnimation("start");
}

void OpenBoxView::onChangeState(OpenBoxState state) {
    bool isClosed = state == OpenBoxState::Close;
    if (isClosed) {
        boxResult.setEnabled(false);
        setBoxConfirmButtonInteractable(true);
    }
    openBoxClosedImage.setEnabled(isClosed);
    clickToOpenText.setEnabled(isClosed);
    playOpenBoxAnimation(state);
}

void OpenBoxView::playOpenBoxAnimation(OpenBoxState openBoxState) {
    if (openBoxState == OpenBoxState::Close) return;
    setBoxConfirmButtonInteractable(false);
    // Set before the animation starts, so that its end can't be missed. The button stays off until
    // then, and no tap can skip the opening itself.
    _animatorElement.setFinishCallback([this] { playListResultAnimation(); });
    _animatorElement.setAnimatorState("open");
    _skeletonGraphicElement2.setAnimation("open");
    ViewAudio::playOneShot("reward");
}

void OpenBoxView::playListResultAnimation() {
    // Drops what is left of an earlier show, which would otherwise stop the reels at its own
    // times.
    cancelSteps();
    // Reel i stops at 2 + 0.2 * i seconds: the first at 2, the fifth at 2.8. Hidden reels get
    // their step too, but make no sound.
    for (int i = 0; i < REELS; ++i)
        after(FIRST_REEL_STOPS + BETWEEN_REELS * i, [&reel = rewardList[i]] {
            reel.playResultAnimation();
            if (reel.enabled()) ViewAudio::playOneShot("getexp");
        });
    after(GOLD_SHOWS, [this] { boxResult.setEnabled(true); });
    after(SHOW_ENDS, [this] { showFinalAction(); });
    setBoxConfirmButtonInteractable(true);
}

void OpenBoxView::showFinalAction() {
    if (finalAction) finalAction();
}

void OpenBoxView::after(double seconds, Callback<> step) {
    // The steps hold this view or one of its reels, so their handles are kept for the destructor
    // to cancel.
    _steps.push_back(UnscaledFrameTimeScheduler::Shared().addTask(seconds, std::move(step)));
}

void OpenBoxView::cancelSteps() {
    _animatorElement.setFinishCallback({});
    // The list is emptied before the first dispatch, so a call that came back here would find
    // nothing to cancel twice.
    for (TaskCancelAction& step : std::exchange(_steps, {})) step.dispatch();
}

}
