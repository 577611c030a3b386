// From the home page into a run and back.
#include <gmock/gmock.h>

#include "core/text/numberextension.h"
#include "flow/gamestatemachine.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/playersavedata.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/battle/runner.h"
#include "players/game.h"
#include "players/riches.h"
#include "runtime/store/preferences.h"
#include "screens/listeners.h"

namespace Tavik {

// Every test gets a Game of its own, and the helpers work at two levels: runAndGiveUp and goHome
// tap through the screens as a player would, while firstStageWon and enterMainMenuAgain put a
// result into the save and skip the fight.
struct RoundTrip : testing::Test {
    Game game;

    static int stamina() { return MainBaseServices::energy().getEnergy(EnergyService::STAMINA); }
    // Comes back null when no result awaits payment, so the tests use it as a yes or no. Otherwise
    // it points at the saved object itself, and a change made through it is what gets paid.
    static Ptr<DungeonResult> waitingResult() {
        return PlayerDataGateway::instance()->dungeonSaveData().getResult();
    }
    // The result is only built here. It counts for nothing until a test hands it to setResult,
    // which leaves time to add experience or kills first.
    static Ptr<DungeonResult> firstStageWon() {
        auto win = makePtr<DungeonResult>();
        win->stageId = "stage_1";
        win->chapterId = 1;
        win->isVictory = true;
        return win;
    }

    // Must begin on the home page. It ends in the result state, with the result already in the
    // save but not yet paid, and goHome has to follow before the next run can start.
    void runAndGiveUp() {
        game.tap("HomePage", "UIE_Button_Battle");
        game.waitForState(GameStateID::Dungeon_Combat);
        game.pass(2);
        game.tap("DungeonMainUI", "pauseGameButton");
        game.tap("PauseUI", "exitDungeonButton");
        game.tap("ConfirmPopupUI", "confirmButton");
        game.waitForState(GameStateID::Dungeon_Result);
    }
    // Popups are closed last, once the page is there, so that they don't cover what the test taps
    // or reads next.
    void goHome() {
        game.tap("ResultUI", "goHomeButton");
        game.waitForPage(GameStateID::UI_Main_Home);
        game.closePopups();
    }
    // Going through the MainMenu state is what makes the game look for a waiting result. Waiting
    // for the home page makes sure that the payment is over before the test checks it.
    void enterMainMenuAgain() {
        GameStateMachine::instance().goToState(GameStateID::MainMenu);
        game.waitForPage(GameStateID::UI_Main_Home);
    }

