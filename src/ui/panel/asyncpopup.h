#pragma once
// Popups that ask the player something: a request of type T goes in, a future of the answer R comes out.
//
//   struct QuitPopup : AsyncPopupPanelElement<std::string, bool> {
//       ButtonElement yes{*this, "yes"};
//       QuitPopup() { yes.setLeftClick([this] { hideAndResolve(true); }); }
//       Future<bool> ask(std::string question) { return enquire(std::move(question)); }
//       void setData(const std::string& question) override { setProperty("msgText", question); }
//       void onClickClose(const Sender&) override { hideAndResolve(false); }
//   };
//
// A new request interrupts the one that is shown, which comes back afterwards.
#include "ui/panel/awaitable.h"

namespace Tavik {

template <class T, class R> class AsyncPopupPanelElement : public AwaitablePopup {
public:
    // While it is set, nothing but an answer closes the popup.
    bool isBlockingBackEvent = false;

protected:
    AsyncPopupPanelElement() : AwaitablePopup(Order::NewestFirst) {}

    Future<R> enquire(T data) {
        return open<R>([this, data = std::move(data)] { setData(data); });
    }
    // Writes a request into the properties, also one that comes back.
    virtual void setData(const T& data) = 0;

    virtual void hideAndResolve(R result) { settle(std::move(result)); }
    void hideAndReject(const std::string& message) override {
        if (!isBlockingBackEvent) AwaitablePopup::hideAndReject(message);
    }
};

// The two below come and go with an animation, and stay enabled until the view reports the end of
// "hidePanel". That end is all there is of their hiding: panelHidEvent does not fire, and regsUntilHide
// stays.

// With the states "showPanel" and "hidePanel" of a ViewAnimatorBinder.
template <class T, class R> class AnimatorAsyncPopupPanelElement : public AsyncPopupPanelElement<T, R> {
public:
    void setFinishCallback(ElementCallback<> cb) { this->setCallback("animationEndCallback", std::move(cb)); }

protected:
    virtual void _setData(const T& data) = 0;
    virtual void onAnimFinish(const Sender&) { this->setEnabled(false); }
    void playAnimation(std::string_view key) { this->setProperty("animatorState", key); }

    void setData(const T& data) final { _setData(data); }
    // The callback is right before a state is played, since a missing one ends at once.
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override {
        AwaitablePopup::onPanelShown(stateParam, prevState);
        setFinishCallback(nullptr);
        playAnimation("showPanel");
    }
    void internalHidePanel() override {
        if (!this->leaveStack()) return;
        setFinishCallback([this](const Sender& sender) { onAnimFinish(sender); });
        playAnimation("hidePanel");
    }
};

// With the clips "showPanel" and "hidePanel" of a ViewAnimationBinder.
template <class T, class R> class AnimatedAsyncPopupPanelElement : public AsyncPopupPanelElement<T, R> {
protected:
    AnimatedAsyncPopupPanelElement() {
        this->template setCallback<std::string>(
            "animationEndCallback",
            [this](const Sender& sender, const std::string& name) { onAnimFinish(sender, name); });
    }

    virtual void _setData(const T& data) = 0;
    virtual void onAnimFinish(const Sender&, const std::string& animationName) {
        if (animationName == "hidePanel") this->setEnabled(false);
    }
    void playAnimation(std::string_view key) { this->setProperty("animationPlay", key); }

    void setData(const T& data) final {
        this->setEnabled(true);  // nothing plays on a view that is inactive
        playAnimation("showPanel");
        _setData(data);
    }
    void internalHidePanel() override {
        if (this->leaveStack()) playAnimation("hidePanel");
    }
};

}
