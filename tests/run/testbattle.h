/*
 * Builds a battle and drives it frame by frame from a test. The constructor loads the game and its
 * scene, puts in a world whose screens are waiting states, and makes the notebook the current
 * display. A test then fills the stage row and calls start, which preloads, seeds the random
 * numbers, initializes the dungeon and begins to record the states entered. After that frames,
 * pass and play move time on, goOn lets a waiting state go, and takeStates hands over the record.
 * Most accessors follow pointers that are set only once the battle is built.
 */
#pragma once
// A whole battle in the game's scene, without screens. The display is a notebook, and the states that would
// show a screen wait until the test lets them go. The stage is that of the first chapter, emptied for the
// test to fill.
#include <gmock/gmock.h>

#include "battle/clock/dungeontime.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/stats/lifecomponents.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "data/battle/stages/stageinfo.h"
#include "driver/logwatch.h"
#include "flow/input/inputsystemmanager.h"
#include "gameui/loading/loadingui.h"
#include "mainbase/adventure/dungeonresult.h"
#include "platform/assets/templatepoolmanager.h"
#include "players/battle/battlefield.h"
#include "run/battlehud.h"
#include "run/dungeoncameracontroller.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "run/stage/stage.h"
#include "run/states/combatstates.h"
#include "run/states/passingstates.h"
#include "runtime/random.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

namespace Tavik {

struct NotebookHud : IBattleHud {
    std::string timer, kills, coins;
    std::vector<std::string> warnings;
    int timerChanges = 0, level = 0;
    // Empty while no bar is shown, otherwise the boss's share of health, with 1 for full.
    std::optional<float> bossBar;

    void showTutorialPart(bool) override {}
    void setCharacterPortrait() override {}
    void showControl() override {}
    void hideControl() override {}
    // Assigning a fresh notebook also clears the warnings and sets timerChanges back to 0.
    void resetDisplay() override { *this = {}; }
    // Counts the calls, even if the text stays the same.
    void setTimerText(const std::string& text) override { timer = text, ++timerChanges; }
    void setKillCounterText(const std::string& text) override { kills = text; }
    void setCoinText(const std::string& text) override { coins = text; }
    void setLevelText(int value) override { level = value; }
    void setTargetExpRatio(float) override {}
    void showWarning(const std::string& warning) override { warnings.push_back(warning); }
    // A bar at 0 has been opened but not yet filled, which does not mean that the boss is dead.
    void showBossDisplay() override { bossBar = 0; }
    void showBossWave(UnitEntity boss) override {
        updateBossHp(UnitStat::getStatOf(boss)->health(), UnitStat::getStatOf(boss)->MaxHealth);
    }
    void updateBossHp(float newHp, float maxHp) override { bossBar = newHp / maxHp; }
    void hideBossHpDisplay() override { bossBar.reset(); }
};

// The ID is a template argument, so each state gets a type of its own and can be added to the
// world as a separate component. It does nothing to leave by itself.
template <const DungeonStateID& ID> struct WaitingState : StateBase {
    const DungeonStateID& state() const override { return ID; }
};

struct TestBattle : testing::Test {
    using ID = DungeonStateID;
    using Texts = std::vector<std::string>;
    static constexpr float FRAME = Battlefield::FRAME;

    NotebookHud hud;
    // Optional, so that the watch begins only in the constructor's body, after the game's data and
    // the loading screen are set up.
    std::optional<LogWatch> log;
    DungeonPrepareParam param;
    Ptr<DungeonResult> result;

    TestBattle() {
        Battlefield::loadGame();
        LoadingUI::instance().initialize("LocalUI/LoadingUI");
        log.emplace();
        Assets::loadScene("Scenes/Dungeon", runtime::SceneMode::ADD);
        // The scene has to be loaded and running before scene() is used below.
        frames(2);
        // Must come before a battle is preloaded, or the game's own world with its screens would
        // be taken.
        useWorldWithoutScreens();
        IBattleHud::current = &hud;
        InputSystemManager::instance().setInputSystemState(InputSystemState::Dungeon);
        param.chapterId = 1;
        param.stageId = "stage_1";
        param.mainCharacter = Battlefield::hero("character_22");
        _handles += scene().dungeonEnded.register_([this](const Ptr<DungeonResult>& told) {
            // A battle may end once. build sets the result back to null, so a test can run several
            // battles in a row.
            EXPECT_FALSE(result);
            result = told;
        });
    }
    ~TestBattle() override {
        // The dungeon goes first, while the notebook it may still write to is the current display.
        scene().destroyDungeon();
        IBattleHud::current = nullptr;
    }

