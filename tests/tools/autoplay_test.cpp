// Whole runs, played. Longer series are for tools/autoplay in the optimised build.
#include <gtest/gtest.h>

#include "players/autoplayer.h"
#include "runtime/random.h"

namespace Tavik {

struct Autoplay : testing::Test {
    Game game;
    void SetUp() override {
        game.start();
        runtime::Random::seed(1);
    }
};

TEST_F(Autoplay, ACarefulNewcomerWinsTheFirstStage) {
    auto [result, firstLevelUp] = AutoPlayer(game, AutoPlayer::Style::careful).play("stage_1");
    EXPECT_TRUE(result.isVictory);
    EXPECT_GT(result.bossKillCounter, 0u);
    EXPECT_LT(firstLevelUp.value(), 20);
}

TEST_F(Autoplay, RandomRunsEndInAResult) {
    game.log.allow("that has been unlocked");  // the stages are played out of their order
    AutoPlayer player(game, AutoPlayer::Style::random);
    for (auto* stage : {"stage_4", "stage_5", "stage_6"}) EXPECT_EQ(player.play(stage).result.stageId, stage);
    EXPECT_EQ(game.log.count("Go to Playing"), 1) << "only the last run is remembered";
}

}
