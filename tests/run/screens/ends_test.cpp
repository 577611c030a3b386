/*
 * Plays the game through its screens and checks how a run ends: the offer of a second life after a
 * fall, the result with its doubled reward, and the way home. In the fixture, run brings the
 * battle to a wanted moment, while game taps buttons, reads texts and lets time pass. What a run
 * has earned is followed from the saved result to the wallet, which receives it at home. Later
 * tests use a game of their own to restart during loading, to ask for an unknown stage and to play
 * the first battle.
 */
#include "mainbase/adventure/dungeonprepareparam.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/outside/advertsdk.h"
#include "playing.h"
#include "run/dungeonscenemanager.h"
#include "run/flow/dungeoncombatstate.h"
#include "run/flow/dungeonresultstate.h"
#include "runtime/audio/audio.h"
#include "runtime/device/device.h"
#include "screens/router/router.h"

namespace Tavik {
namespace {

// Id of the energy that pays for revivals by advert; each one granted takes 1 from it.
constexpr int ADVERT_LIVES = 168;

WalletService& wallet() { return MainBaseServices::wallet(); }
// Reads the save anew at each call, so it follows a doubling, and it is null once the result has
// been paid out.
Ptr<DungeonResult> savedResult() { return PlayerDataGateway::instance()->dungeonSaveData().getResult(); }
// This setting is shared and stays until it is changed, so a test sets it before the tap that asks
// for the advert.
AdvertSdk::Behaviour& adverts() { return AdvertSdk::instance().behaviour; }

}

using SecondLife = InARun;

TEST_F(SecondLife, CostsMoreEachTimeAndThereAreThree) {
    wallet().addCurrency(Currency::REVIVE_TOKENS, 3, false);
    wallet().addCurrency(Currency::GEMS, 60, false);
    auto gems = wallet().getTotalDiamondCurrency();
    // Tokens read price/held: the first life costs 1 of 3, the second 2 of the remaining 2. With
    // no token left the third is sold for 50 gems, and there the label reads held/price.
    for (auto [button, price] : {std::pair<const char*, std::string>("respawnItemButton", "1/3"),
                                 {"respawnItemButton", "2/2"},
                                 {"gemButton", toText(gems) + "/50"}}) {
        run.fall();
        game.pass(0.7);
        EXPECT_EQ(game.text(RESULT, button), price);
        // Comparing two truth values for inequality means that exactly one of the buttons is
        // shown.
        EXPECT_NE(game.isShown(RESULT, "respawnItemButton"), game.isShown(RESULT, "gemButton"));
        game.tap(RESULT, button);
        run.waitForFight();
        EXPECT_EQ(run.lead().statData()->health(), run.lead().statData()->MaxHealth);
    }
    Vec2 start = run.lead().transform().at();
    game.pressKey("d", 0.3);
    EXPECT_GT(run.lead().transform().at().x, start.x + 0.3f) << "he is on his feet again";

    // After three lives the fourth fall leads straight to the result, with no offer.
    run.fall();
    EXPECT_TRUE(game.isIn(GameStateID::Dungeon_Result));
    EXPECT_EQ(wallet().getTotalDiamondCurrency(), gems - 50);
    EXPECT_EQ(savedResult()->gemSpendAmount, 50);
}

TEST_F(SecondLife, IsOfferedForTenSecondsWhateverTheFrameRate) {
    run.fall();
    // The countdown is rounded up: with 9.5 s left it reads 10, and after 9 more seconds the last
    // half second reads 01. The 0.7 s that follow carry it past the end.
    game.pass(0.5, 1.0 / 30);
    EXPECT_EQ(game.text(RESULT, "countDown"), "10");
    game.pass(9, 1.0 / 30);
    EXPECT_EQ(game.text(RESULT, "countDown"), "01");
    game.pass(0.7);
    EXPECT_TRUE(game.isIn(GameStateID::Dungeon_Result));
}

TEST_F(SecondLife, WaitsForWhoLooksAtAnotherWindow) {
    // During a fight, losing the window pauses the run, and it has to be resumed by hand.
    game.lookAway(0.1);
    EXPECT_TRUE(run.isIn(State::Paused));
    game.tap(PAUSE, "resumeGameButton");
    run.waitForFight();
    run.fall();
    // 12 s would use up the whole offer if time ran on while the player is away.
    game.lookAway(12);
    EXPECT_EQ(game.text(RESULT, "countDown"), "10");
    game.pass(11, 0.1);
    EXPECT_TRUE(game.isIn(GameStateID::Dungeon_Result));
}

TEST_F(SecondLife, WaitsForItsAdvertAndIsNotGivenForOneThatIsClosedEarly) {
    int lives = MainBaseServices::energy().getEnergy(ADVERT_LIVES);
    game.pass(2);
    // Of the 14 s that pass below, the advert takes 12, in which the countdown stands still. The
    // other 2 bring it from 10 to 08.
    adverts().showSeconds = 12;
    adverts().showing = AdvertSdk::Showing::CLOSED_EARLY;
    run.fall();
    game.tap(RESULT, "respawnView/adButton");
    game.pass(14, 0.1);
    EXPECT_TRUE(run.isIn(State::Respawn));
    EXPECT_EQ(game.text(RESULT, "countDown"), "08") << "it has gone on after the advert";
    EXPECT_EQ(MainBaseServices::energy().getEnergy(ADVERT_LIVES), lives);

    adverts().showing = AdvertSdk::Showing::WATCHED;
    game.tap(RESULT, "respawnView/adButton");
    // Stops shortly before the 12 s of the advert are over; the wait then catches the moment when
    // the offer is left.
    game.pass(11.5, 0.1);
    game.waitFor([&] { return !run.isIn(State::Respawn); });
    EXPECT_EQ(MainBaseServices::energy().getEnergy(ADVERT_LIVES), lives - 1);
}

// There is no advert then, but he has pressed what says "Free".
TEST_F(SecondLife, AndTheDoubledRewardAreFreeWithoutANetwork) {
    runtime::Device::facts().reachability = runtime::Reachability::None;
    int lives = MainBaseServices::energy().getEnergy(ADVERT_LIVES);
    run.fall();
    game.tap(RESULT, "respawnView/adButton");
    run.waitForFight();
    // The life is free of the advert only; it still takes one from the stock.
    EXPECT_EQ(MainBaseServices::energy().getEnergy(ADVERT_LIVES), lives - 1);

    DungeonRecorder::instance().addGold(500);
    run.win();
    // Noted before the tap, because the doubling overwrites the saved amount.
    int found = savedResult()->goldAmount;
    game.tap(RESULT, "resultView/adButton");
    game.pass(1);
    EXPECT_EQ(savedResult()->goldAmount, 2 * found);
}

TEST_F(SecondLife, AnAdvertThatEndsAfterTheBattleRevivesNobody) {
    AdvertSdk::instance().showToPlayer = {};  // its card would cover the button
    int lives = MainBaseServices::energy().getEnergy(ADVERT_LIVES);
    game.pass(2);
    run.fall();
    game.tap(RESULT, "respawnView/adButton");
    // Gives up while the advert is still running. When it ends, the battle is already decided, so
    // it may neither revive the lead nor take from the stock.
    game.tap(RESULT, "gameOverButton");
    game.pass(3, 0.1);
    EXPECT_TRUE(game.isShown(RESULT, "resultView"));
    EXPECT_EQ(MainBaseServices::energy().getEnergy(ADVERT_LIVES), lives);
}

// A moment ago they were the pause and the ultimate.
TEST_F(SecondLife, IsGivenUpByNoKey) {
    auto& energy = MainBaseServices::energy();
    energy.useEnergy(ADVERT_LIVES, energy.getEnergy(ADVERT_LIVES));
    game.pressKey("d", 0.1);
    run.fall();
    for (auto* key : {"escape", "return", "<Gamepad>/b", "<Gamepad>/a"}) {
        // Four rounds take about 3 s, far less than the ten of the offer, so if the state is left
        // it is the key's doing.
        game.pass(0.7);
        game.pressKey(key);
        EXPECT_TRUE(run.isIn(State::Respawn)) << key;
    }
}

TEST_F(SecondLife, GoesBeforeAPauseOfTheSameFrame) {
    wallet().addCurrency(Currency::REVIVE_TOKENS, 1, false);
    // Asks for the pause first and then lets the lead die with no frame in between, so both wait
    // for the same step. The death has to win, and the pause screen must stay hidden.
    auto pauseAndFall = [&] {
        DungeonCombatState::instance().pauseGame();
        run.lead().statData()->setHealth(0);
        run.lead().startDie(run.lead(), false);
        run.waitFor(State::Respawn, 0.1);
        EXPECT_FALSE(game.isShown(PAUSE, "resumeGameButton"));
    };
    pauseAndFall();
    game.tap(RESULT, "respawnItemButton");
    // The pause was only put off: it comes up once the lead lives again.
    run.waitFor(State::Paused);
    game.tap(PAUSE, "resumeGameButton");
    run.waitForFight();

    pauseAndFall();
    game.tap(RESULT, "gameOverButton");
    game.waitUntilShown(RESULT, "topBarImage/defeat");
    // Here the life is given up, and the waiting pause must vanish with the battle. The new run
    // shows that pausing still works as usual.
    run.goHome();
    run.enter();
    run.pause();
    EXPECT_TRUE(game.isShown(PAUSE, "resumeGameButton"));
}

using TheEnd = InARun;

TEST_F(TheEnd, IsSavedAtOnceDoubledOnceAndPaidAtHome) {
    auto gold = wallet().getTotalGoldCurrency();
    game.pass(2);
    DungeonRecorder::instance().addGold(500);
    run.win();
    int found = savedResult()->goldAmount;
    // Not exactly 500, as the two seconds of fight may have brought some gold too.
    EXPECT_GE(found, 500);

    adverts().showing = AdvertSdk::Showing::CLOSED_EARLY;
    game.tap(RESULT, "resultView/adButton");
    game.pass(3, 0.1);
    EXPECT_EQ(savedResult()->goldAmount, found);

    adverts().showing = AdvertSdk::Showing::WATCHED;
    game.tap(RESULT, "resultView/adButton");
    EXPECT_FALSE(game.canTap(RESULT, "resultView/adButton"));
    // Calls the button's handler directly, as a second click that slipped through would. The
    // amount must still be doubled just once.
    DungeonResultState::instance().watchAdDoubleCoinRewardClick();
    game.pass(4, 0.1);
    EXPECT_EQ(savedResult()->goldAmount, 2 * found);
    EXPECT_TRUE(game.isShown("RewardsConfirmPopup"));
    game.closePopups();
    EXPECT_FALSE(game.isShown(RESULT, "resultView/adButton"));

    run.goHome();
    EXPECT_GE(wallet().getTotalGoldCurrency(), gold + 2 * found);
    EXPECT_FALSE(savedResult());
    EXPECT_FALSE(game.find(HUD)) << "the screens of the run are unloaded";
}

TEST_F(TheEnd, CutsItsSecondsAndListsOnlyWhatThereIs) {
    run.win();
    DungeonResult result;
    // 59.7 s is shown as 00:59, cut and not rounded.
    result.survivedTime = 59.7f;
    result.essenceAmount = 3;
    auto found = makePtr<DungeonResult::Rewards>();
    // The essence of the result (3) and this reward (4) are shown as a single entry, x7. Amounts
    // left at zero get no entry.
    found->add("Essence_0", {"Essence", ProductRewardCommandType::GiveCurrency, 4, 0, 1});
    result.rewards = found;
    battlePanel<DungeonResultUI>().resultView.setResult(result);
    game.pass(0.7);
    EXPECT_EQ(game.text(RESULT, "time/value"), "00:59");
    EXPECT_EQ(game.count(RESULT, "rewardList"), 1);
    EXPECT_EQ(game.text(RESULT, "rewardList"), "x7");
}

TEST_F(TheEnd, IsHeard) {
    using testing::Contains, testing::HasSubstr;
    std::vector<std::string> heard;
    runtime::Audio::record(&heard);
    run.fall();
    game.pass(0.5);
    EXPECT_THAT(heard, Contains(HasSubstr("Fallen")));
    game.tap(RESULT, "gameOverButton");
    game.pass(1);
    EXPECT_THAT(heard, Contains(HasSubstr("Defeat")));
    // The music of the lobby starts while the result is still on screen, before anyone goes home.
    EXPECT_THAT(heard, Contains(HasSubstr("Lobby")));
    run.goHome();
    run.enter();
    run.win();
    game.pass(1);
    EXPECT_THAT(heard, Contains(HasSubstr("Victory")));
    // The recorder holds a pointer to the local list, so it must be taken away before the list is
    // destroyed.
    runtime::Audio::record(nullptr);
}

TEST_F(TheEnd, ARestartAtAnyMomentLeadsHomeAndTheNextRunIsSound) {
    // Each moment leaves something unfinished, such as a choice, an opening chest, a question or
    // an advert, which the restart has to drop.
    const std::function<void()> moments[] = {[] {},
                                             [&] { run.levelUp(); },
                                             [&] { run.findAnvil(); },
                                             [&] {
                                                 run.findChest();
                                                 game.tap(CHEST, "boxConfirmButton");
                                                 game.pass(1);
                                             },
                                             [&] {
                                                 run.chargeUltimate();
                                                 game.tap(HUD, "ultButton");
                                                 run.waitFor(State::UltimateCast);
                                             },
                                             [&] {
                                                 run.pause();
                                                 game.tap(PAUSE, "exitDungeonButton");
                                             },
                                             [&] {
                                                 run.fall();
                                                 game.tap(RESULT, "respawnView/adButton");
                                             },
                                             [&] {
                                                 run.win();
                                                 game.tap(RESULT, "resultView/adButton");
                                             }};
    for (auto& comeToMoment : moments) {
        comeToMoment();
        GameStateMachine::instance().restartGame();
        game.waitForPage(GameStateID::UI_Main_Home);
        game.pass(11, 0.5);  // longer than anything of a run waits
        game.closePopups();
        EXPECT_TRUE(game.isIn(GameStateID::UI_Main_Home));
        EXPECT_EQ(Time::timeScale(), 1);
        EXPECT_FALSE(DungeonSceneManager::instance()->stage);
        for (auto* panel : {HUD, PAUSE, RESULT, CHEST, ANVIL, "ConfirmPopupUI"})
            EXPECT_FALSE(game.isShown(panel)) << panel;
        // The next moment is played in this run, which shows that the restart left it in working
        // order.
        run.enter();
    }
}

TEST(Loading, ARestartInAnyFrameOfItLeadsHome) {
    Game game;
    game.start();
    // Waits one frame longer in each round and ends once loading is over before the restart, so no
    // frame is left out however long loading takes. The checks are asserts, so that a failure ends
    // this otherwise open loop.
    for (int frames = 0;; ++frames) {
        Runner(game).depart();
        game.waitForState(GameStateID::Dungeon_Preload);
        game.step(frames);
        // Must be read before the restart, which changes the state.
        bool wasLoading = game.isIn(GameStateID::Dungeon_Preload);
        GameStateMachine::instance().restartGame();
        game.waitForPage(GameStateID::UI_Main_Home);
        game.step(20);
        game.closePopups();
        ASSERT_TRUE(game.isIn(GameStateID::UI_Main_Home)) << frames;
        ASSERT_FALSE(game.isShown("LoadingUI")) << frames;
        if (!wasLoading) break;
    }
}

TEST(Loading, AStageThatIsInNoTableLeadsHome) {
    Game game;
    game.start();
    auto param = makePtr<DungeonPrepareParam>();
    param->stageId = "stage_nowhere";
    // The log has to name the unknown stage; the player simply arrives at home again.
    game.log.expect("stage_nowhere");
    MainBaseUIRouter::routeToDungeon(param);
    game.waitForState(GameStateID::MainMenu);
    game.waitForPage(GameStateID::UI_Main_Home);
}

TEST(FirstBattle, TeachesToSteerCannotBeLeftAndIsAlwaysWon) {
    Game game;
    Runner run(game);
    // Has to be set before the start. The game then goes into the first battle by itself, with no
    // departure from home.
    game.settings.develop = false;
    game.start();
    run.waitForFight();
    game.step(2);
    EXPECT_TRUE(game.isShown(run.HUD, "tutorialControlImage"));
    game.pressKey("w", 0.1);
    EXPECT_FALSE(game.isShown(run.HUD, "tutorialControlImage"));
    EXPECT_EQ(game.text(run.HUD, "tutorialPromptText"), "Gather the light that monsters leave");

    run.levelUp();
    EXPECT_FALSE(game.isShown(run.HUD, "rerollButton"));
    run.pickCard(0);
    run.pause();
    EXPECT_FALSE(game.isShown(run.PAUSE, "exitDungeonButton"));
    game.tap(run.PAUSE, "resumeGameButton");
    run.waitForFight();

    // He falls and gives up, yet the banner says victory and the gold is 1000. The level is 2
    // because of the single level-up above.
    run.fall();
    game.tap(run.RESULT, "gameOverButton");
    game.pass(1);
    EXPECT_TRUE(game.isShown(run.RESULT, "topBarImage/victory"));
    EXPECT_FALSE(game.isShown(run.RESULT, "resultView/adButton"));
    EXPECT_EQ(savedResult()->goldAmount, 1000);
    EXPECT_EQ(savedResult()->dungeonCharacterLevel, 2);

    game.tap(run.RESULT, "goHomeButton");
    // The saved result disappears when it is paid at home, so this waits for the payment.
    game.waitFor([] { return !savedResult(); });
}

}
