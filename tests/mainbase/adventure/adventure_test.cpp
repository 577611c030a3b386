/*
 * Plays the adventure from stage results to patrol rewards on a small chapter table, with no
 * battle being fought. Results come in either as events through finish or as a stored
 * DungeonResult that payRun pays out, and the tests then read records, counters, currencies and
 * the number of writes. Time moves only when a test calls wait, and restart shows what was really
 * stored. Expected amounts follow from the hourly rates in the fixture's table.
 */
#include "data/table/loadtable.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/adventure/dungeonservice.h"
#include "mainbase/economy.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using testing::ElementsAre;

struct Adventure : Economy {
    Adventure() {
        // The rates are per hour of patrol. Only stage_1 has all four, stage_2 gives gold alone
        // and stage_4 names none, so the reward lines tell which stage was walked.
        loadTable<ChapterInfo>(R"([
          {"chapterId": 1, "stages": [
            {"stageId": "stage_1", "patrolGold": 100, "patrolExp": 1, "blueprintStack": 0.25, "gearStack": 0.7},
            {"stageId": "stage_2", "patrolGold": 37}]},
          {"chapterId": 2, "stages": [{"stageId": "stage_4"}]}])");
        enterMainMenu();
    }
    // Bound before the constructor's body enters the main menu and used again after restart(), so
    // it relies on adventure() naming an object that outlives the registration.
    AdventureService& adventure = MainBaseServices::adventure();

    static void finish(int chapterId, const std::string& stageId, bool isVictory, float seconds = 300,
                       unsigned kills = 0) {
        ServiceEvent::onDungeonResult({stageId, chapterId, isVictory, kills, 0, 0, 0, seconds, 0, {}, 1, 0});
    }
    std::string choice() {
        auto info = adventure.getRecentAdventureInfo();
        return formatText("{0} {1} {2} {3}", info.chapterId, info.stageId, info.difficulty, info.missionMode);
    }
    static List<std::string> lines(const List<RewardRecord>& records) {
        return ListExtension::map(records, [](auto& r) {
            return formatText("{0} {1}", r.itemId().empty() ? toText(r.rewardType) : r.itemId(), r.count());
        });
    }
    // The refresh brings the stacked rewards up to the present before they are read. Both calls
    // get the same time, so no line can come from a different moment than the others.
    List<std::string> pending() {
        adventure.refreshPatrolRewardStack(now.unixMilliseconds(), true);
        return lines(adventure.getPatrolRewardTimeAndRewardStackRewardRecord(now.unixMilliseconds(), true));
    }
};

TEST_F(Adventure, ARunIsPaidOnceAndCounted) {
    auto drops = makePtr<DungeonResult::Rewards>();
    drops->add("ticket_gear_0", {"ticket_gear", ProductRewardCommandType::GiveItem, 2, 0, 1});
    PlayerDataGateway::instance()->dungeonSaveData().setResult(
        makePtr<DungeonResult>("stage_1", 1, false, 80, 2, 0, 30, 99, 40, drops, 12, 50));
    writes = 0;
    // Rewards, counters and the removal of the result share a single write. If they were stored
    // apart, a stop in between could pay the run twice or lose it; the payRun after the restart
    // finds nothing left to pay.
    EXPECT_TRUE(DungeonService::payRun());
    EXPECT_EQ(writes, 1);
    EXPECT_FALSE(adventure.lastDungeonResult()->isVictory);
    restart();
    EXPECT_FALSE(DungeonService::payRun());
    // A new player has 900 gold and the run brings 40. In the counters below, the run's level 12
    // counts as 11 level ups, since the first level is not gained.
    EXPECT_EQ(amountOf(Currency::GOLD), 940);
    EXPECT_EQ(amountOf(Currency::ESSENCE), 30);
    EXPECT_EQ(countOf("ticket_gear"), 2);
    const std::pair<const char*, unsigned> counters[] = {
        {"dungeonKillCount", 80},    {"bossKillCount", 2},       {"highestDungeonKillCount", 80},
        {"dungeonLevelUpCount", 11}, {"gemUsedAmountCount", 50}, {"dungeonWinCount", 0}};
    for (auto [key, value] : counters) EXPECT_EQ(counter(key), value) << key;
    EXPECT_FALSE(adventure.getStageRecord("stage_2"));
    EXPECT_FALSE(adventure.isPatrolUnlocked());
}

