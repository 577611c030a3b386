/*
 * Checks in which order the battle's states come when level-ups, chests, deaths, pauses, victories
 * and bosses fall together. A test raises them through the helpers of TestBattle, runs some frames
 * and compares the names of the states entered since it last asked. Taking that list also empties
 * it, so a check covers just what happened after the one before. A state that would show a screen
 * stays until goOn asks for ResumeCombat. The stage is emptied first, so events are added before
 * the battle is built.
 */
#include "battle/drops/dropitemfactory.h"
#include "run/testbattle.h"

using namespace Tavik;
using namespace testing;

namespace {

using Key = CharacterEntityEvent::Key;

// Acts after the battle's frame, as monsters and shots do.
struct Meddler : SceneComponent {
    std::function<void()> once;
    void onFrame() override {
        // The action is moved out before it runs, so it runs once, and it may set a new one for
        // the next frame without having it wiped.
        if (once) std::exchange(once, {})();
    }
};

struct BattleStates : TestBattle {
    BattleStates() { emptyTheStage(); }

    // The base constructor has already loaded the scene when this initializer runs, so the meddler
    // is made after the scene's own objects.
    Meddler& meddler = runtime::createObject("meddler").add<Meddler>();
    // The frame has run when this returns, so the action may refer to locals of the test.
    void lateInTheNextFrame(std::function<void()> action) {
        meddler.once = std::move(action);
        frames();
    }
    static void pause() { world().pauseDungeon(); }
    static void die() { kill(lead()); }
    static void win() { stage().stageClear(); }
    static void castUltimate() { tell(Key::UltimateCasted); }

    // The screens that come, each let go after some frames, until the battle runs again or is over.
    Texts screensSeen() {
        // The lead is healed before each screen is let go, as he may have died and would otherwise
        // come back with no health. Five frames after each goOn give the next state time to come.
        // A result ends the loop too, since combat does not return after the end.
        for (frames(5); !machine().isInCombat() && !result; frames(5)) {
            lead().statData()->heal(1e6f);
            goOn();
        }
        Texts seen = takeStates();
        std::erase_if(seen, [](auto& state) { return state == "Playing" || state == "ResumeCombat"; });
        return seen;
    }
};

}

TEST_F(BattleStates, InterruptionsComeOneByOneAndFreezeTheBattle) {
    start();
    pass(1);
    tell(Key::TreasureGet);
    levelUp();
    tell(Key::AnvilGet);
    // Read before a frame has run, so the comparison below also catches time that passes while the
    // first screen is coming.
    float time = stage().time();
    frames(10);
    EXPECT_THAT(takeStates(), ElementsAre("OpenTreasure"));
    EXPECT_EQ(Time::timeScale(), 0);
    EXPECT_EQ(stage().time(), time);
    goOn();
    EXPECT_THAT(screensSeen(), ElementsAre("SkillSelecting", "OpenAnvil"));
    EXPECT_GT(stage().time(), time);
}

// The order of the screens does not follow the order of the calls: pause, ultimate and death in
// one frame come as Respawn, Paused, UltimateCast, and the level-up last. A victory drops whatever
// else was waiting, even a death.
TEST_F(BattleStates, WhatHappensInTheFrameOfALevelUpIsNotLost) {
    const std::pair<std::function<void()>, Texts> cases[] = {
        {die, {"Respawn", "SkillSelecting"}},
        {pause, {"Paused", "SkillSelecting"}},
        {castUltimate, {"SkillSelecting", "UltimateCast"}},
        {[] { die(), pause(); }, {"Respawn", "Paused", "SkillSelecting"}},
        {[] { pause(), castUltimate(), die(); }, {"Respawn", "Paused", "UltimateCast", "SkillSelecting"}},
        {win, {"GameOver"}},
        {[] { die(), win(), pause(); }, {"GameOver"}},
    };
    for (auto& [happening, screens] : cases) {
        // Starts a new battle for each case, with an empty list of states and no result.
        start();
        levelUp();
        lateInTheNextFrame(happening);
        EXPECT_EQ(screensSeen(), screens);
    }
    // The last case has the lead die and win in the same frame, and it counts as a victory.
    EXPECT_TRUE(result->isVictory);
}

TEST_F(BattleStates, WhoDiesJustBeforeTheLeadCountsAndLeavesHisOrb) {
    StageEventInfo& rat = addEvent(0, StageEventType::MonsterSwarm);
    rat.pattern = SpawnPattern::VerticalWall;
    // addEvent gives its monsters no exp, so without this there would be nothing to leave behind.
    rat.exp = 20;
    start();
    pass(0.5f);
    auto orbs = [] { return DropItemFactory::instance().getAllExpItems().size(); };
    // The rat dies first, in the same frame as the lead. Its kill is counted at once, but its orb
    // shows only when the Respawn state has been left.
    lateInTheNextFrame([&] { kill(*monsters().at(0)), die(); });
    pass(1);
    EXPECT_TRUE(machine().isIn(ID::Respawn));
    EXPECT_EQ(DungeonRecorder::instance().currentCounter().killCount, 1u);
    EXPECT_EQ(orbs(), 0u);
    lead().statData()->heal(1e6f);
    goOn();
    frames(3);
    EXPECT_EQ(orbs(), 1u);
}

