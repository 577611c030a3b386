#pragma once
// The scenes of a draw: the chest that opens, each hero who steps out of its light, and all of them together.
#include "data/rewards/rewardinfo.h"
#include "gameui/cards/characterdisplay.h"
#include "runtime/transform.h"
#include "ui/element/sequence.h"

namespace Tavik {

// Its light tells what is coming: it has the colour of the best grade, and gold joins it for something rare.
class GachaChestElement : public AnimatorElement {
public:
    using AnimatorElement::AnimatorElement;
    void foretell(const Rewards& rewards);

private:
    StateControlElement<int> _grade{*this, ""};
    UIElement _rareLight{*this, "rareLight"};
};

class NewCharacterAnimUIElement : public UIElement {
public:
    NewCharacterAnimUIElement(Parent parent, std::string_view path);

    // Calls `completeCb` and appears when the portrait has loaded, or without a picture when it cannot be.
    void setDetails(const CharacterCardInfo& characterCardInfo, int grade, const Callback<>& completeCb);
    void hide();
    IVoEvent<>& confirmCallback() { return _confirmCallback; }  // the player has seen enough

    SpriteElement character{*this, "character"};
    ButtonElement btnConfirm{*this, "UIE_Button_Confirm"};
    StateControlElement<int> gradeState{*this, ""};

private:
    VoEvent<> _confirmCallback;
    FutureControl<Ptr<Sprite>> _portrait{this};
};

class GachaCharacterResultElement : public UIElement {
public:
    GachaCharacterResultElement(Parent parent, std::string_view path);

    void setResult(const Rewards& results);  // of heroes; it has room for the first ten
    static void setCharacterIcon(CharacterDisplayUIElement& element, const RewardInfo& info);
    void clear();

    StaticUISequence<CharacterDisplayUIElement> characterDisplayUI_ten{*this, "10draw"};
    CharacterDisplayUIElement characterDisplayUI_one{*this, "1draw"};
    ButtonElement button_close{*this, "button_close"};
    Ref<RectTransform> closeButtonRectHandle;  // for the spotlight
};

// Whom the reward gives; none where that is no hero.
Info<CharacterCardInfo> heroOf(const Info<RewardInfo>& reward);

}