    // ---- Before the battle

    StageInfo& row() const { return const_cast<StageInfo&>(*StageInfo::manager().get(param.stageId)); }
    void emptyTheStage() {
        row().waveInfos.clear();
        row().eventInfos.clear();
        row().mapObjectInfos.clear();
    }
    // Its monsters are harmless, hardly move, and outlast the lead's arrows.
    StageEventInfo& addEvent(float time, StageEventType type, const Texts& options = {},
                             const std::string& enemy = "monster_rat") {
        // The reference points into the row's list, and adding another event may move the entries,
        // so set what is needed before the next call.
        StageEventInfo& event = row().eventInfos.emplace_back();
        // The id is the size after adding, so the first event is "1" and the second "2".
        event.eventId = toText(row().eventInfos.size());
        event.startTime = time;
        event.eventType = type;
        event.options.assign(options.begin(), options.end());
        event.enemy = enemy;
        event.hp = 100000;
        event.totalSpawn = 1;
        return event;
    }
    // Times and interval are in seconds of the stage. As with events, ids count up from "1".
    WaveInfo& addWave(float from, float to, float interval, int minimum, int maximum) {
        WaveInfo& wave = row().waveInfos.emplace_back();
        wave.waveId = toText(row().waveInfos.size());
        wave.enemy = "monster_rat";
        wave.hp = 100000;
        wave.spd = 6;
        std::tie(wave.startTime, wave.endTime, wave.interval) = std::tie(from, to, interval);
        std::tie(wave.minimum, wave.maximum) = std::tie(minimum, maximum);
        return wave;
    }

    // Puts a tree that `fill` makes, with a T on its root, in the place of the game's own.
    template <class T> static void replaceTemplate(const std::string& path, auto fill) {
        // The root is named after the last part of the path: "Dungeon/World" gives "World".
        // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
        std::shared_ptr<SceneObject> tree(&SceneObject::makeTemplate(path.substr(path.rfind('/') + 1)),
                                          [](SceneObject* root) { SceneObject::discardTree(*root); });
        fill(*tree);
        // This pointer shows the component but shares ownership of the whole tree, so the tree
        // lives as long as the pool keeps its root. `fill` must have added a T, otherwise the
        // pointer is null.
        Ptr<T> root(std::shared_ptr<T>(tree, tree->get<T>().orNull()));
        ZephEngineBridge::asset::TemplatePoolManager::instance().pools.initialize(path, root, 0, true);
    }

    Future<std::any> preload() {
        // Loading gets on only while frames run, so waiting means stepping.
        auto load = scene().preloadDungeon(param);
        while (!load.isCompleted()) frames();
        return load;
    }
    // The battle is built; `start` also runs it up to its first frame of combat.
    void build(std::uint64_t seed = 1) {
        preload().value();
        // Seeded after the loading, so that random numbers drawn while loading do not change the
        // battle.
        Random::seed(seed);
        result = nullptr;
        // An ASSERT leaves only this function, so the test that called it goes on after the
        // failure.
        ASSERT_TRUE(scene().initialize(param));
        // The world exists only now, but has not run a frame yet, so GameStart is the first state
        // recorded.
        _handles += world().afterStateChangeFromTo().register_(
            [this](const ID*, const ID* to) { _states.push_back(to->toText()); });
    }
    void start(std::uint64_t seed = 1) {
        build(seed);
        frames(2);
        // Checking also empties the record, so a test sees only what comes after Playing.
        ASSERT_EQ(takeStates(), (Texts{"GameStart", "Playing"}));
    }