TEST_F(Adventure, TheLongestRunIsTheBestAndOfEqualOnesTheLast) {
    // The kills 1, 2 and 3 only serve to tell the runs apart: the second replaces the first at
    // equal time, and the shorter third is counted but does not become the best.
    finish(1, "stage_1", false, 100, 1);
    finish(1, "stage_1", false, 100, 2);
    finish(1, "stage_1", false, 99, 3);
    EXPECT_EQ(adventure.getStageRecord("stage_1")->bestResult, (StagePlayRecord::PlayResult{100, 2, 0}));
    EXPECT_EQ(adventure.getStageRecord("stage_1")->totalPlayCount, 3);
}

TEST_F(Adventure, FirstWinsOpenStagesAndChapters) {
    finish(1, "stage_1", true);
    // The repeated win must not count as a first clear again, nor open anything beyond stage_2.
    finish(1, "stage_1", true);
    EXPECT_EQ(choice(), "1 stage_2 Normal Main");
    EXPECT_EQ(counter("mainStageFirstClearCount"), 1u);
    EXPECT_FALSE(adventure.getChapterRecord(2));

    finish(1, "stage_2", true);
    restart();
    EXPECT_EQ(choice(), "2 stage_4 Normal Main");
    EXPECT_TRUE(adventure.getChapterRecord(1)->hasCleared);
    // Chapter 2 is the last in the table, so it is counted as cleared, but no further unlock is
    // counted and the choice stays where it was.
    finish(2, "stage_4", true);
    EXPECT_EQ(counter("chapterClearCount"), 2u);
    EXPECT_EQ(counter("chapterUnlockCount"), 1u);
    EXPECT_TRUE(log.has("Unable to unlock Chapter 3"));
    EXPECT_EQ(choice(), "2 stage_4 Normal Main");
}

TEST_F(Adventure, AChapterThatShouldBeOpenIsOpenedAtTheNextEntry) {
    for (auto id : {"stage_1", "stage_2"}) {
        StagePlayRecord won(id);
        won.totalClearCount = 1;
        // The wins are written straight into the data, past the result event, so chapter 2 is not
        // opened by them. The first restart makes up for it, and the second must find it done,
        // which is why the log line appears once.
        AdventureService::getAdventureData().setStageRecord(won, true);
    }
    restart();
    restart();
    EXPECT_EQ(choice(), "2 stage_4 Normal Main");
    EXPECT_EQ(counter("chapterClearCount"), 1u);
    EXPECT_EQ(log.count("Auto unlocked Next Chapter: True"), 1);
}

TEST_F(Adventure, WhatWasNeverChosenGetsADefault) {
    auto& data = AdventureService::getAdventureData();
    adventure.postAdventureInfo({}, false);
    data.setSelectedStage(std::nullopt, false);
    data.setSelectedDifficulty(DifficultyMode(99), false);  // a later version's
    writes = 0;
    EXPECT_EQ(choice(), "1 stage_1 Normal Main");
    EXPECT_EQ(choice(), "1 stage_1 Normal Main");
    EXPECT_EQ(log.count("Default Selected"), 4);
    // Both reads together cause one write: the first stores the defaults, and the second finds
    // them in place.
    EXPECT_EQ(writes, 1);
}

