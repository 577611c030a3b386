// A window that is wider than high, with the frame around the game that players have. Tests and tools are
// without it.
#include <gtest/gtest.h>

#include "battle/drops/dropitemfactory.h"
#include "battle/monsters/surroundings.h"
#include "battle/team/characterunit.h"
#include "players/battle/runner.h"
#include "runtime/canvas/canvas.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/output/screen.h"
#include "ui/fitting/safeframeui.h"
#include "ui/fitting/screenaspectfitter.h"

namespace Tavik {

struct WideWindow : testing::Test {
    static constexpr auto HUD = Runner::HUD;
    Game game;
    Runner run{game};

    WideWindow() {
        Screen::openHidden(1600, 900);
        ScreenAspectFitter::setSafeFrame(&SafeFrameUI::instance());
    }
    bool isInSight(Vec2 place) {
        Vec2 onScreen = Camera::main()->worldToScreenPoint({place, 0}).xy();
        return game.rect(HUD).contains(runtime::Canvas::toCanvas(onScreen));
    }
};

// Between walls the camera stops where nothing more is to be seen.
TEST_F(WideWindow, TheHeroStaysInSightOnTheMoonFair) {
    run.start("stage_19");
    Vec2 start = run.lead().position().xy();
    for (Vec2 way : {Vec2{8, 0}, Vec2{-8, 0}}) {
        run.lead().setPosition(start + way);
        game.step(3);
        EXPECT_TRUE(isInSight(start + way)) << way.x;
    }
}

// A drag beside the game steers the hero as one on it does, but not through a shade.
TEST_F(WideWindow, ADragBesideTheGameSteersUntilAShadeLiesThere) {
    run.start();
    run.waitForFight();
    auto wayDragged = [&] {
        Vec2 start = run.lead().transform().at(), finger{200, 600};
        game.press(finger);
        game.move(finger + Vec2(60, 0));
        game.step(10);
        game.release(finger + Vec2(60, 0));
        return distance(run.lead().transform().at(), start);
    };
    EXPECT_GT(wayDragged(), 0.1f);
    run.levelUp();
    EXPECT_EQ(wayDragged(), 0);
    run.pickCard(0);
    run.waitForFight();
    run.pause();
    EXPECT_EQ(wayDragged(), 0);
}

TEST_F(WideWindow, WhatTheFrameCoversCountsAsUnseen) {
    run.start();
    Rect view = Surroundings::view();  // outside of which the waves set out
    EXPECT_NEAR(view.width / view.height, 9.0f / 16, 0.01f);

    auto chest =
        DropItemFactory::instance().createDropItem("treasure", *PickupsInfo::manager().get("treasure"));
    for (float aside : {4.0f, 9.0f}) {
        chest->transform().setAt(run.lead().transform().at() + Vec2(aside, 0));
        game.step(2);
        EXPECT_NE(game.isShown(HUD, "pointers/arrow"), isInSight(chest->transform().at())) << aside;
    }
}

}
