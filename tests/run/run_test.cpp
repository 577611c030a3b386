/*
 * Plays whole battles from preparation to teardown and checks that they end cleanly, repeat
 * exactly for the same seed and report the right numbers. The fixture adds two tools to its base:
 * a check that nothing of a battle is left, and a frame-by-frame record of one. Tests shape the
 * stage through its rows and events first, then start it, let time pass, and tear it down or wait
 * for the result. The last test does without the fixture and drives the complete game through a
 * restart.
 */
#include "battle/equipment/equipmentsystem.h"
#include "battle/projectiles/projectile.h"
#include "battle/systems/buffsystem.h"
#include "data/battle/equipmentinfo.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "flow/gamestatemachine.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/services/mainbaseservices.h"
#include "players/game.h"
#include "run/stage/dungeonplayerstatparam.h"
#include "run/stage/mapobjects/mapobjectfactory.h"
#include "run/testbattle.h"
#include "runtime/draw/camera.h"

using namespace Tavik;
using namespace testing;

namespace {

struct BattleRun : TestBattle {
    static Texts activeObjects() {
        Texts paths;
        for (auto* root : runtime::Scene::get().roots())
            root->visit([&](const SceneObject& object) { paths.push_back(object.path()); });
        // Snapshots are compared as whole lists, so the order in which roots and children are
        // visited must not count.
        std::ranges::sort(paths);
        return paths;
    }
    // Call this after destroyDungeon and some time to settle. Entries of units may still be
    // listed, but they have to be invalid. Time scale and main camera are checked too, because a
    // pause or a camera effect could otherwise reach into the next battle.
    void expectNothingLeft() {
        EXPECT_FALSE(scene().stage || scene().dungeonWorldController || scene().dungeonPlayerController);
        EXPECT_THAT(monsters(), IsEmpty());
        EXPECT_THAT(MapObjectFactory::MapObjectUnits(), IsEmpty());
        EXPECT_THAT(UnitWorld::getAll(), Each(Property(&UnitWorld::isValid, false)));
        EXPECT_EQ(Time::timeScale(), 1);
        EXPECT_EQ(Camera::main()->object().path(), "Dungeon/Main Camera");
        EXPECT_EQ(Camera::main()->object().childCount(), 0);
    }

    // A line for each frame, which tells of all that goes on.
    Texts storyOf(std::uint64_t seed, float seconds) {
        // The value from Random is part of each line, so two runs whose generators have drifted
        // apart differ there even while nothing else shows it yet.
        Texts story;
        start(seed);
        Battlefield::steer({1, 0.5f});
        for (int frame = 0; frame < int(seconds / FRAME); ++frame) {
            play(FRAME);
            auto counted = DungeonRecorder::instance().currentCounter();
            auto& level = lead().entity.getRef<LevelComponentData>();
            // The sum of the positions stands for the whole crowd: one monster that walks
            // differently shifts it, without a line growing with the number of monsters.
            Vec2 places;
            for (auto& monster : monsters()) places += monster->transform().at();
            story.push_back(
                formatText("{0} kills, {1} gold, level {2}+{3}, {4} monsters at {5} {6}, {7} shots, luck {8}",
                           counted.killCount, counted.totalGold(), level.level(), level.exp(),
                           monsters().size(), places.x, places.y,
                           runtime::Scene::get().findAllActive<Projectile>().size(), Random::bits()));
        }
        Battlefield::steer({});
        return story;
    }
};

}

