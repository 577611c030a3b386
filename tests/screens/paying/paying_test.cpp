// Whatever pays or grants does so once, however it is tapped and however long it has been waiting.
#include <gtest/gtest.h>

#include "players/riches.h"
#include "runtime/input/input.h"
#include "runtime/time/clock.h"
#include "screens/paying/buttons.h"
#include "ui/panel/panel.h"

namespace Tavik {

struct EveryPayingButton : testing::Test {
    Game game;
    EveryPayingButton() {
        game.start();
        game.waitForStore();
        Riches::everything();
    }

    void tapTwice(const std::string& panel, const std::string& path, int framesBetween) {
        game.waitFor([&] { return game.canTap(panel, path); }, Game::PATIENCE, path);
        game.pass(0.6, 0.1);  // for it to come to rest
        Vec2 at = game.rect(panel, path).center();
        for (int frames : {framesBetween, 1}) {
            runtime::Input::press(at);
            runtime::Input::release(at);
            game.step(frames);
        }
    }

    const DateTime firstDay = runtime::DeviceClock::utcNow();
    // Always on the first day: the next one would bring its calendar and another stock.
    PayingButton walk(const WayToButton& way) {
        game.setClock(firstDay);
        return way.walk(game);
    }

    // He says yes to every question in the same way, and sits through adverts. Tells how the tally has
    // changed.
    std::int64_t press(const PayingButton& button, int framesBetween) {
        constexpr auto QUESTION = "ConfirmPopupUI";
        auto before = button.tally();
        tapTwice(button.panel, button.path, framesBetween);
        for (int second = 0; second < 5; ++second) {
            game.pass(1, 0.2);
            if (game.canTap(QUESTION, "confirmButton")) tapTwice(QUESTION, "confirmButton", framesBetween);
        }
        game.closePopups();
        return button.tally() - before;
    }

    void expectEachOnce(int framesBetween, double daysOfWaiting) {
        for (auto& way : waysToPayingButtons()) {
            SCOPED_TRACE(way.name);
            PayingButton button;
            ASSERT_NO_THROW(button = walk(way));
            if (daysOfWaiting > 0) game.passDays(daysOfWaiting);
            ASSERT_NO_THROW(EXPECT_EQ(press(button, framesBetween), button.once));
        }
    }
};

TEST_F(EveryPayingButton, TappedTwiceInOneFramePaysOnce) {
    expectEachOnce(/*framesBetween=*/0, /*daysOfWaiting=*/0);
}
TEST_F(EveryPayingButton, TappedInTwoFramesPaysOnce) {
    expectEachOnce(/*framesBetween=*/1, /*daysOfWaiting=*/0);
}
TEST_F(EveryPayingButton, LeftOpenOverMidnightPaysOnce) {
    expectEachOnce(/*framesBetween=*/1, /*daysOfWaiting=*/1);
}

TEST_F(EveryPayingButton, LeftOpenUntilItsOfferHasRunOutGivesNothing) {
    for (auto& way : waysToPayingButtons()) {
        if (!way.runsOut) continue;
        SCOPED_TRACE(way.name);
        auto button = walk(way);
        game.passDays(60);
        auto before = button.tally();
        game.tap(button.panel, button.path);
        game.pass(1, 0.2);
        EXPECT_FALSE(game.isShown("ConfirmPopupUI") || game.isShown("RewardsConfirmPopup"));
        EXPECT_EQ(button.tally(), before);
        game.closePopups();
    }
}

}