    using Census = std::map<std::string, int>;  // by name
    // Counts objects by the name of their root and their own name, at whatever depth they lie. Two
    // objects called Icon under one root give a count of 2, while one under another root has an
    // entry of its own.
    static Census objectsInTheScene() {
        Census census;
        for (auto* root : runtime::Scene::get().roots()) {
            // These keep one of each effect and drop that chance has brought.
            if (root->name == "VFXmanager" || root->name.ends_with("Pool")) continue;
            for (auto& place : root->getAllInChildren<Transform>(true))
                ++census[root->name + ": " + place->object().name];
        }
        return census;
    }
};

TEST_F(RoundTrip, ThreeRunsInARowAreEachPaidOnceAndLeaveNothingBehind) {
    game.start();
    MainBaseServices::adventure().setRatingPopupIsShown();  // else it is asked for after the third run
    Cheats::unlockChapter(2);
    game.tap("HomePage", "UIE_Button_Chapter");
    game.tap("ChapterSelectionFSPopUp", "UIE_Button_NextChapter");
    game.tap("ChapterSelectionFSPopUp", "UIE_Button_SelectStage");
    auto& chapter = *ChapterInfo::manager().get(2);
    // Taken after the chapter popup has been used and before the first run, so that each return
    // home can be held against the same numbers.
    const auto listeners = menuListenerCounts();
    std::vector<Census> objects;

    // The run number is also the play count expected for the stage, which is why it starts at 1.
    for (int run = 1; run <= 3; ++run) {
        SCOPED_TRACE(run);
        // Gold and stamina are read anew in each round, since the checks below look at what this
        // one run changed.
        auto gold = MainBaseServices::wallet().getTotalGoldCurrency();
        int staminaBefore = stamina();
        runAndGiveUp();
        waitingResult()->goldAmount = 70;  // so short a run finds none
        goHome();

        EXPECT_FALSE(waitingResult());
        EXPECT_EQ(
            MainBaseServices::adventure().getStageRecord(chapter.stages[0].stageId).value().totalPlayCount,
            run);
        EXPECT_EQ(game.sprite("HomePage", "UIE_Button_Chapter"), toText(chapter.coverPath));
        // A run costs 5 stamina: with 30 before it, the bar must read 25/30 after it.
        EXPECT_EQ(game.texts("TopBar", "energy")[0], formatText("{0}/30", staminaBefore - 5));
        EXPECT_EQ(game.text("TopBar", "coin"), NumberExtension::toDisplayString(gold + 70));
        // One more coin, given after the return, shows that the bar still listens and isn't merely
        // drawn once on entry: it must go from gold + 70 to gold + 71.
        Riches::gold(1);
        EXPECT_EQ(game.text("TopBar", "coin"), NumberExtension::toDisplayString(gold + 71));
        EXPECT_TRUE(game.isShown("NavigationBar", "UIE_Button_ToSpaceShip/Selected"));
        EXPECT_EQ(menuListenerCounts(), listeners);
        objects.push_back(objectsInTheScene());
    }
    // The third return is compared with the first, not with the time before any run, because the
    // first run may create things that rightly stay. A name unknown to the first census reads as 0
    // there, so a newly appearing object fails as well.
    for (auto& [name, count] : objects[2]) EXPECT_LE(count, objects[0][name]) << name;
}

TEST_F(RoundTrip, AResultThatWaitsInTheSaveIsPaidAtTheNextEntryOnly) {
    game.start();
    auto win = firstStageWon();
    win->playerExp = 1;
    PlayerDataGateway::instance()->dungeonSaveData().setResult(win);
    // Read after the result has been put into the save, so that the one point of experience can
    // only come from the entries below.
    auto exp = MainBaseServices::playerProgress().getPlayerLevelAndExp().second;
    const auto listeners = menuListenerCounts();

    // The first entry pays and the second must find nothing left. Were the result paid twice, the
    // experience would be 2 higher instead of 1.
    enterMainMenuAgain();
    enterMainMenuAgain();
    EXPECT_EQ(MainBaseServices::playerProgress().getPlayerLevelAndExp().second, exp + 1);
    // Paying the win must also record stage_1 as cleared, which opens the next node of the list.
    EXPECT_FALSE(game.isShown("HomePage", "UIE_List_StageNodes/1/Locked"));
    EXPECT_EQ(menuListenerCounts(), listeners);
}

TEST_F(RoundTrip, ARunThatEndsAfterMidnightCountsForTheNewDay) {
    game.start();
    // Reads the saved record of the daily mission afresh at each call, so that after midnight it
    // sees the new day's group and not the old one.
    auto kills = [] {
        Ptr<MissionGroupRecord> daily;
        MissionRecord mission;
        MainBaseServices::mission().getOrCreateMissionGroupRecord("daily", daily);
        daily->tryGetMissionRecord("daily_kills", mission);
        return mission.progress;
    };
    for (int day : {1, 2}) {
        auto win = firstStageWon();
        // The numbers differ so that a carried-over count would show: the second day must end at
        // 200, where adding to the first day's 100 would give 300.
        win->killCounter = 100 * day;
        PlayerDataGateway::instance()->dungeonSaveData().setResult(win);
        // Midnight falls between the end of the run and its payment, so the kills are counted on
        // the day of the payment.
        game.passDays(1);
        enterMainMenuAgain();
        EXPECT_EQ(kills(), 100u * day);
    }
}

TEST_F(RoundTrip, TheTutorialsRunCountsForNoStageWhereTutorialsAreOff) {
    game.start();
    Cheats::resetTutorial();
    // Here the run is really fought and won by the Runner, and yet the checks below expect neither
    // a waiting result nor a first clear.
    Runner run(game);
    run.waitForFight();
    run.win();
    run.goHome();
    EXPECT_FALSE(waitingResult());
    EXPECT_FALSE(playerSave().adventure->lastFirstClearedChapterStageInfo());
}

TEST_F(RoundTrip, TheWriteThatPaysAResultAlsoForgetsIt) {
    game.start();
    auto win = firstStageWon();
    auto& gateway = *PlayerDataGateway::instance();
    gateway.dungeonSaveData().setResult(win);
    // The unpaid result is written out before the watch begins. From then on the stored entry
    // holds a result, which the comparison below needs for writes that come before the payment.
    gateway.saveDungeonData(gateway.dungeonSaveData());

    int writesSincePaid = 0;
    auto watch = LocalPlayerDataGateway::playerDataSaved().register_([&] {
        bool isPaid = bool(MainBaseServices::adventure().getStageRecord("stage_1"));
        auto entry = runtime::Preferences::get().text(LocalPlayerDataGateway::DUNGEON_KEY);
        // Both sides must change in the same write. Before the payment the stored result isn't
        // null and the stage has no record; afterwards it is null and the record exists. If a
        // write held only one of the two, a game closed at that moment would pay twice or not at
        // all.
        EXPECT_EQ(SaveDocument::decode(entry).text("result") == "null", isPaid);
        // Adds 1 for a write that finds the stage recorded and 0 for others. The check at the end
        // uses it to prove that the watch did see a write after the payment.
        writesSincePaid += isPaid;
    });
    enterMainMenuAgain();
    EXPECT_GT(writesSincePaid, 0);
}

TEST_F(RoundTrip, AChosenStageOfAnotherChapterGivesWayToTheFirstOfThisOne) {
    game.start();
    // Chapter 2's first stage is chosen while the player is still in the first chapter, so the
    // choice doesn't belong to the chapter that the home page shows.
    playerSave().adventure->setSelectedStage(ChapterInfo::manager().get(2)->stages[0].stageId.value(), true);
    enterMainMenuAgain();
    EXPECT_EQ(playerSave().adventure->selectedStage(), "stage_1");
}

TEST_F(RoundTrip, ARunWithoutAHeroCostsNothing) {
    game.start();
    // The service hands out the property only for observing, so it is cast back to the type that
    // can be set. An empty record stands for having no hero.
    dynamic_cast<ReactiveProperty<CharacterRecord>&>(
        MainBaseServices::playerTeam().mainCharacterChangedObservable())
        .setValue({});
    game.tap("HomePage", "UIE_Button_Battle");
    // Half a second gives a wrongly started run the time to leave the home page before the state
    // is checked.
    game.pass(0.5);
    EXPECT_TRUE(game.isIn(GameStateID::UI_Main_Home));
    EXPECT_EQ(stamina(), 30);
}

TEST_F(RoundTrip, ANewPlayerBeginsInTheTutorialsRun) {
    // Has to be set before the start, which is when the game decides where a player goes first.
    game.settings.develop = false;
    game.start();
    // The history of states is searched, not the present one, because the game may already have
    // moved on by the time start returns.
    EXPECT_THAT(game.takeVisitedStates(), testing::Contains("Dungeon_Preload_Tutorial"));
    EXPECT_FALSE(game.find("HomePage"));
}

TEST_F(RoundTrip, TheStageOfTheCommandLineIsRunOnceAndForFree) {
    game.settings.firstStage = "stage_5";
    game.start();
    EXPECT_TRUE(game.isIn(GameStateID::Dungeon_Preload));
    EXPECT_EQ(MainBaseServices::adventure().getRecentAdventureInfo().stageId, "stage_5");
    // The setting is emptied once it has been used, and that is what keeps the stage from being
    // run a second time.
    EXPECT_EQ(game.settings.firstStage, "");
    EXPECT_EQ(stamina(), 30);
}

}