TEST_F(BattleRun, ThreeBattlesInARowGoAlikeAndLeaveNothing) {
    row().mapObjectInfos[0].interval = 3;
    addEvent(4, StageEventType::MonsterSwarm, {}, "monster_bat").hp = 10;
    // Each battle below plays 6 + 20 = 26 s, just past this end at 25 s, so a victory must be
    // there when it is asserted.
    addEvent(25, StageEventType::DungeonEnd);

    Texts stories;
    std::vector<Texts> leftovers;
    for (int battle = 0; battle < 3; ++battle) {
        // The seed is the same in each round; without that the three stories could not be
        // compared.
        start(7);
        Battlefield::steer({1, 0.5f});
        play(6);
        Battlefield::steer({});
        play(20);
        ASSERT_TRUE(result && result->isVictory);
        EXPECT_GT(result->killCounter, 5u) << "the monsters come, in every battle";
        // Written before destroyDungeon, since the lead and the monsters it reads are gone
        // afterwards.
        stories.push_back(formatText("{0} kills, {1} gold, level {2}, {3:F0} damage, at {4:F2}, {5} left",
                                     result->killCounter, result->goldAmount, result->dungeonCharacterLevel,
                                     result->playerDamageStatParam->totalDamage, lead().position().x,
                                     monsters().size()));
        scene().destroyDungeon();
        takeStates();
        pass(1);
        expectNothingLeft();
        leftovers.push_back(activeObjects());
    }
    EXPECT_THAT(stories, Each(stories[0]));
    EXPECT_THAT(leftovers, Each(leftovers[0]));
    // The roots of pools and services stay, and the effects' emitters.
    EXPECT_THAT(leftovers[0], Each(AnyOf(Not(HasSubstr("/")), StartsWith("VFXmanager/"),
                                         Eq("Dungeon/Main Camera"), Eq("Dungeon/Monsters"))));
}

// Whatever outlives a battle, and so shows in the next one, makes this fail.
TEST_F(BattleRun, KnowsNothingOfTheBattleBefore) {
    constexpr float SECONDS = 12;
    row().mapObjectInfos[0].interval = 3;
    addEvent(4, StageEventType::MonsterSwarm, {}, "monster_bat").hp = 10;
    // Recorded before any other battle of this test, as the measure for the one at the end.
    Texts fresh = storyOf(7, SECONDS);

    // Another one ends in the middle, with something of everything under way.
    param.mainCharacter = Battlefield::hero("character_24", 5);
    // A different seed and hero must give a different last line; if they did not, the equality
    // checked at the end would prove little.
    EXPECT_NE(storyOf(8, SECONDS).back(), fresh.back());
    BuffSystem::createBuffRequest(UnitStat::PropertyType::MoveSpeed,
                                  UnitStat::Modifier::ApplyType::PercentAdd, 1, 100, lead().entity,
                                  lead().entity);
    CharacterEquipmentSystem::requestMainWeapon("weapon_bow", lead().entity);
    for (auto& monster : monsters()) kill(*monster);
    levelUp();
    tell(CharacterEntityEvent::Key::TreasureGet);

    // Back to the hero of the first story, or the two could not match.
    param.mainCharacter = Battlefield::hero("character_22");
    // No destroyDungeon comes before this: the new battle starts straight over the old one, with
    // its buff, its new weapon, the deaths and the level-up still in progress.
    Texts again = storyOf(7, SECONDS);
    // Stops at the first frame that differs, which is where the cause lies; later differences
    // would merely follow from it. Both stories have the same number of lines because they last
    // equally long.
    for (std::size_t frame = 0; frame < fresh.size(); ++frame)
        ASSERT_EQ(fresh[frame], again[frame]) << "frame " << frame;
}

TEST_F(BattleRun, IsTornDownAtAnyMomentAndTheNextOneRuns) {
    emptyTheStage();
    addWave(0, 60, 0.1f, 5, 10);
    addEvent(0.5f, StageEventType::DungeonCamera, {"camera", "3"});
    addEvent(1, StageEventType::Boss, {"final"}, "boss_owl");
    // The lambdas capture nothing, so whatever they call must be usable without the fixture's this
    // pointer.
    const std::vector<std::function<void()>> moments = {
        [] {},                                                               // while it is prepared
        [] { frames(); },                                                    // as it starts
        [] { pass(0.8f); },                                                  // in a zoom
        [] { pass(2); },                                                     // with a boss announced
        [] { pass(6); },                                                     // with the boss
        [] { frames(9), levelUp(), levelUp(), frames(); },                   // with a change asked for
        [] { frames(9), world().pauseDungeon(), kill(lead()), frames(3); },  // paused, with a death to come
        [] { frames(9), stage().stageClear(); },                             // just before its result
    };
    for (auto& moment : moments) {
        build();
        moment();
        scene().destroyDungeon();
        // The second call finds no battle any more and has to be harmless.
        scene().destroyDungeon();
        pass(0.2f);
        expectNothingLeft();
        // A battle that is torn down reports no result, not even when the stage was cleared just
        // before.
        EXPECT_FALSE(result);

        // Throws away the states noted during the torn battle, so that the check below sees those
        // of the new one alone.
        takeStates();
        start();
        // 0.4 s is still before the camera event at 0.5 s and the boss at 1 s. A state change or
        // another camera size seen now would therefore come from the battle before.
        pass(0.4f);
        EXPECT_THAT(takeStates(), IsEmpty());
        EXPECT_THAT(monsters(), Not(IsEmpty()));
        EXPECT_EQ(camera().orthographicSize(), 10);
        scene().destroyDungeon();
    }
    // Longer than the times of both events, so one that had survived the teardown would have gone
    // off by now.
    pass(4);
    EXPECT_THAT(monsters(), IsEmpty());
}

