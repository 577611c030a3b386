/*
 * Plays stages from hand-written rows of waves and events and checks what appears, when and where,
 * up to the result. Rows must be added before start(); time then moves by pass(), play() or
 * watch(), which turns newcomers and warnings into lines of text. The stage's clock stands still
 * while a boss is fought, so seconds played and stage().time() drift apart. EveryStage does the
 * same with the game's own stages.
 */
#include "battle/drops/dropitemfactory.h"
#include "battle/effects/areaindicator.h"
#include "battle/monsters/surroundings.h"
#include "data/battle/pickupsinfo.h"
#include "platform/audio/audio.h"
#include "run/stage/spawning/waveentity.h"
#include "run/testbattle.h"

using namespace Tavik;
using namespace testing;
using enum StageEventType;

namespace {

// Takes the place of the real player and notes only the names passed to play(), so tests can
// compare the order of the music.
struct Jukebox : SceneComponent, IAudioPlayer {
    std::vector<std::string> played;
    void playOneShot(const std::string&) override {}
    void loadAudio(const std::string&) override {}
    void play(const std::string&, const std::string& name) override { played.push_back(name); }
};

struct Timeline : TestBattle {
    Timeline() {
        emptyTheStage();
        // The jukebox exists by now, because members are initialized before the constructor's body
        // runs.
        ViewAudio::setAudioManager(jukebox);
    }
    Jukebox& jukebox = runtime::createObject("jukebox").add<Jukebox>();

    // A line for each monster and warning that appears: the stage's clock, what, and where from the lead.
    Texts watch(float seconds) {
        Texts lines;
        // Only whole frames are played; a remainder shorter than FRAME is dropped.
        for (int i = 0; i < int(seconds / FRAME); ++i) {
            frames();
            std::string clock = formatNumber(stage().time(), "F1");
            // Taking the list leaves an empty one behind, so each warning is told once. Within a
            // frame, warnings come before monsters.
            for (auto& warning : std::exchange(hud.warnings, {})) lines.push_back(clock + " " + warning);
            for (auto& monster : monsters())
                if (_known.insert(monster->entity.unitId()).second)
                    lines.push_back(formatText("{0} {1} {2}", clock, monster->object().name.substr(0, 3),
                                               whereIs(*monster)));
        }
        return lines;
    }
    static std::string whereIs(const MonsterUnit& monster) {
        auto [x, y] = fromLead(monster);
        // Half the view is 5.625 by 10. A monster at 6, -3 is at the edge, one at 3, 0 is given as
        // \"3 0\", and one at 9, 0 is too far out and is given in numbers as well.
        bool isJustOutOfView =
            (std::abs(x) > 5.6f || std::abs(y) > 10) && std::abs(x) < 8 && std::abs(y) < 12.5f;
        return isJustOutOfView ? "at the edge" : formatText("{0} {1}", std::lround(x), std::lround(y));
    }
    // Experience is left out. A material shows its id, rarity and value, such as a:50x2, and other
    // drops show their id alone.
    static Texts dropsOf(const MonsterUnit& monster) {
        Texts drops;
        for (auto& drop : monster.entity.getRef<DropItemComponentData>().dropItems)
            if (drop->type != PickupItemType::Exp)
                drops.push_back(drop->type == PickupItemType::Material
                                    ? formatText("{0}:{1}x{2}", drop->pickupId, drop->rarity, drop->value)
                                    : drop->pickupId);
        return drops;
    }
    StageEventInfo& addBoss(float time, const Texts& options = {}) {
        StageEventInfo& boss = addEvent(time, Boss, options, "boss_owl");
        boss.pattern = SpawnPattern::Boss;
        return boss;
    }

private:
    // Kept from one watch() to the next, so a monster is reported once. One that came during
    // pass() is still unknown and shows up in the next watch().
    std::set<std::uint32_t> _known;
};

}

