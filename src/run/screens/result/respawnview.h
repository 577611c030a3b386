#pragma once
// The offer of a second life to a lead who has fallen: for an advert, for tokens or else for gems. After ten
// seconds it gives up for the player, who must be there to see them pass.
#include "ui/animation/skeletongraphic.h"
#include "ui/element/controls.h"
#include "ui/element/displays.h"

namespace Tavik {

enum class RespawnType { Ad, Item, Gem };

class DungeonRespawnView : public UIElement {
public:
    static constexpr auto CountDownTextLabel = "countDownText";

    using UIElement::UIElement;
    ~DungeonRespawnView() override { dispatchSchedulerTask(); }

    SkeletonGraphicElement characterModel{*this, "characterModel"};
    ButtonElement adButton{*this, "adButton"};
    ButtonElement respawnItemButton{*this, "respawnItemButton"};
    SpriteElement UIE_Image_Icon{respawnItemButton, "UIE_Image_Icon"};
    ButtonElement gemButton{*this, "gemButton"};
    TextElement respawnItemText{*this, "respawnItemText"};
    ButtonElement gameOverButton{*this, "gameOverButton"};
    SpriteElement countDownCircle{*this, "countDownCircle"};

    VoEvent<RespawnType> respawnButtonClicked;
    VoEvent<> gameOverButtonClicked;  // also when the time is up

    void initialize();
    void setButtons();
    void setItemRespawnButton();
    void setAdRespawnButton();
    void setGemButton();  // after that of the tokens, whose place it takes

    void startCountDown();
    void dispatchSchedulerTask() { _schedulerTask.dispatch(); }  // stops it
    void continueDungeonCountDown();                             // from where it has stopped
    void onCountDownEnded();

private:
    void countDown();

    float _countDownTime = 0;  // seconds left
    double _lastCountTime = 0;
    TaskCancelAction _schedulerTask;
};

}