TEST_F(Adventure, TheTeamGoesIntoBattleWithoutItsGaps) {
    DungeonService::goToDungeon(1, "", DifficultyMode::Hard, MissionMode::Event);
    EXPECT_FALSE(screens->battle);

    // Place 1 held character_24 and place 2 character_26. After the swap place 1 is the gap and
    // place 3 holds character_24, so the supports go in the order 26, 24.
    MainBaseServices::playerTeam().swapTeamMember(1, 3);
    for (int entries = 0; entries < 3; ++entries) {
        // Asked before each entry, so it is still false after two of them; the third makes the
        // popup due, and that survives the restart.
        EXPECT_FALSE(adventure.canShowRatingPopup());
        DungeonService::goToDungeon(1, "stage_2", DifficultyMode::Hard, MissionMode::Event);
    }
    EXPECT_EQ(screens->battle->mainCharacter.cardId, "character_22");
    EXPECT_THAT(ListExtension::map(screens->battle->supportCharacters, [](auto& c) { return c.cardId; }),
                ElementsAre("character_26", "character_24"));
    EXPECT_EQ(screens->battle->gears.size(), 5u);
    restart();
    EXPECT_EQ(choice(), "1 stage_2 Hard Event");
    EXPECT_TRUE(adventure.canShowRatingPopup());
    adventure.setRatingPopupIsShown();
    EXPECT_FALSE(adventure.canShowRatingPopup());
}

TEST_F(Adventure, ASupportOfALaterVersionStaysAtHome) {
    auto stranger = MainBaseServices::playerTeam().getCharacter(1);
    stranger.cardId = "of tomorrow";
    playerSave().dormitory->updateRecord(stranger);
    // An unknown support is merely left out and the run begins, whereas an unknown main character
    // makes startRun refuse.
    EXPECT_TRUE(DungeonService::startRun(1, "stage_1", DifficultyMode::Normal, MissionMode::Main));
    EXPECT_THAT(ListExtension::map(screens->battle->supportCharacters, [](auto& c) { return c.cardId; }),
                ElementsAre("character_26"));
}

TEST_F(Adventure, ThePatrolGathersFromTheFirstWinOnAndForADayAtMost) {
    wait(0.5);
    finish(1, "stage_1", true);
    wait(3.25);
    EXPECT_THAT(pending(), ElementsAre("SoftCurrency 325", "GiveAccountExp 3", "GearsBox_G10 2"));
    wait(0.25);
    EXPECT_THAT(pending(), ElementsAre("SoftCurrency 350", "GiveAccountExp 3", "GiveRandomBlueprint 1",
                                       "GearsBox_G10 2"));
    wait(100);
    // The 103.5 hours since the win are cut to 24: 100 x 24 gold, 24 experience, 0.25 x 24 = 6
    // blueprints and 0.7 x 24 = 16.8 boxes, of which only whole ones are given.
    EXPECT_THAT(pending(), ElementsAre("SoftCurrency 2400", "GiveAccountExp 24", "GiveRandomBlueprint 6",
                                       "GearsBox_G10 16"));

    writes = 0;
    adventure.collectPatrol();
    EXPECT_EQ(writes, 1);
    EXPECT_EQ(counter("patrolCollectionCount"), 1u);
    EXPECT_EQ(amountOf(Currency::GOLD), 3300);
    EXPECT_EQ(playerSave().armoury->gears.size(), 17);
    EXPECT_THAT(pending(), ElementsAre());
    // The 0.8 of a box left from 16.8 stays in the stack for later, although pending shows no line
    // for it.
    EXPECT_EQ(AdventureService::getAdventureData().patrolGearStack(), 0.8);
}

TEST_F(Adventure, ARestartAddsNothingToAPatrolThatWasCollectedToTheLast) {
    finish(1, "stage_1", true);
    wait(20);  // 5 blueprints and 14 boxes
    pending();
    adventure.collectPatrol();
    // Twenty hours give whole numbers, so no fraction remains. The stack has to be exactly 0 here,
    // or the restart below would not test the case where a collected stack looks like one that
    // never gathered.
    ASSERT_EQ(AdventureService::getAdventureData().patrolGearStack(), 0);
    restart();
    EXPECT_THAT(pending(), ElementsAre());
}