TEST_F(Timeline, AScriptedStageRunsAsWrittenAndIsWon) {
    addWave(10, 16.5f, 2, 2, 9);
    addEvent(27, DungeonWarning, {"swarm"});
    StageEventInfo& ring = addEvent(30, MonsterSwarm, {"ignoreSpawnOverlap"}, "monster_wisp");
    // Two on a ring of radius 3 stand at 3, 0 and -3, 0. They come twice, five seconds apart,
    // which gives the four lines at 30 and 35.
    ring.pattern = SpawnPattern::RingWall;
    ring.spawnRadius = 3;
    ring.totalSpawn = ring.repeat = 2;
    ring.interval = 5;
    addBoss(60, {"Final", "offset", "0", "4"});
    // Never heard, because the clock stops at 60 for the final boss and the stage is won there.
    addEvent(61, DungeonWarning, {"never"});
    start();

    EXPECT_THAT(watch(62.5f), ElementsAre("11.0 Rat at the edge", "12.0 Rat at the edge",
                                          "14.1 Rat at the edge", "16.1 Rat at the edge", "27.0 swarm",
                                          "30.0 Wis 3 0", "30.0 Wis -3 0", "35.0 Wis 3 0", "35.0 Wis -3 0"));
    // The boss's event has cleared the field, but the owl itself is not there yet. It follows in
    // the next watch(), with the clock still at 60.
    EXPECT_THAT(monsters(), IsEmpty());
    EXPECT_THAT(jukebox.played, ElementsAre("boss"));
    EXPECT_THAT(watch(5), ElementsAre("60.0 Owl 0 4"));
    EXPECT_THAT(takeStates(), ElementsAre("BossFight"));
    EXPECT_EQ(hud.timer, "01:00");

    MonsterUnit& owl = unitOf(fight().bossMonsters[0]);
    // A quarter of the owl's 100000, as the bar shows.
    owl.statData()->setHealth(25000);
    frames();
    EXPECT_NEAR(*hud.bossBar, 0.25f, 0.01f);
    kill(owl);
    frames(2);
    ASSERT_TRUE(result);
    EXPECT_TRUE(result->isVictory);
    EXPECT_EQ(result->survivedTime, 60);
    EXPECT_EQ(result->bossKillCounter, 1u);
    EXPECT_EQ(result->killCounter, 1u) << "those whom the boss swept away don't count";
}

TEST_F(Timeline, MayBeginInTheMiddleAsIfNothingHadBeenBefore) {
    // Over before second 20, so it sends nobody. The next wave still has its turn at 22 but ends
    // before 24, and the missed warning is not made up for.
    addWave(0, 9, 1, 2, 9);
    addWave(0, 23, 2, 0, 9);
    addWave(25, 60, 1, 0, 9);
    addEvent(10, DungeonWarning, {"missed"});
    addEvent(22, DungeonWarning, {"heard"});
    scene().opening.second = 20;
    start();
    EXPECT_THAT(watch(7), ElementsAre("22.0 heard", "22.0 Rat at the edge", "26.0 Rat at the edge"));
    // The opening second was used up by the first start, so this one begins at zero.
    start();
    EXPECT_LT(stage().time(), 1) << "only once";
}

