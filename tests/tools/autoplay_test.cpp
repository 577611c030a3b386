// Whole runs, played. Longer series are for tools/autoplay in the optimised build.
#include <gmock/gmock.h>

#include "battle/clock/dungeontime.h"
#include "battle/drops/dropitemfactory.h"
#include "battle/monsters/monsterunit.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "players/autoplayer.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"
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
    AutoPlayer player(game, AutoPlayer::Style::careful);
    player.framesAtOnce = 3;  // a crowd takes its time under the sanitizers
    auto [result, firstLevelUp, chronicle] = player.play("stage_1");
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

// The first stage's ogre, on whose end the clock waits, cannot leave his place far out of view.
struct StuckBoss : Autoplay {
    Runner run{game};
    Ref<MonsterUnit> ogre;

    void SetUp() override {
        Autoplay::SetUp();
        run.enter("stage_1");
        while (run.bosses().empty()) run.stage().update(1);
        ogre = run.bosses()[0];
        ogre->setPosition(run.lead().transform().at() + Vec2{0, -18});
        ogre->movement.setMovable(false);
    }
};

TEST_F(StuckBoss, IsReportedAsAStall) {
    double start = DungeonTime::time();
    EXPECT_THAT([&] { AutoPlayer(game, AutoPlayer::Style::idle).playToTheEnd(); },
                testing::ThrowsMessage<DriverError>(testing::HasSubstr("stands still")));
    // 20 seconds in which nothing changes; the crowd that is there already bites for a while.
    double seconds = DungeonTime::time() - start;
    EXPECT_GE(seconds, 20);
    EXPECT_LT(seconds, 35);
}

TEST_F(StuckBoss, IsSoughtByAPlayerWhoWouldRatherStay) {
    // Its pull is as strong as that of a boss. It keeps its distance, as one does that he cannot get at.
    auto bait = DropItemFactory::instance().createDropItem("coin", *PickupsInfo::manager().get("coin"));
    game.afterEachFrame = [&] {
        if (!game.isIn(GameStateID::Dungeon_Combat) || !run.machine().isInCombat()) return;
        bait->transform().setAt(run.lead().transform().at() + Vec2{0, 5});
        if (ogre->statData()->health() < ogre->statData()->MaxHealth) run.stage().stageClear();
    };
    EXPECT_TRUE(AutoPlayer(game, AutoPlayer::Style::careful).playToTheEnd().result.isVictory);
}

}
