/*
 * Plays a started run and breaks into its fight with level-ups, chests, anvils, the ultimate, a
 * pause, a victory or a fall. The usual path is that Runner brings the interruption about, taps or
 * keys go to its panel, and waitForFight() follows before the next one begins. Results are read
 * from panel texts, from the state of the run and from sumOfLevels(), which is taken beforehand
 * and compared afterwards. WithoutAMouse walks the same panels by key alone, and ChestGold needs
 * no run.
 */
#include "battle/equipment/equipmentsystem.h"
#include "battle/team/charactercomponentdata.h"
#include "flow/options.h"
#include "playing.h"
#include "run/interruptions/treasurestate.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/screens/panelgroup.h"
#include "run/screens/treasure/treasureresultui.h"
#include "run/upgrades/leveluprewardhandler.h"

namespace Tavik {

using Interruptions = InARun;
using testing::EndsWith;

TEST_F(Interruptions, EachLevelBringsAChoiceWhileTimeStandsStill) {
    // Taken before the level-ups, because each of the two picks below must add exactly one to it.
    int levels = sumOfLevels();
    run.levelUp(2);
    // Read while the first choice is open. It is compared again after the first pick, since a
    // second choice is still waiting then and the clock must not move in between.
    float time = run.stage().time();
    EXPECT_EQ(Time::timeScale(), 0);
    EXPECT_THAT(game.text(HUD, "levelUpRewardSelectionPanel/mainBarDisplay"), EndsWith(">2"));
    EXPECT_FALSE(game.canTap(HUD, "pauseGameButton"));

    // The one reroll is used up by the tap, so the button goes away. Both level-ups still bring
    // their own card afterwards.
    EXPECT_EQ(game.text(HUD, "rerollButton"), "Reroll (1)");
    game.tap(HUD, "rerollButton");
    EXPECT_FALSE(game.isShown(HUD, "rerollButton"));
    run.pickCard(0);
    EXPECT_THAT(game.text(HUD, "levelUpRewardSelectionPanel/mainBarDisplay"), EndsWith(">3"));
    EXPECT_EQ(run.stage().time(), time);

    run.pickCard(1);
    run.waitForFight();
    EXPECT_EQ(sumOfLevels(), levels + 2);
    EXPECT_FALSE(game.isShown(HUD, "levelUpRewardSelectionBlocking"));
}

// A tap right after a panel opens is ignored, and the same tap half a second later counts. The
// reroll button serves as witness because it vanishes once it has been used.
TEST_F(Interruptions, AFingerThatWasAboutToSteerChoosesNothing) {
    run.levelUp();
    Vec2 thumb = game.rect(HUD, "rerollButton").center();
    game.tapAt(thumb);
    EXPECT_TRUE(game.isShown(HUD, "rerollButton"));
    game.pass(0.5);
    game.tapAt(thumb);
    EXPECT_FALSE(game.isShown(HUD, "rerollButton"));
    run.pickCard(0);
    run.waitForFight();

    int levels = sumOfLevels();
    run.findAnvil();
    // This tap comes at once after the anvil opens. The half second that follows would also reveal
    // a choice that was merely delayed.
    game.tapAt(game.rect(ANVIL, "weaponInventory/0").center());
    game.pass(0.5);
    EXPECT_TRUE(game.isShown(ANVIL));
    EXPECT_EQ(sumOfLevels(), levels);
}

TEST_F(Interruptions, AVictoryClosesWhateverIsOpen) {
    run.levelUp();
    run.win();
    // Asks the panel itself rather than the screen, directly after the win and without letting
    // further time pass.
    EXPECT_FALSE(DungeonMainUI::get().levelUpRewardSelectionPanel.enabled());
    run.goHome();

    // The first run is over, so the chest needs a new one.
    run.enter();
    run.findChest();
    run.win();
    EXPECT_FALSE(game.isShown(CHEST));
    game.pass(1);
    EXPECT_TRUE(run.isIn(State::GameOver));
}

TEST_F(Interruptions, AChestShowsWhatItHasGivenAndItsShowEndsWithIt) {
    int gold = DungeonRecorder::instance().currentCounter().gold;
    run.findChest(Runner::GOLD);
    game.tap(CHEST, "boxConfirmButton");
    // The button is first used to open the box and then, once it can be tapped again, to skip.
    // Tapping without the wait could hit it before it is ready.
    game.waitFor([&] { return game.canTap(CHEST, "boxConfirmButton"); }, 1);
    game.tap(CHEST, "boxConfirmButton");  // skips the reels
    game.step(2);
    int heaps = game.count(CHEST, "rewardResultList");
    EXPECT_THAT(heaps, testing::AnyOf(3, 5));
    // Each heap is worth at least one gold drop of the stage: with 3 heaps and a drop of 20, the
    // counter must have risen by 60 or more.
    EXPECT_GE(DungeonRecorder::instance().currentCounter().gold, gold + heaps * run.stage().stageGoldDrop());
    game.tap(CHEST, "closeButton");
    run.waitForFight();

    int levels = sumOfLevels();
    run.findChest();
    // The levels have risen although nothing has been tapped yet, so the reward is given when the
    // chest is found and the show only presents it.
    EXPECT_GT(sumOfLevels(), levels);
    game.pass(6, 0.05);
    EXPECT_TRUE(game.isShown(CHEST, "clickToOpenText"))
        << "the last step of the first chest must not open this one";
    game.tap(CHEST, "boxConfirmButton");
    // This time the reels are not skipped. They must come to rest on the icon that was drawn as
    // their target, and the result view must then open without another tap.
    game.pass(3.6, 0.05);
    auto& reel = battlePanel<TreasureResultUI>().openBoxView.rewardList[0];
    EXPECT_EQ(game.sprite(CHEST, "list/0/icon_target"),
              reel.targetIcon.getProperty<std::string>("spriteName"));
    game.waitUntilShown(CHEST, "resultView", 2.2);
}

TEST(ChestGold, GrowsWithThePrizes) {
    // Only the first entry names its type. The list takes its element type from that one, and the
    // bare braces after it are converted.
    for (auto [prizes, least, most] :
         {std::tuple(1, 0, 500), {2, 0, 500}, {3, 500, 1000}, {4, 500, 1000}, {5, 1500, 2500}})
        for (int draw = 0; draw < 200; ++draw) {
            // The amount is drawn at random, hence 200 draws for each count. For five prizes 1730
            // would pass, while 1735 or 1490 would stop the test at once.
            int gold = OpenTreasureState::getTreasureGoldByDropCount(prizes);
            ASSERT_TRUE(gold >= least && gold <= most && gold % 10 == 0) << gold << " for " << prizes;
        }
}

TEST_F(Interruptions, EachAnvilRaisesOneLevelOrIsWalkedPast) {
    // The boots begin at level 1 and give the anvil a passive item to raise.
    auto boots = makePtr<CharacterEquipmentState>(EquipmentType::Supply, "supply_boots", 1, -1);
    LevelUpRewardHandler::TeamSupplyReward::resolveTeamEquipmentStateReward(boots, run.team());
    // Without this step the boots might be missing from the starting sum, and the first gain would
    // look too large.
    game.step();
    int levels = sumOfLevels();
    for (auto [button, gain] : {std::pair("passiveInventory/0", 1),
                                {"passiveInventory/0", 1},
                                {"weaponInventory/0", 1},
                                {"closeButton", 0}}) {
        run.findAnvil();
        game.tap(ANVIL, button);
        run.waitForFight();
        game.step();
        // The expected value also moves the baseline on, so each row is measured against the one
        // before it. From a sum of 2 the rows expect 3, 4, 5 and 5 again.
        EXPECT_EQ(sumOfLevels(), levels += gain) << button;
    }
    // Two of the four visits went to the boots, so 1 + 1 + 1 = 3. This reads the hero's own slots,
    // whereas sumOfLevels() reads those of the team.
    EXPECT_EQ(run.lead().entity.getRef<CharacterEquipmentComponentData>().supplySlots[0]->level, 3);
}

TEST_F(Interruptions, AnAnvilWithNothingToImproveFillsTheGauge) {
    game.step();
    // The upgrade is asked for with a clone, so the weapon in hand is not altered directly. At its
    // highest level it leaves the anvil nothing to raise.
    auto bow = run.lead().entity.getRef<CharacterEquipmentComponentData>().getMainWeapon()->Clone();
    bow->setLevel(bow->getInfo()->maxLevel());
    CharacterEquipmentSystem::createUpgradeRequest(bow, run.lead().entity);
    game.step();
    run.findAnvil();
    // Nothing is tapped here: the run has to find its way back to the fight by itself.
    run.waitForFight();
    EXPECT_TRUE(game.canTap(HUD, "ultButton"));
}

TEST_F(Interruptions, TheUltimateHoldsTheFightForASecondButNeverEndsAPause) {
    EXPECT_FALSE(game.canTap(HUD, "ultButton"));
    run.chargeUltimate();
    game.tap(HUD, "ultButton");
    run.waitFor(State::UltimateCast);
    // The clock is still held after 0.8 seconds and runs again after 1.1. The caption may outlast
    // the hold, so it gets up to a second more.
    game.pass(0.8);
    EXPECT_FALSE(DungeonTime::enabled());
    EXPECT_EQ(game.text(HUD, "ultimateCutscene"), "Rain of Arrows");
    game.pass(0.3);
    EXPECT_TRUE(DungeonTime::enabled());
    game.waitUntilGone(HUD, "ultimateCutscene", 1);

    run.chargeUltimate();
    game.tap(HUD, "ultButton");
    run.waitFor(State::UltimateCast);
    run.pause();
    // Two seconds are longer than the hold, so its end falls within the pause. It must not set the
    // battle going again.
    game.pass(2, 0.05);
    EXPECT_TRUE(run.isIn(State::Paused));
    game.tap(PAUSE, "resumeGameButton");
    run.waitForFight();
    EXPECT_TRUE(game.isShown(HUD, "controlGamePad"));
}

TEST_F(Interruptions, ThePauseKeepsTheBattleAndAsksBeforeItIsLeft) {
    // Puts one second on the clock, which the timer must still show as 00:01 after the pause.
    game.pass(1);
    // The address is kept to prove that resuming goes on with the same stage object instead of
    // building another.
    Stage* stage = &run.stage();
    run.pause();
    game.tap(PAUSE, "soundButton");
    EXPECT_EQ(OptionsController::instance().bgmVolume(), 0);
    EXPECT_EQ(game.sprite(PAUSE, "soundButtonIcon"), "no sound");
    game.tap(PAUSE, "soundButton");
    EXPECT_EQ(OptionsController::instance().sfxVolume(), 1);

    game.tap(PAUSE, "exitDungeonButton");
    // Declining leads back to the pause panel, whose resume button must still work.
    game.tap("ConfirmPopupUI", "cancelButton");
    game.tap(PAUSE, "resumeGameButton");
    run.waitForFight();
    EXPECT_EQ(&run.stage(), stage);
    EXPECT_EQ(game.text(HUD, "timer"), "00:01");

    run.pause();
    game.tap(PAUSE, "exitDungeonButton");
    game.tap("ConfirmPopupUI", "confirmButton");
    game.waitUntilShown(RESULT, "topBarImage/defeat");
}

// One way for the keyboard, and one for the pad.
struct Keys {
    const char *submit, *cancel, *down, *steer;
};
struct WithoutAMouse : InARun, testing::WithParamInterface<Keys> {};

TEST_P(WithoutAMouse, AWholeRunCanBePlayed) {
    auto [submit, cancel, down, steer] = GetParam();
    // The wait comes first because a panel that has just opened ignores input for a moment. The
    // three frames afterwards let the key take effect before anything is checked.
    auto press = [&](const char* key) {
        game.pass(0.7);
        game.pressKey(key);
        game.step(3);
    };
    game.pressKey(steer, 0.2);

    // With the ultimate ready, submit could mean two things while the cards are open. It must pick
    // the card and leave the gauge full, and only the next press may cast.
    run.chargeUltimate();
    run.levelUp();
    // Noted before any key is pressed: down moves from the first card to this one, and the pick
    // closes the panel.
    auto second = DungeonMainUI::get()
                      .levelUpRewardSelectionPanel.UIE_ListView_LevelUpRewardCard[1]
                      .slotDesc()
                      .objectId;
    std::string picked;
    auto listening =
        DungeonMainUI::get().rewardSelected().register_([&](auto& slot) { picked = slot.objectId; });
    press(down);
    press(submit);
    EXPECT_EQ(picked, second);
    EXPECT_TRUE(run.ultimate().isUltReady()) << "one key does one thing";
    press(submit);
    run.waitFor(State::UltimateCast, 0.1);
    run.waitForFight();

    press(cancel);
    EXPECT_TRUE(run.isIn(State::Paused));
    press(cancel);
    EXPECT_TRUE(run.isIn(State::Playing));

    run.findChest(Runner::GOLD);
    // One press each to open the box, to skip the reels and to close the result.
    for (int step = 0; step < 3; ++step) press(submit);
    EXPECT_FALSE(game.isShown(CHEST));

    int levels = sumOfLevels();
    run.findAnvil();
    // No key moves the selection first, so something that can be raised must already be selected
    // when the anvil opens.
    press(submit);
    EXPECT_EQ(sumOfLevels(), levels + 1);

    run.fall();
    press(submit);  // the advert
    run.waitForFight();
    // The first fall was undone by the advert; this one is used to give up and reach the result
    // page.
    run.fall();
    for (auto* key : {down, down, submit}) press(key);  // to the button below all others
    EXPECT_TRUE(game.isIn(GameStateID::Dungeon_Result));
    press(submit);
    game.waitForPage(GameStateID::UI_Main_Home);
}

// The names go by position, so a third set of keys would be called Pad as well and clash, as test
// names must differ.
INSTANTIATE_TEST_SUITE_P(, WithoutAMouse,
                         testing::Values(Keys{"return", "escape", "down", "d"},
                                         Keys{"<Gamepad>/a", "<Gamepad>/b", "<Gamepad>/dpdown",
                                              "<Gamepad>/leftStick"}),
                         [](auto& keys) { return keys.index == 0 ? "Keyboard" : "Pad"; });

}