    // ---- In it

    static DungeonSceneManager& scene() { return *DungeonSceneManager::instance(); }
    static DungeonWorldController& world() { return *scene().dungeonWorldController; }
    static DungeonStateMachine& machine() { return *world().dungeonStateMachine; }
    static DungeonCameraController& camera() { return *world().mainCamera(); }
    static Stage& stage() { return *scene().stage; }
    static BossFightController& fight() { return scene().bossFightController(); }
    static CharacterUnit& lead() { return *world().characterUnit(); }
    static Vec2 fromLead(const SceneComponent& thing) {
        return thing.transform().at() - lead().position().xy();
    }
    // Returns a list of its own, which stays as it is while monsters come or die.
    static List<Ref<MonsterUnit>> monsters() {
        auto all = MonsterInstanceManager::instance()->object().getAllInChildren<MonsterUnit>();
        return {all.begin(), all.end()};
    }
    // Throws std::bad_cast if the unit's body is no MonsterUnit.
    static MonsterUnit& unitOf(UnitEntity monster) {
        return dynamic_cast<MonsterUnit&>(*monster.getRef<UnitBodyComponentData>().body);
    }
    Texts takeStates() { return std::exchange(_states, {}); }

    static void frames(int count = 1) {
        while (count-- > 0) {
            // What one frame asked for is loaded before the next one runs, so a test does not
            // depend on the speed of the disk.
            Assets::finishLoading();
            runtime::Runtime::step(FRAME);
        }
    }
    // Parts of a frame are dropped, so less than one FRAME runs nothing. Screens are not let go
    // here, and the stage may stand still meanwhile.
    static void pass(float seconds) { frames(int(seconds / FRAME)); }
    static void goOn() { machine().tryGoToState(ID::ResumeCombat); }
    // Lets each screen go as soon as it has come, and keeps the lead alive.
    void play(float seconds) {
        // Stops early once the battle has a result. Only the three screens named below are let go:
        // Paused, Respawn and UltimateCast wait for a goOn from the test.
        for (int i = 0; i < int(seconds / FRAME) && !result; ++i) {
            if (machine().isIn(ID::SkillSelecting) || machine().isIn(ID::OpenTreasure) ||
                machine().isIn(ID::OpenAnvil))
                goOn();
            lead().statData()->heal(1e6f);
            frames();
        }
    }

    // ---- What may happen

    static void kill(DamageableUnit& victim) {
        // The health is emptied first, then the death begins with the lead as the killer, even if
        // he is the victim.
        victim.statData()->setHealth(0);
        victim.startDie(lead(), false);
    }
    static void levelUp() {
        // Raises the level directly, without any experience being collected.
        auto& level = lead().entity.getRef<LevelComponentData>();
        level.setLevel(level.level() + 1);
    }
    static void tell(CharacterEntityEvent::Key key, int value = 1) {
        DungeonEventSystem::instance()->dispatchCharacterEntityEvent(key, lead().entity, nullptr, value);
    }

private:
    // States that need no screen are the game's own, and six that would open one are replaced by
    // waiting ones.
    static void useWorldWithoutScreens() {
        replaceTemplate<DungeonWorldController>("Dungeon/World", [](SceneObject& root) {
            root.add<DungeonWorldController>();
            root.add<DungeonStateMachine>();
            root.add<PrepareState>();
            root.add<GameStartState>();
            root.add<CombatState>();
            root.add<BossState>();
            root.add<ResumeCombatState>();
            root.add<GameOverState>();
            root.add<WaitingState<ID::SkillSelecting>>();
            root.add<WaitingState<ID::OpenTreasure>>();
            root.add<WaitingState<ID::OpenAnvil>>();
            root.add<WaitingState<ID::UltimateCast>>();
            root.add<WaitingState<ID::Paused>>();
            root.add<WaitingState<ID::Respawn>>();
        });
    }

    Texts _states;
    RegistrationGroup _handles;
};

// Compares by distance, so that rounding in positions below a hundredth does no harm.
MATCHER_P(IsAt, place, "") { return (arg - place).length() < 0.01f; }

}