TEST_F(Timeline, AWaveKeepsToItsMaximumAndFillsUpAfterDeathsAndFights) {
    // A turn every 0.1 seconds would bring about ten rats in the first second, but the maximum
    // holds them at three.
    addWave(0, 100, 0.1f, 0, 3);
    addEvent(3, MiniBoss, {}, "monster_ogre").drops.push_back("treasure");
    start();
    pass(1);
    ASSERT_EQ(monsters().size(), 3u);
    EXPECT_THAT(dropsOf(*monsters()[0]), ElementsAre(":0x0")) << "a draw from the stage's box";
    kill(*monsters()[0]);
    // The wave must notice the death at once, because its count decides whether there is room for
    // another.
    EXPECT_EQ(stage().waveEntities[0]->currentEnemyCount(), 2);
    pass(1);
    EXPECT_EQ(monsters().size(), 3u);

    pass(2);
    // Only the ogre is left: its arrival removed the rats, and the clock waits at 3 until it is
    // dead.
    ASSERT_EQ(monsters().size(), 1u);
    EXPECT_THAT(dropsOf(*monsters()[0]), ElementsAre("treasure"));
    EXPECT_EQ(stage().time(), 3);
    kill(*monsters()[0]);
    pass(1);
    EXPECT_EQ(monsters().size(), 3u) << "those who vanished for the ogre make room";
    // A mini boss changes neither the state of the battle nor the music.
    EXPECT_THAT(takeStates(), IsEmpty());
    EXPECT_THAT(jukebox.played, IsEmpty());
}

TEST_F(Timeline, AFightWithTwoBossesEndsWithTheSecondAndTheStageGoesOn) {
    addBoss(1, {"offset", "0", "5"}).totalSpawn = 2;
    addEvent(2, DungeonEnd);
    start();
    pass(2);
    // The bosses are due but haven't appeared yet. Five paused seconds must not bring them nearer.
    world().pauseDungeon();
    pass(5);
    EXPECT_THAT(monsters(), IsEmpty()) << "they wait for the pause";
    goOn();
    pass(2.5f);
    ASSERT_EQ(fight().bossMonsters.size(), 2u);

    // One boss at half health and the other dead leave 50000 of 200000, a quarter. A bar for the
    // survivor alone would show a half.
    unitOf(fight().bossMonsters[1]).statData()->setHealth(50000);
    kill(unitOf(fight().bossMonsters[0]));
    frames(2);
    EXPECT_NEAR(*hud.bossBar, 0.25f, 0.01f) << "of both";
    // The dead boss has left the list, so index 0 is now the second one.
    kill(unitOf(fight().bossMonsters[0]));
    play(0.5f);
    // The fight is over but the stage isn't: its end lies at second 2, which the clock reaches
    // only after going on.
    EXPECT_FALSE(hud.bossBar || result);
    EXPECT_THAT(jukebox.played, ElementsAre("boss", "dungeon"));
    play(1);
    EXPECT_TRUE(result && result->isVictory);
}

TEST_F(Timeline, AnArenaEndsWithItsFight) {
    addBoss(0);
    addEvent(0, BossWall, {}, "arena_post").spawnRadius = 5;
    start();
    pass(3.5f);
    const Vec2 farAway{100, 100};
    EXPECT_NE(fight().clampInsideBossWallBoundary(farAway, 0), farAway);
    kill(unitOf(fight().bossMonsters[0]));
    // With the fight over the limit is gone, and even a far point comes back unchanged.
    EXPECT_EQ(fight().clampInsideBossWallBoundary(farAway, 0), farAway);
}

TEST_F(Timeline, NoBossLeapsOutOfARoundArena) {
    addBoss(0);
    StageEventInfo& ring = addEvent(0, BossWall, {}, "arena_ice");
    std::tie(ring.pattern, ring.spawnRadius) = std::tuple(SpawnPattern::RingWall, 8.0f);
    start();
    pass(3.5f);
    Vec2 middle = lead().position().xy();
    // A margin of 3 leaves 5 of the radius of 8. The point 6, 8 lies 10 away and is drawn in to 3,
    // 4, while 2, -4 lies about 4.5 away and stays.
    EXPECT_THAT(Surroundings::insideBossWall(middle + Vec2{6, 8}, 3), IsAt(middle + Vec2{3, 4}));
    EXPECT_THAT(Surroundings::insideBossWall(middle + Vec2{2, -4}, 3), IsAt(middle + Vec2{2, -4}));
}