TEST_F(BattleRun, EndsWithItsScene) {
    start();
    pass(3);
    world().pauseDungeon();
    frames(2);
    Assets::loadScene("Scenes/Dungeon", runtime::SceneMode::ADD);  // a second one steps aside
    frames(2);
    EXPECT_EQ(Camera::allActive().size(), 1u);
    // The battle is still paused and destroyDungeon was not called; removing the scene's object
    // has to do the whole teardown, including the time scale.
    runtime::destroy(scene().object());
    frames(2);
    // expectNothingLeft asks the scene and its main camera, so a scene has to be loaded again
    // before it.
    Assets::loadScene("Scenes/Dungeon", runtime::SceneMode::ADD);
    frames(2);
    expectNothingLeft();
}

TEST_F(BattleRun, MonstersComeAlsoWhereTheSceneHasNoManagerForThem) {
    runtime::destroy(MonsterInstanceManager::instance()->object());
    for (int battle = 0; battle < 2; ++battle) {
        start();
        pass(1.5f);
        auto first = monsters().at(0);
        float distance = fromLead(*first).length();
        pass(0.5f);
        // Coming at least 0.5 nearer within 0.5 s shows that the monster is moved as well as
        // created.
        EXPECT_LT(fromLead(*first).length(), distance - 0.5f);
        scene().destroyDungeon();
    }
}

TEST_F(BattleRun, OneThatCannotBeIsRefusedWithTheReason) {
    // Gives an empty text when the load does not fail, so a battle that is wrongly accepted shows
    // up as a wrong message.
    auto refusal = [&] {
        auto load = preload();
        load.onFailure([](auto&) {});
        return load.isFailure() ? messageOf(load.exception()) : "";
    };
    log->allow("There is no ");
    param.mainCharacter.level = 9999;
    EXPECT_EQ(refusal(), "There is no character \"character_22\" of level 9999");
    EXPECT_FALSE(scene().initialize(param));
    expectNothingLeft();

    param.mainCharacter.level = 1;
    row().waveInfos[0].enemy = "yeti";
    EXPECT_EQ(refusal(), "There is no monster \"yeti\"");
    // The unknown monster stays in place, and so does this map when the stage is changed below.
    // The messages thus also fix the order of the checks: stage, then dungeon, then monster.
    row().mapId = "moon";
    EXPECT_EQ(refusal(), "There is no dungeon \"moon\"");
    param.stageId = "stage_0";
    EXPECT_EQ(refusal(), "There is no stage \"stage_0\"");
}

TEST_F(BattleRun, TellsTheDisplayWhatChanges) {
    emptyTheStage();
    StageEventInfo& rats = addEvent(0, StageEventType::MonsterSwarm);
    rats.pattern = SpawnPattern::VerticalWall;
    rats.totalSpawn = 3;
    start();
    frames(2);
    for (auto& monster : monsters()) kill(*monster);
    tell(CharacterEntityEvent::Key::GoldGet, 40);
    pass(2.5f);
    EXPECT_EQ(hud.kills, "3");
    // The kills may bring gold of their own, which is added to the 40.
    EXPECT_EQ(hud.coins, toText(40 + DungeonRecorder::instance().currentCounter().killGold));
    EXPECT_EQ(hud.level, 1);
    EXPECT_EQ(hud.timer, "00:02");
    // Three changes are 00:00, 00:01 and 00:02: the text is set once a second, not in each frame.
    EXPECT_EQ(hud.timerChanges, 3);

    // Brings the stage to 6059.9 s, which is 100 minutes and 59.9 s. Minutes may take three
    // digits, and the seconds are cut, not rounded to 60.
    stage().update(6000 + 59.9f - stage().time());
    frames();
    EXPECT_EQ(hud.timer, "100:59");
}

