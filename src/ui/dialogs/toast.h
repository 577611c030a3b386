#pragma once
// A short text that comes, stays for a moment and goes. Several wait for their turn.
//
//   QuickShowMessagePopupUI::instance().show("Not enough gems", 0.5f);
#include "ui/panel/queuepopup.h"

namespace Tavik {

struct ToastParams {
    std::string heading, message;
    float time = 0;  // seconds
    bool operator==(const ToastParams&) const = default;
};

struct ToastResult {
    static const ToastResult OK;
    bool operator==(const ToastResult&) const = default;
};
inline const ToastResult ToastResult::OK;

class QuickShowMessagePopupUI final : public AnimatedQueuePopupPanelElement<ToastParams, ToastResult> {
public:
    using Params = ToastParams;
    using Result = ToastResult;
    static constexpr auto PATH = "LocalUI/QuickShow/QuickShowMessagePopupUI";
    static QuickShowMessagePopupUI& instance();

    // Succeeds when this one has had its time.
    Future<Result> show(const std::string& message, float time) { return enqueue({"", message, time}); }

private:
    QuickShowMessagePopupUI();
    void onSetData(const Params& params) override;
    void showPanelTweenEnded() override { hideAndResolve(Result::OK); }
    void onClickClose(const Sender&) override {}
};

}