TEST_F(Timeline, WavesAndHordesStillComeAfterAZoom) {
    addEvent(0.1f, DungeonCamera, {"camera", "5"});
    // A turn every quarter second gives about eight rats in the two seconds watched, of which six
    // are asked for.
    addWave(0, 4, 0.25f, 0, 99);
    StageEventInfo& horde = addEvent(2, MonsterSwarm, {}, "monster_spider");
    horde.pattern = SpawnPattern::Horde;
    horde.totalSpawn = 6;
    start();
    pass(1.5f);
    // Makes the rats already on the field known, so that the next call lists only those who come
    // after the zoom.
    watch(FRAME);
    Texts newcomers = watch(2);
    EXPECT_THAT(newcomers, Contains(HasSubstr("Rat")).Times(Ge(6)));
    EXPECT_THAT(newcomers, Contains(HasSubstr("Spi")).Times(Ge(4)));
}

TEST_F(Timeline, AFightWithoutABossIsOverAtOnce) {
    // Three ways to a fight that has no boss: a pattern other than Boss, then two rows with a
    // common monster. Each must end at once, and the last, being final, must still bring a result.
    addEvent(1, MiniBoss, {}, "monster_ogre").pattern = SpawnPattern::Ring;
    addEvent(2, MiniBoss, {}, "monster_rat");
    addEvent(3, Boss, {"final"}, "monster_rat");
    log->expect("without a boss");
    start();
    pass(6.5f);
    EXPECT_EQ(log->count("without a boss"), 3);
    EXPECT_TRUE(result);
}

TEST_F(Timeline, TwoMiniBossesOfOneMomentDontTrapTheBattle) {
    addEvent(1, MiniBoss, {}, "monster_ogre");
    addEvent(1, MiniBoss, {}, "monster_ogre");
    start();
    pass(2);
    // One death has to be enough, although two events of the same moment each began a fight.
    kill(unitOf(fight().bossMonsters[0]));
    EXPECT_FALSE(fight().inBossFight);
}

TEST_F(Timeline, ABossStaysAwayFromABattleThatHasEnded) {
    addBoss(0);
    start();
    // The boss's event has fired, but it takes longer than this to appear. The four seconds after
    // the end would be enough if it were still coming.
    pass(1);
    stage().endStage(nullptr);
    pass(4);
    EXPECT_THAT(monsters(), IsEmpty());
}

TEST_F(Timeline, EventsRepeatAndFaultyRowsAreTold) {
    addEvent(0, DungeonWarning, {"once"});
    // Takes the id of the first row, so it is refused and its text isn't heard.
    addEvent(0, DungeonWarning, {"same id"}).eventId = "1";
    // Without an interval the repeats follow one another frame by frame, all still within 1.0 on
    // the clock.
    addEvent(1, DungeonWarning, {"each frame"}).repeat = 3;
    addEvent(1, None);
    addWave(50, 60, 1, 1, 1);
    // Would send rats from the start if it were accepted. Its id is taken by the wave above, so
    // none appear.
    addWave(0, 60, 1, 1, 1).waveId = "1";
    for (auto* line :
         {"EventDeployer already exists: 1", "WaveDeployer already exists: 1", "currentStageEvent is null"})
        log->expect(line);
    start();
    EXPECT_THAT(watch(3), ElementsAre("0.0 once", "1.0 each frame", "1.0 each frame", "1.0 each frame"));
}

