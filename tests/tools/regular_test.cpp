// The regular in the main menu. His eight weeks with their battles are for `autoplay --days`.
#include "players/days/regular.h"

#include <gtest/gtest.h>

#include "data/roster/gearinfo.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/days/chores.h"
#include "players/days/training.h"
#include "players/riches.h"
#include "runtime/random.h"
#include "runtime/time/clock.h"

namespace Tavik {

struct TheRegular : testing::Test {
    Game game;
    // The seed is set after the start, so the luck of the chores does not depend on how much of it
    // the start has used.
    void SetUp() override {
        game.start();
        runtime::Random::seed(1);
    }
    static std::uint64_t count(const char* what) {
        return MainBaseServices::achievement().getRecordProgress(what);
    }
    static std::int64_t gold() { return MainBaseServices::wallet().getTotalGoldCurrency(); }
};

TEST_F(TheRegular, TakesAllThatIsFreeAndNothingTwice) {
    // Returns the gold and the number of draws after one round, so that two rounds can be compared
    // as a whole.
    auto doChores = [&] {
        Chores::shop(game);
        Chores::draw(game);
        Chores::claimMissions();
        return std::pair(gold(), count("gachaCount"));
    };
    auto goldBefore = gold();
    // The first round draws and then claims missions, whose tokens only a second round can spend.
    // After that nothing free is left, and a third round must change neither number.
    doChores();
    auto all = doChores();  // with the tokens that the missions have paid
    EXPECT_GT(gold(), goldBefore);
    EXPECT_GT(count("gachaCount"), 0u);
    EXPECT_TRUE(MainBaseServices::mission().checkMissionComplete("daily", "daily_gacha"));
    EXPECT_TRUE(MainBaseServices::mission().checkMissionComplete("daily", "daily_points_20"));
    EXPECT_EQ(doChores(), all);
}

TEST_F(TheRegular, SendsPatrolsAndKeepsTheStaminaForHisRuns) {
    constexpr int FOR_RUNS = 10;
    Riches::everything();
    game.openPage("Team");
    game.openPage("Home");
    game.closePopups();
    // Nine hours later the patrols have something to collect.
    game.setClock(DeviceClock::utcNow() + TimeSpan::fromHours(9));
    Chores::collectPatrols(game, FOR_RUNS);
    EXPECT_EQ(count("patrolCollectionCount"), 1u);
    // Quick patrols are made as well, but they must stop while the stamina for the runs is still
    // there.
    EXPECT_GT(count("quickPatrolCount"), 0u);
    EXPECT_GE(MainBaseServices::energy().getEnergy(EnergyService::STAMINA), FOR_RUNS);
}

TEST_F(TheRegular, TurnsWhatHeOwnsIntoAStrongerTeam) {
    auto& team = MainBaseServices::playerTeam();
    // A copy, so that the level and key from before the training remain for the comparison.
    const auto firstLeader = team.getMainCharacter();
    // Thirty more of the leader and thirty cores, all of grade 10, are what promoting and merging
    // use up.
    for (int copy = 0; copy < 30; ++copy) {
        MainBaseServices::dormitory().addNewCharacter(firstLeader.cardId, /*grade=*/10, /*skipSave=*/true);
        MainBaseServices::armoury().addGear("Core1", /*level=*/1, /*grade=*/10, /*autoSave=*/false,
                                            /*updateAchievement=*/true);
    }
    Riches::gold(1000);
    Riches::essence(1000);
    Riches::items(3);

    // Heroes are promoted before the team is filled, and gear is worn before gold goes into
    // levels, so the levels are bought for those who stay.
    Training::promoteHeroes(/*topGrade=*/30);
    Training::fillTeam();
    Training::mergeAndWearGear();
    Training::buyLevelsAndTalents();
    // The same key means that the leader himself has risen and was not replaced by one of his
    // copies.
    EXPECT_EQ(team.getMainCharacter().key, firstLeader.key);
    // The heroes stop at the top grade they are given. The gear has no such limit here and must
    // get beyond 30.
    EXPECT_EQ(team.getMainCharacter().grade, 30);
    EXPECT_GT(team.getMainCharacter().level, firstLeader.level);
    EXPECT_GT(team.teamGears()[std::size_t(GearType::Core)].grade, 30);
    for (auto* what : {"gearMergeCount", "gearLevelUpCount", "talentTreeCount"})
        EXPECT_GT(count(what), 0u) << what;
    // However much he buys, he must not end in debt.
    EXPECT_GE(gold(), 0);
}

}
