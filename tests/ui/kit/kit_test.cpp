// The parts of the kit, worked as a player does.
#include "driver/sampler.h"
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/label.h"
#include "ui/graphics/looks.h"
#include "ui/kit/kitdialog.h"
#include "ui/panel/messagepopup.h"
#include "ui/panel/queuepopup.h"

namespace Tavik::test {

struct Kit : Looks {
    // A popup of the kit is interrupted, closed, and opened again while it leaves.
    template <template <class, class> class Base> void playThrough(const char* frame) {
        KitDialog<Base> dialog(frame);
        auto scale = [&] { return driver.at(frame, "paper").transform().localScale().x; };

        auto first = dialog.enquire(1);
        // Two frames are too few for the paper to reach full size, so the second request comes in
        // the midst of the first one's opening.
        driver.step(2);
        EXPECT_LT(scale(), 1);
        auto second = dialog.enquire(2);
        driver.pass(0.3);
        // The interrupted opening must not leave the paper at a size in between.
        EXPECT_EQ(scale(), 1);
        driver.tap(frame, "closeButton");
        // The request that came last is on top and is answered first; the first one then comes
        // back and waits for a tap of its own.
        EXPECT_TRUE(second.isSuccess() && !first.isCompleted());
        driver.pass(0.3);
        driver.tap(frame, "closeButton");
        // The answer is given at the tap, while the popup is still there because it is leaving.
        // Its button must be dead by then, or a second tap could answer again.
        EXPECT_TRUE(first.isSuccess() && dialog.enabled());
        EXPECT_FALSE(driver.canTap(frame, "closeButton"));

        // Asked while the popup leaves: the leaving must be broken off, or the popup would fade
        // out with a request still open.
        dialog.enquire(3);
        driver.pass(1);
        EXPECT_EQ(driver.get<runtime::GroupAlpha>(frame).alpha, 1);
        driver.tap(frame, "closeButton");
        driver.pass(0.2);
        EXPECT_FALSE(dialog.enabled());

        dialog.enquire(4);
        driver.step(2);
        // Having left entirely, the popup opens from small again and does not start at the full
        // size it had before.
        EXPECT_LT(scale(), 1);
        driver.tap(frame, "closeButton");
    }
};

TEST_F(Kit, APopupWithClipsIsInterruptedClosedAndOpenedWhileItLeaves) {
    playThrough<AnimatedAsyncPopupPanelElement>("AnimatedPopup");
}

TEST_F(Kit, APopupWithAnAnimatorIsInterruptedClosedAndOpenedWhileItLeaves) {
    playThrough<AnimatorAsyncPopupPanelElement>("AnimatorPopup");
}

TEST_F(Kit, NoticesWithTweensComeOneAfterTheOtherAndLeave) {
    struct Notice : AnimatedQueuePopupPanelElement<std::string, bool> {
        Notice() : AnimatedQueuePopupPanelElement(std::make_unique<TweenPlayer>()) {}
        using AnimatedQueuePopupPanelElement::enqueue;
        // The text reaches the view as a property, as in any other element.
        void onSetData(const std::string& text) override { setProperty("msgText", text); }
        void showPanelTweenEnded() override { hideAndResolve(true); }
        void onClickClose(const Sender&) override {}
    };
    // Both frames are driven by the same tween player, so one notice serves for either.
    for (std::string frame : {"Toast", "TweenedPopup"}) {
        Notice notice;
        notice.initialize("UI/Kit/" + frame);
        auto first = notice.enqueue("One"), second = notice.enqueue("Two");
        driver.waitFor([&] { return first.isSuccess(); }, 1);
        // The second notice waits in the queue until the first has been answered, and is not shown
        // along with it.
        EXPECT_FALSE(second.isCompleted());
        driver.waitFor([&] { return second.isSuccess() && !notice.enabled(); }, 1.2);
    }
}

TEST_F(Kit, AWordShrinksRatherThanBeingBroken) {
    // One long word without a blank, too wide for the button at its usual size. It could only be
    // broken within the word or run over the edge.
    show(R"("kids": [{"use": "UI/Kit/GoldButton", "Label": {"text": "Ausrüstungsplan"}}])");
    auto& label = driver.get<runtime::Label>("View");
    EXPECT_EQ(label.layout().lineCount(), 1);
    EXPECT_FALSE(label.overflows());
}

TEST_F(Kit, AllPartsOfTheSamplerAreWorkedThroughTheirElements) {
    // The sampler shows its view through the driver and keeps an element for each part, so every
    // tap can be checked from both sides.
    KitSampler kit(driver);
    kit.gold.setLeftClick([&] { calls.push_back("gold"); });

    driver.tap("View", "gold");
    EXPECT_EQ(calls, Calls{"gold"});
    EXPECT_FALSE(driver.canTap("View", "asleep"));
    driver.tap("View", "tabs/2");
    // The chosen tab is told by its sprite: blue for the one tapped, gray for the one left.
    EXPECT_EQ(driver.sprite("View", "tabs/0"), "gray button");
    EXPECT_EQ(driver.sprite("View", "tabs/2"), "blue button");
    driver.tap("View", "music");
    driver.tap("View", "sounds");
    // One tap each turns the music off and the sounds on, so the two start out different.
    EXPECT_TRUE(kit.sounds.currentValue() && !kit.music.currentValue());
    driver.slide("View", "volume", 0.75f);
    EXPECT_NEAR(kit.volume.currentValue, 0.75f, 0.01f);
    // The line break ends the entry, and is no part of the value.
    driver.type("View", "name", "Wren\n");
    EXPECT_EQ(kit.name.currentValue(), "Wren");
    driver.choose("View", "order", "By level");
    // The value is the place in the list, counted from 0, and not the text.
    EXPECT_EQ(kit.order.currentValue, 1);
    driver.scrollTo("View", "items/17");

    // Moves the selection by key before going back to tapping; the list must still open and offer
    // its rows.
    kit.gold.selectElement();
    driver.pressKey("right");
    driver.pass(0.5);
    driver.tap("View", "order");
    EXPECT_TRUE(driver.canTap("View", "=By grade"));
}

}
