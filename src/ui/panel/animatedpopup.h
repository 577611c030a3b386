#pragma once
// A popup that comes and goes with the clips "showPanel" and "hidePanel" of a ViewAnimationBinder. It counts
// as hidden only when the view reports the end of the second.
#include "ui/panel/panel.h"

namespace Tavik {

class AnimatedPopupPanelElement : public PopupPanelElement {
public:
    void hidePanel() override {
        if (!hasView()) return PopupPanelElement::hidePanel();
        popSelf();
        playAnimation("hidePanel");
    }

protected:
    AnimatedPopupPanelElement() {
        setCallback<std::string>("animationEndCallback",
                                 [this](const std::string& name) { onAnimFinish(name); });
    }

    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override {
        PopupPanelElement::onPanelShown(stateParam, prevState);
        playAnimation("showPanel");
    }
    virtual void onAnimFinish(const std::string& animationName) {
        if (animationName == "hidePanel") onPanelFullyHid();
    }
    void playAnimation(std::string_view key) { setProperty("animationPlay", key); }
};

}