TEST_F(Adventure, ThePatrolGoesOnAfterAClockThatWasAhead) {
    constexpr double YEAR = 365 * 24;
    wait(YEAR);
    finish(1, "stage_1", true);
    wait(-YEAR);
    // The patrol's time now lies a year in the future. Nothing is gathered for the negative span,
    // and the next four hours count from here instead of waiting until the clock has caught up.
    EXPECT_THAT(pending(), ElementsAre());
    wait(4);
    EXPECT_THAT(pending(), ElementsAre("SoftCurrency 400", "GiveAccountExp 4", "GiveRandomBlueprint 1",
                                       "GearsBox_G10 2"));
}

TEST_F(Adventure, AQuickPatrolWalksTheStageThatWasWonLast) {
    EXPECT_THAT(
        lines(adventure.getPatrolRewardsByTime(10, false)),
        ElementsAre("SoftCurrency 1000", "GiveAccountExp 10", "GiveRandomBlueprint 2", "GearsBox_G10 7"));
    finish(1, "stage_2", true);
    EXPECT_THAT(lines(adventure.getPatrolRewardsByTime(5, false)), ElementsAre("SoftCurrency 185"));
}

TEST_F(Adventure, AQuickPatrolIsPaidAndStoredAsAWhole) {
    using enum VoPurchase::MessageType;
    auto& energy = MainBaseServices::energy();
    // Asks whether a quick patrol is possible and then sends it, so each call that answers None
    // also spends stamina and pays. The reason starts as OutOfStock, which no step expects, to
    // show up an answer that was never filled in.
    auto refusal = [&] {
        auto why = OutOfStock;
        bool isReady = adventure.isQuickPatrolReady(why);
        EXPECT_EQ(isReady, !adventure.sendQuickPatrol().hasError);
        return why;
    };
    writes = 0;
    EXPECT_EQ(refusal(), None);
    EXPECT_EQ(writes, 1);
    EXPECT_EQ(refusal(), None);
    EXPECT_EQ(refusal(), OutOfStamina);
    EnergyRecord stamina;
    energy.addStamina(30, stamina, false, false);
    EXPECT_EQ(refusal(), None);
    EXPECT_EQ(refusal(), Patrol_Quick_InSufficient_Times);
    restart();
    // Each patrol costs 15: 30 pays for two, the added 30 for the third, and 15 remain. The fourth
    // is therefore refused for its number, not for stamina. Each paid five hours of stage_1, 500
    // gold.
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 15);
    EXPECT_EQ(amountOf(Currency::GOLD), 900 + 3 * 500);
    EXPECT_EQ(counter("quickPatrolCount"), 3u);
}

TEST_F(Adventure, ARunTakesItsStaminaOnlyWhenItBegins) {
    auto& energy = MainBaseServices::energy();
    auto startRun = [](const char* stageId) {
        return DungeonService::startRun(1, stageId, DifficultyMode::Normal, MissionMode::Main);
    };
    EXPECT_FALSE(startRun(""));
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 30);
    writes = 0;
    EXPECT_TRUE(startRun("stage_1"));
    EXPECT_EQ(writes, 1);
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 25);

    // A level out of range and an unknown card each refuse the run with one toast and leave the
    // stamina at 25. The old record is put back at the end of each turn, so that the second case
    // fails for its own reason.
    for (auto [cardId, level] : {std::pair("character_22", 9999), {"of tomorrow", 1}}) {
        auto member = MainBaseServices::playerTeam().getMainCharacter(), changed = member;
        changed.cardId = cardId;
        changed.level = level;
        playerSave().dormitory->updateRecord(changed);
        screens->toasts.clear();
        EXPECT_FALSE(startRun("stage_1"));
        EXPECT_EQ(screens->toasts.size(), 1) << cardId;
        EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 25);
        playerSave().dormitory->updateRecord(member);
    }

    // Leaves 4 of the 25, one less than a run costs. The battle is cleared because the earlier
    // successful run had set it.
    energy.useEnergy(EnergyService::STAMINA, 21);
    screens->battle = {};
    EXPECT_FALSE(startRun("stage_1"));
    EXPECT_FALSE(screens->battle);
    EXPECT_THAT(screens->messages, ElementsAre(VoPurchase::MessageType::OutOfStamina));
    EXPECT_EQ(counter("mainStageEntryCount"), 1u);
}

}
