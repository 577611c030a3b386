// Whatever happens to a popup of the kit, and in whatever order: it never hangs.
#include <random>

#include "runtime/canvas/canvas.h"
#include "ui/graphics/looks.h"
#include "ui/kit/kitdialog.h"
#include "ui/panel/asyncpopup.h"
#include "ui/panel/queuepopup.h"
#include "ui/panel/registry.h"
#include "ui/panel/uiroot.h"

namespace Tavik::test {

struct InAnyOrder : Looks {
    // Hides and clears come at random, so many of them find no popup to act on. The log would
    // otherwise fail the test for that.
    InAnyOrder() { driver.log.allow("Popup stack is empty"); }

    // From 0 to `count` - 1; `count` must be above 0.
    int below(int count) { return int(_dice() % count); }
    int unanswered() const {
        return int(std::ranges::count_if(asked, [](auto& answer) { return !answer.isCompleted(); }));
    }

    // A few requests, forced hides and losses of the view, with a few frames or none between them.
    void shake(PopupPanelElement& popup, const std::function<Future<bool>()>& ask) {
        // Forgets the earlier answers, so a round must have seen to all of them before the next
        // one starts.
        asked.clear();
        for (int steps = 1 + below(6); steps > 0; --steps) {
            // Of ten rolls five ask, two hide, one clears the stacks and one reloads the view; 9
            // does nothing but let frames pass.
            int roll = below(10);
            if (roll < 5) asked.push_back(ask());
            if (roll == 5 || roll == 6) popup.hidePanel();
            if (roll == 7) PopupPanelElement::clearPopupStacks();
            if (roll == 8) reloadView(popup);
            // Between 0 and 14 frames. It is 0 whenever either roll is 0, about five times in
            // twelve, so that many steps fall into the same frame.
            driver.step(below(3) * below(8));
        }
    }

    // As a restart does.
    void reloadView(PopupPanelElement& popup) {
        PopupPanelElement::clearPopupStacks();
        // The old view has to be removed first, or the request could be answered with it. The new
        // one comes later and is then bound to the same popup, whose requests live on.
        UIRoot::instance().removeUI(popup.panelPath);
        auto view = UIRoot::instance().getPanelFuture(popup.panelPath, false);
        driver.waitFor([&] { return view.isSuccess(); });
        LoadedPanel{view.value(), &popup}.bind();
    }

    template <template <class, class> class Base> void shakeDialog(const char* frame) {
        KitDialog<Base> dialog(frame);
        reloadView(dialog);

        for (int round = 0; round < 100; ++round) {
            SCOPED_TRACE(round);
            shake(dialog, [&] { return dialog.enquire(round); });
            // Whatever was done to the popup, each open request must come up whole, and one tap
            // must answer exactly one of them.
            for (int left = unanswered(); left > 0; --left) {
                driver.pass(0.4);
                ASSERT_EQ(driver.get<runtime::GroupAlpha>(frame).alpha, 1);
                ASSERT_EQ(driver.at(frame, "paper").transform().localScale().x, 1);
                driver.tap(frame, "closeButton");
                ASSERT_EQ(unanswered(), left - 1);
            }
            driver.pass(0.4);
            ASSERT_FALSE(dialog.enabled());
        }
    }

    std::vector<Future<bool>> asked;

private:
    // The fixed seed makes each run throw the same dice, so a round that fails can be repeated.
    std::mt19937 _dice{3};
};

TEST_F(InAnyOrder, APopupWithClipsIsSeenWholeUntilAllIsAnswered) {
    shakeDialog<AnimatedAsyncPopupPanelElement>("AnimatedPopup");
}

TEST_F(InAnyOrder, APopupWithAnAnimatorIsSeenWholeUntilAllIsAnswered) {
    shakeDialog<AnimatorAsyncPopupPanelElement>("AnimatorPopup");
}

TEST_F(InAnyOrder, EveryToastEnds) {
    struct Notice : AnimatedQueuePopupPanelElement<int, bool> {
        // A short time on show keeps the hundred rounds quick.
        Notice() : AnimatedQueuePopupPanelElement(std::make_unique<TweenPlayer>()) { showTime = 0.1f; }
        using AnimatedQueuePopupPanelElement::enqueue;
        void onSetData(const int&) override {}
        // Nobody taps a toast: it answers itself, and the queue moves on only through this call.
        void showPanelTweenEnded() override { hideAndResolve(true); }
        void onClickClose(const Sender&) override {}
    } notice;
    notice.initialize("UI/Kit/Toast");
    reloadView(notice);

    for (int round = 0; round < 100; ++round) {
        shake(notice, [&] { return notice.enqueue(round); });
        // Nothing is tapped here, so the toasts must run out by themselves. One that hangs fails
        // by the time limit, with its round named.
        driver.waitFor([&] { return unanswered() == 0 && !notice.enabled(); }, 10, "round " + toText(round));
    }
}

}
