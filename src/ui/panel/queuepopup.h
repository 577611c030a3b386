#pragma once
// Popups for notices that must not interrupt each other: requests of type T are shown one after the other,
// and each answers through a future of R. They are written like those of asyncpopup.h.
#include "core/extensions.h"
#include "runtime/time/time.h"
#include "ui/panel/awaitable.h"

namespace Tavik {

template <class T, class R> class QueueAsyncPopupPanelElement : public AwaitablePopup {
protected:
    QueueAsyncPopupPanelElement() : AwaitablePopup(Order::OldestFirst) {}

    Future<R> enqueue(T params) {
        return open<R>([this, params = std::move(params)] { setData(params); });
    }
    virtual void setData(const T& params) = 0;
    virtual void hideAndResolve(R result) { settle(std::move(result)); }
    virtual void _hidePanel() { AwaitablePopup::internalHidePanel(); }  // when no request is left

private:
    void internalHidePanel() final { _hidePanel(); }
};

// How a popup plays "showPanel" and "hidePanel".
class IPopupAnimationPlayer {
public:
    virtual ~IPopupAnimationPlayer() = default;
    virtual std::string currentKey() const = 0;  // the one asked for last
    virtual void initialize(PopupPanelElement& popup) = 0;
    virtual void setEndCallback(ElementCallback<std::string> callback) = 0;
    virtual void play(std::string_view key) = 0;
};

// Plays the tweens of the popup's view that have those ids.
class TweenPlayer final : public IPopupAnimationPlayer {
public:
    std::string currentKey() const override { return _popup->getProperty<std::string>("playTween"); }
    void initialize(PopupPanelElement& popup) override { _popup = &popup; }
    void setEndCallback(ElementCallback<std::string> callback) override {
        _popup->setCallback<std::string>("tweenEndCallback", std::move(callback));
    }
    void play(std::string_view key) override { _popup->setProperty("playTween", key); }

private:
    PopupPanelElement* _popup = nullptr;
};

// Each notice comes with an animation and is held for `showTime`; after the last one the popup leaves with
// another. panelHidEvent does not fire, and regsUntilHide stays. The line moves on also without a view.
template <class T, class R> class AnimatedQueuePopupPanelElement : public QueueAsyncPopupPanelElement<T, R> {
public:
    ~AnimatedQueuePopupPanelElement() override {
        _hold.dispatch();
        _deadline.dispatch();
    }

    // Settles nothing by itself: a notice that is held ends in its time, another when the popup has left.
    void hidePanel() override {
        this->popSelf();
        play("hidePanel");
    }

protected:
    explicit AnimatedQueuePopupPanelElement(std::unique_ptr<IPopupAnimationPlayer> animationPlayer)
        : _animationPlayer(std::move(animationPlayer)) {
        _animationPlayer->initialize(*this);
        _animationPlayer->setEndCallback([this](const std::string& name) { onTweenFinish(name); });
    }

    virtual void onSetData(const T& params) = 0;
    virtual void showPanelTweenEnded() = 0;  // the notice has had its time; resolve it
    float showTime = 0.5f;                   // seconds; onSetData may change it

    // The request comes first, since its time is needed at once where the view has no such animation.
    void setData(const T& params) final {
        _hold.dispatch();
        onSetData(params);
        this->setEnabled(true);  // nothing plays on a view that is inactive
        play("showPanel");
    }
    void _hidePanel() override {
        _hold.dispatch();
        if (_animationPlayer->currentKey() != "hidePanel") hidePanel();
    }

private:
    static constexpr double LONGEST_ANIMATION = 3;  // seconds

    // A view that is taken away or replaced meanwhile never tells the end, and all later notices would wait.
    void play(const std::string& key) {
        TaskCancelActionExtension::safeAssign(
            _deadline, UnscaledFrameTimeScheduler::Shared().addTask(LONGEST_ANIMATION,
                                                                    [=, this] { onTweenFinish(key); }));
        _animationPlayer->play(key);
    }
    void onTweenFinish(const std::string& animationName) {
        if (animationName != "showPanel" && animationName != "hidePanel")
            return runtime::Log::info("Unknown animation name: " + animationName);
        if (animationName != _animationPlayer->currentKey()) return;
        _deadline.dispatch();
        if (animationName == "showPanel") return hold();
        this->setEnabled(false);
        // Forced away before its hold began: nothing else would ever end it, and all later ones would wait.
        if (this->hasCurrentEnquiry() && !_hold.task) this->hideAndReject(AwaitablePopup::FORCED);
    }
    void hold() {
        auto end = [this] {
            _hold.clear();
            showPanelTweenEnded();
        };
        _hold.dispatch();
        _hold =
            NextFrame::execute(end, static_cast<int>(showTime * static_cast<float>(Time::targetFrameRate())));
    }

    std::unique_ptr<IPopupAnimationPlayer> _animationPlayer;
    TaskCancelAction _hold, _deadline;
};

}