TEST_F(BattleRun, TheResultPaysForThePartThatWasSurvived) {
    // The cast lets the test write round numbers into the table's own record, from which the
    // payments below are reckoned.
    auto& worth =
        const_cast<ChapterStage&>(*ChapterInfo::Manager::tryGetStageByChapterIdAndStageId(1, "stage_1"));
    worth.playerExp = 100;
    worth.essence = 30;
    emptyTheStage();
    start();
    auto paid = [](float time) {
        auto outcome = DungeonRecorder::instance().getDungeonResult(time, false);
        return std::pair(outcome->playerExp, outcome->essenceAmount);
    };
    EXPECT_EQ(paid(150), std::pair(0, 0)) << "without any event";
    addEvent(600, StageEventType::DungeonEnd);
    // With the end at 600 s, 150 s are a quarter: 25 of 100 experience, and 7.5 of 30 essence,
    // which is rounded up to 8.
    EXPECT_EQ(paid(150), std::pair(25, 8));
    EXPECT_EQ(paid(90), std::pair(16, 5));

    DungeonRecorder::instance().addReward("blueprint_chip", ProductRewardCommandType::GiveItem, 2, 10);
    DungeonRecorder::instance().updateDamageStat({"weapon_bow", HitChannel::SourceType::MainWeapon}, 70);
    levelUp();
    machine().tryGoToState(ID::GameOver);
    frames(2);
    ASSERT_TRUE(result);
    EXPECT_FALSE(result->isVictory);
    EXPECT_EQ(result->dungeonCharacterLevel, 2);
    ASSERT_EQ(result->playerDamageStatParam->pLayerDamageStats.size(), 1u);
    EXPECT_EQ(result->playerDamageStatParam->pLayerDamageStats[0].damage, 70);
    DungeonRecorder::instance().clearData();
    EXPECT_EQ(result->rewards->size(), 1) << "the next battle takes nothing from it";
}

TEST_F(BattleRun, RerollsAndSecondLivesAreCounted) {
    auto& energy = MainBaseServices::energy();
    EnergyRecord record;
    energy.addEnergy(888, 5, record, false);
    start();
    EXPECT_EQ(stage().respawnRemainCount, 3);
    EXPECT_TRUE(stage().useSkillReroll());
    EXPECT_FALSE(stage().useSkillReroll());
    EXPECT_EQ(stage().skillRerollCount, 0);

    // Leaves exactly one, whatever the stock was. The lives of a battle are the smaller of this
    // stock and 3, and they are read at its start, hence the new start below.
    energy.useEnergy(888, energy.getEnergy(888) - 1);
    start();
    EXPECT_EQ(stage().respawnRemainCount, 1);
}

TEST(BattleAndRestart, ASoftRestartEndsTheBattleAndLeadsToTheMainMenu) {
    Game game;
    game.start();
    DungeonPrepareParam param;
    param.chapterId = 1;
    param.stageId = "stage_1";
    param.mainCharacter = Battlefield::hero("character_22");
    auto scene = DungeonSceneManager::instance();
    auto load = scene->preloadDungeon(param);
    game.waitFor([&] { return load.isSuccess(); });
    ASSERT_TRUE(scene->initialize(param));
    game.pass(2);
    // Paused on purpose, so that the restart has a time scale to put right.
    DungeonTime::pause(true);

    GameStateMachine::instance().goToState(GameStateID::RestartGame);
    // Checked without a frame in between: the battle must be gone as soon as goToState returns.
    EXPECT_FALSE(scene->stage);
    EXPECT_EQ(Time::timeScale(), 1);
    game.waitForState(GameStateID::MainMenu);
    EXPECT_EQ(DungeonSceneManager::instance(), scene);
}