TEST_F(Timeline, EventsPutThingsOnTheField) {
    StageEventInfo& swarm = addEvent(0, MonsterSwarm);
    swarm.pattern = SpawnPattern::VerticalWall;
    swarm.totalSpawn = 2;
    // Plain drops go to the first monster only, and an unknown id is passed over.
    swarm.drops.assign({"magnet", "no such thing"});
    // Read in threes of id, rarity and value. The last two entries don't make a full group and are
    // left out. Unlike the plain drops, materials go to both monsters.
    swarm.materialDrops.assign({"a", "50", "2", "b", "5", "1", "c", "1"});
    addEvent(0.2f, DungeonDropItem, {"offset", "0", "6"}).drops.assign({"coin", "coin", "coin"});
    addEvent(0.2f, DungeonDropItem).drops.assign({"healBox"});
    addEvent(0.2f, DungeonIndicator, {AreaIndicator::DefaultPath, "2", "5", "3", "6"});
    start();
    pass(0.5f);
    EXPECT_THAT(dropsOf(*monsters()[0]), ElementsAre("magnet", "a:50x2", "b:5x1"));
    EXPECT_THAT(dropsOf(*monsters()[1]), ElementsAre("a:50x2", "b:5x1"));

    auto& factory = DropItemFactory::instance();
    auto& coins = factory.getItemListByType(PickupItemType::Gold);
    ASSERT_EQ(coins.size(), 3u);
    EXPECT_THAT(fromLead(*coins[0]), IsAt(Vec2{0, 7}));
    // Several drops of one event lie in a circle of radius 1 around its offset 0, 6: the first at
    // 0, 7, and the second 0.875 aside and 0.485 below the middle.
    EXPECT_THAT(fromLead(*coins[1]), IsAt(Vec2{0.875f, 5.515f}));
    EXPECT_NEAR(fromLead(*factory.getItemListByType(PickupItemType::Food)[0]).length(), 10, 0.01f);

    List<Vec2> marks;
    for (auto* root : runtime::Scene::get().roots())
        if (auto mark = root->getInChildren<AreaIndicator>()) marks.push_back(fromLead(*mark));
    EXPECT_THAT(marks, ElementsAre(IsAt(Vec2{3, 0})));
}

struct EveryStage : TestBattle, WithParamInterface<int> {};
// The upper bound is not included, so these are stages 1 to 6.
INSTANTIATE_TEST_SUITE_P(, EveryStage, Range(1, 7));

// At a twentieth of its length.
TEST_P(EveryStage, EndsInAnArenaThatHoldsLeadAndBosses) {
    param.stageId = "stage_" + toText(GetParam());
    param.chapterId = GetParam() <= 3 ? 1 : 2;
    // Start and end shrink alike, so the order of the rows is kept: a wave from 100 to 200 runs
    // from 5 to 10.
    for (auto& wave : row().waveInfos) wave.startTime /= 20, wave.endTime /= 20;
    for (auto& event : row().eventInfos) event.startTime /= 20;
    start();
    while (!machine().isIn(ID::BossFight) || !fight().finalBoss) {
        // Earlier bosses hold the clock, so they are killed to let the stage reach its final one.
        if (!fight().finalBoss && !fight().bossMonsters.empty()) kill(unitOf(fight().bossMonsters[0]));
        play(0.25f);
    }
    Vec2 middle = lead().position().xy();
    // The limit is square here: both coordinates are cut to 6.2 by themselves, with a margin of 1.
    EXPECT_THAT(fight().clampInsideBossWallBoundary(middle + Vec2{20, -20}, 1),
                IsAt(middle + Vec2{6.2f, -6.2f}));
    Rect arena = Rect::around(middle, {13.6f, 13.6f});
    // Four seconds in each direction, long enough to press against the walls, with the lead and
    // the bosses checked every quarter second.
    for (Vec2 way : {Vec2{1, 0}, Vec2{-1, 1}, Vec2{0, -1}}) {
        Battlefield::steer(way);
        for (int i = 0; i < 16; ++i) {
            play(0.25f);
            ASSERT_TRUE(arena.contains(lead().position().xy()));
            for (UnitEntity boss : fight().bossMonsters)
                ASSERT_TRUE(arena.contains(unitOf(boss).position().xy()));
        }
    }
    while (!fight().bossMonsters.empty()) kill(unitOf(fight().bossMonsters[0]));
    play(0.5f);
    EXPECT_TRUE(result && result->isVictory);
}