TEST_F(BattleStates, WhatHappensWhileThePlayerChoosesIsHeard) {
    const std::pair<std::function<void()>, Texts> cases[] = {
        {die, {"SkillSelecting", "Respawn"}},
        {[] { pause(), pause(); }, {"SkillSelecting", "Paused"}},
        {win, {"SkillSelecting", "GameOver"}},
    };
    for (auto& [happening, screens] : cases) {
        start();
        levelUp();
        frames(2);
        // Pausing is not possible now, yet a pause asked for is remembered until the choice is
        // made, and two of them give one Paused.
        EXPECT_FALSE(machine().canPause());
        happening();
        EXPECT_EQ(screensSeen(), screens);
    }
}

TEST_F(BattleStates, APauseMayComeInTheCutInAndAtTheVeryStart) {
    // start would already run the first frames, so build is used to get the pause in before them.
    build();
    pause();
    frames(5);
    EXPECT_THAT(takeStates(), ElementsAre("GameStart", "Playing", "Paused"));
    goOn();
    frames(5);
    takeStates();

    castUltimate();
    frames(2);
    // The pause follows before a frame has run, so it comes straight after the cut-in, with no
    // ResumeCombat between them.
    goOn();
    pause();
    frames(5);
    EXPECT_THAT(takeStates(), ElementsAre("UltimateCast", "Paused"));
}

TEST_F(BattleStates, NothingComesAfterTheEnd) {
    start();
    levelUp();
    frames(3);
    stage().endStage(nullptr);
    ASSERT_TRUE(result);
    // Tried both before and after some frames have run, since neither an open choice nor a late
    // request may bring the battle back.
    EXPECT_FALSE(machine().tryGoToState(ID::ResumeCombat));
    frames(3);
    EXPECT_FALSE(machine().tryGoToState(ID::ResumeCombat));
    EXPECT_FALSE(machine().tryGoToState(ID::Paused));
    frames(3);
    EXPECT_THAT(takeStates(), ElementsAre("SkillSelecting", "GameOver"));
    EXPECT_FALSE(DungeonTime::enabled());
}

TEST_F(BattleStates, TheBossWaitsForAllOthersAndIsComeBackTo) {
    addEvent(0, StageEventType::Boss, {}, "boss_owl");
    start();
    // The level-up arrives just as the boss fight begins, so SkillSelecting comes up after
    // BossFight has been entered once.
    auto levelsAsHeComes = stage().bossFightBegin().register_([](BossEvent*) { levelUp(); });
    pass(1);
    tell(Key::TreasureGet);
    frames(3);
    goOn();
    frames(5);
    EXPECT_THAT(takeStates(), ElementsAre("OpenTreasure", "ResumeCombat", "BossFight", "Playing"));

    play(3);
    // After the choice the machine returns to BossFight, as the fight is still to be carried on.
    EXPECT_THAT(takeStates(), ElementsAre("SkillSelecting", "ResumeCombat", "BossFight", "BossFight"));
    EXPECT_GT(hud.bossBar, 0.9f);

    // The chest comes in the same moment as the boss's death. It is still opened, and afterwards
    // the machine is in Playing with the bar gone.
    tell(Key::TreasureGet);
    kill(unitOf(fight().bossMonsters[0]));
    play(1);
    EXPECT_EQ(takeStates().at(0), "OpenTreasure");
    EXPECT_TRUE(machine().isIn(ID::Playing));
    EXPECT_FALSE(hud.bossBar);
}

TEST_F(BattleStates, AMiniBossIsFoughtInOneStateAndShowsHisHealthThroughout) {
    addEvent(0, StageEventType::MiniBoss, {}, "monster_ogre");
    start();
    frames(5);
    // Exactly 1 means full health, and the bar must show it again after a pause. A mini boss never
    // brings the BossFight state.
    EXPECT_EQ(hud.bossBar, 1);
    pause();
    frames(3);
    goOn();
    frames(5);
    EXPECT_THAT(takeStates(), ElementsAre("Paused", "ResumeCombat", "Playing"));
    EXPECT_EQ(hud.bossBar, 1);
    kill(unitOf(fight().bossMonsters[0]));
    play(1);
    EXPECT_FALSE(hud.bossBar);
    EXPECT_THAT(takeStates(), IsEmpty());
}

TEST_F(BattleStates, ABossWhoFallsAsHeComesLeavesNobodyInHisState) {
    addEvent(0, StageEventType::Boss, {}, "boss_owl");
    start();
    while (fight().bossMonsters.empty()) frames();
    kill(unitOf(fight().bossMonsters[0]));
    pass(1);
    EXPECT_THAT(takeStates(), ElementsAre("BossFight", "Playing"));
    // The stage clock must run on after such a fall and not stay stopped for a fight that is over.
    EXPECT_GT(stage().time(), 0.5f);
}
