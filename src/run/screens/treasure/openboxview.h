#pragma once
// A chest that the player opens with a tap. A reel spins for each prize, one after the other stops, and the
// gold is told.
#include "core/states/stateid.h"
#include "run/upgrades/levelupselectionslotdesc.h"
#include "ui/animation/skeletongraphic.h"
#include "ui/element/displays.h"
#include "ui/element/sequence.h"
#include "ui/element/states.h"

namespace Tavik {

struct TreasureResultUIParam : StateParam {
    int gold = 0;
    List<LevelUpSelectionSlotDesc> rewardSlotDesc;  // the team has them already
    List<std::string> dummyIconNames;               // what flies by on the reels
};

// One reel.
struct OpenTreasureListItem : UIElement {
    OpenTreasureListItem();

    AnimatorElement listAnimator{*this, ""};
    std::array<SpriteElement, 7> icons;
    SpriteElement targetIcon{*this, "icon_target"};

    void randomAssignIcon(const List<std::string>& spriteNames);  // and it spins again
    void setTargetIcon(std::string_view spriteName) { targetIcon.setSpriteName(spriteName); }
    void playResultAnimation() { listAnimator.setAnimatorState("Selected"); }
};

NAMED_ENUM(OpenBoxState, std::int32_t, Close, One, Three, Five);

class OpenBoxView : public StateControlElement<OpenBoxState> {
public:
    using OpenBoxState = Tavik::OpenBoxState;

    OpenBoxView(Parent parent, std::string_view path);
    ~OpenBoxView() override { cancelSteps(); }

    StaticUISequence<OpenTreasureListItem> rewardList{*this, "list"};
    UIElement openBoxClosedImage{*this, "openBoxClosedImage"};
    UIElement boxResult{*this, "boxResult"};
    UIElement goldAmountText{boxResult, "goldAmountText"};
    ButtonElement boxConfirmButton{*this, "boxConfirmButton"};
    UIElement clickToOpenText{boxConfirmButton, "clickToOpenText"};

    VoEvent<OpenBoxState> boxConfirmClicked;  // tells the state that it is in
    Callback<> finalAction;                   // when the show is over

    void setTreasureReward(const TreasureResultUIParam& rewards);
    void setGoldReward(int goldAmount);
    void setRewardListIcon(const List<LevelUpSelectionSlotDesc>& rewards,
                           const List<std::string>& coverUpIconNames);
    void setBoxConfirmButtonInteractable(bool enable) { boxConfirmButton.setInteractable(enable); }

    // The show, in its order.
    void playBoxAppearAnimation();
    void playOpenBoxAnimation(OpenBoxState openBoxState);
    void playListResultAnimation();
    void showFinalAction();
    void cancelSteps();  // all that is still to come of it

protected:
    void onChangeState(OpenBoxState state) override;

private:
    void after(double seconds, Callback<> step);

    AnimatorElement _animatorElement{*this, ""};
    SkeletonGraphicElement _skeletonGraphicElement1{*this, "sk1"}, _skeletonGraphicElement2{*this, "sk2"};
    List<TaskCancelAction> _steps;
};

}
