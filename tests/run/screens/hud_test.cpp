/*
 * Checks the display of a run: the stick, the cards, the bars, the warnings, the arrows and the
 * lists of equipment and damage. Most tests change a value of the battle or call the display
 * directly, let a few frames pass so that it can follow, and then read what is on screen. The
 * tests of the grid and of the damage view build these parts themselves and look at their state
 * without letting frames pass.
 */
#include "battle/drops/dropitemfactory.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/stats/lifecomponents.h"
#include "data/battle/weaponinfo.h"
#include "playing.h"
#include "run/screens/cards/inventory.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/screens/stats/playerstatview.h"
#include "runtime/canvas/canvas.h"

namespace Tavik {

using Display = InARun;

TEST_F(Display, TheStickJumpsUnderTheFingerSteersAndReturns) {
    Vec2 home = game.rect(HUD, "stick").center(), start = run.lead().transform().at();
    auto& look = *game.at(HUD, "stick").get<runtime::GroupAlpha>();
    EXPECT_LT(look.alpha, 0.5f) << "who walks with keys sees the foes beneath it";
    game.press({200, 500});
    // The drag is only 30 wide, yet the knob is expected 64 from the centre (200 + 64 = 264): it
    // goes to the rim instead of staying under the finger.
    game.move({230, 500});
    game.pass(0.3);
    EXPECT_LT(distance(game.rect(HUD, "stick").center(), Vec2(200, 500)), 1);
    EXPECT_LT(distance(game.rect(HUD, "knob").center(), Vec2(264, 500)), 1) << "at the rim for a small drag";
    EXPECT_GT(run.lead().transform().at().x, start.x + 0.3f);
    EXPECT_EQ(look.alpha, 1);

    game.release({230, 500});
    EXPECT_LT(look.alpha, 0.5f);
    EXPECT_LT(distance(game.rect(HUD, "knob").center(), home), 1);
}

TEST_F(Display, TheCardOfANewFriendSaysThatHeJoins) {
    run.levelUp();
    auto& card = DungeonMainUI::get().levelUpRewardSelectionPanel.UIE_ListView_LevelUpRewardCard[0];
    // Level 1 means that the hero is new to the team, so the card says that he joins; from level 2
    // on it bears the name alone.
    for (auto [level, name] : {std::pair{1, "Ember joins"}, {2, "Ember"}}) {
        card.setDisplay(
            {.level = level, .type = DungeonItemUIType::character, .characterId = "character_24"});
        game.pass(0.7);  // until it is dealt
        EXPECT_EQ(game.text(HUD, "UIE_ListView_LevelUpRewardCard/0/hero"), name);
    }
}

TEST_F(Display, TheBarClimbsAtOneSpeedWhateverTheFrameRate) {
    auto& progress = run.lead().entity.getRef<LevelComponentData>();
    // With 1000 needed for the next level, 900 aims at a fill of 0.9. The bar climbs one full
    // length a second, so after 0.5 s it stands at 0.5 and is still on its way, at 30 frames a
    // second as at 120.
    progress.setNextLevelExp(1000);
    for (double frame : {1.0 / 30, 1.0 / 120}) {
        progress.setExp(0);
        game.step(3);
        EXPECT_LT(game.fill(HUD, "mainBarDisplay/bar"), 0.02f) << "it falls at once";
        progress.setExp(900);
        game.pass(0.5, frame);
        EXPECT_NEAR(game.fill(HUD, "mainBarDisplay/bar"), 0.5f, 0.06f);
    }
}

TEST_F(Display, ABossBorrowsTheBarAndGivesItBack) {
    DungeonMainUI& hud = DungeonMainUI::get();
    // A boss's health that arrives before his display is opened must not touch the bar.
    hud.updateBossHp(0.7f);
    game.step();
    EXPECT_EQ(game.fill(HUD, "mainBarDisplay/bar"), 0);

    hud.showBossDisplay();
    hud.updateBossHp(70, 100);
    game.step(2);
    EXPECT_FLOAT_EQ(game.fill(HUD, "mainBarDisplay/bar"), 0.7f);
    EXPECT_TRUE(game.isShown(HUD, "subBarDisplay"));

    hud.hideBossHpDisplay();
    game.step(2);
    // The bar shows the experience again, which is still 0 here.
    EXPECT_EQ(game.fill(HUD, "mainBarDisplay/bar"), 0);

    run.levelUp();
    run.pickCard(0);
    EXPECT_FALSE(game.isShown(HUD, "subBarDisplay")) << "a choice does not bring it back";
}

TEST_F(Display, ABossKeepsHisBarAndHisArrowThroughAPause) {
    run.meetBoss();
    UnitEntity boss = run.stage().bossFightController.bossMonsters[0];
    auto& stat = *UnitStat::getStatOf(boss);
    stat.setHealth(stat.MaxHealth / 2);
    // 25 units away he is out of view, which is what makes the arrow necessary.
    UnitBodyComponentData::of(boss)->transform().setAt(run.lead().transform().at() + Vec2(25, 0));
    run.pause();
    game.tap(PAUSE, "resumeGameButton");
    run.waitFor(State::BossFight);
    EXPECT_NEAR(game.fill(HUD, "mainBarDisplay/boss/bar"), 0.5f, 0.05f);
    EXPECT_EQ(game.sprite(HUD, "pointers/icon"), "skull");
}

TEST_F(Display, TheEdgesWarnOfLowHealthAndAWarningStandsStillInAPause) {
    auto& stat = *run.lead().statData();
    stat.setHealth(stat.MaxHealth * 0.2f);
    game.step(2);
    EXPECT_TRUE(game.isShown(HUD, "dyingUIEffect"));
    stat.heal(stat.MaxHealth);
    game.step(2);
    EXPECT_FALSE(game.isShown(HUD, "dyingUIEffect"));

    DungeonMainUI& hud = DungeonMainUI::get();
    hud.showWarning("boss");
    run.pause();
    // These 4 s are longer than the warning lives: 3.2 s of running time after the pause are
    // enough to end it. It therefore must not count time while paused.
    game.pass(4, 0.1);
    EXPECT_EQ(hud.warning.currentState(), "boss");
    game.tap(PAUSE, "resumeGameButton");
    game.pass(3.2);
    EXPECT_EQ(hud.warning.currentState(), "deactive");
}

TEST_F(Display, AFullTeamAndItsSuppliesHaveALineEach) {
    run.levelUp();
    auto& panel = DungeonMainUI::get().levelUpRewardSelectionPanel;
    for (auto* icons : {&panel.weaponInventoryList, &panel.supplyInventoryList})
        for (int i = 1; i < icons->size(); ++i) (*icons)[i].setEnabled(true);
    game.step(3);
    Rect weapons = game.rect(HUD, "weaponInventoryList"), supplies = game.rect(HUD, "supplyInventoryList");
    EXPECT_FALSE(weapons.overlaps(supplies));
    EXPECT_LT(weapons.width, game.rect(HUD).width);
}

TEST_F(Display, AnArrowAtTheEdgeLeadsToAChestUntilItCanBeSeen) {
    auto chest =
        DropItemFactory::instance().createDropItem("treasure", *PickupsInfo::manager().get("treasure"));
    Rect edge = game.rect(HUD, "pointers");
    Vec2 middle = edge.center();
    // Pairs the chest's offset from the lead with the place of the arrow. The diagonal one leaves
    // through the left side before it reaches the bottom, as the area is taller than wide, so half
    // the width is taken off on both axes.
    const std::pair<Vec2, Vec2> wayAndArrow[] = {{{30, 0}, {edge.x + edge.width, middle.y}},
                                                 {{0, 30}, {middle.x, edge.y + edge.height}},
                                                 {{-30, -30}, middle - Vec2(1, 1) * edge.width / 2}};
    for (auto [way, arrow] : wayAndArrow) {
        chest->transform().setAt(run.lead().transform().at() + way);
        game.step(2);
        EXPECT_LT(distance(game.rect(HUD, "pointers/arrow").center(), arrow), 1);
    }
    // Six units up the chest is in view, and the arrow is no longer needed.
    chest->transform().setAt(run.lead().transform().at() + Vec2(0, 6));
    game.step(2);
    EXPECT_FALSE(game.isShown(HUD, "pointers/arrow"));
}

TEST(InventoryGrid, HasWholeRowsAndAtLeastSixPlaces) {
    UIElement screen;
    EquipmentInventoryUI grid(screen, "grid");
    // Rows hold three: 7 items need three rows and so 9 places, while 4 or none still get the
    // minimum of 6.
    for (auto [held, places] : {std::pair(4, 6), {7, 9}, {0, 6}}) {
        grid.setDisplay(List<DungeonItemCardUIBase::DisplayDesc>(held));
        int shown = 0, empty = 0;
        for (InventoryCardUI& card : grid) {
            shown += card.enabled();
            empty += card.enabled() && card.emptyBgObj.enabled();
        }
        EXPECT_EQ(shown, places);
        EXPECT_EQ(empty, places - held);
    }
}

TEST_F(Display, TheDamageOfAGreatTeamEndsAtTheEighthCard) {
    auto& bow = WeaponInfo::manager().get("weapon_bow")->getLevelInfo(1);
    DungeonPlayerStatViewUI view;
    view.initialize();
    DungeonPlayerStatParam damage;
    // An entry without damage makes the total 0, and the share must still read 0.0% and not come
    // from a division by zero.
    damage.addDamageStat(bow, 0);
    view.setupStat(damage);
    EXPECT_EQ(view.weaponStatList[0].contentView.getProperty<std::string>("damagePercentage"), "0.0%");
    EXPECT_FALSE(view.weaponStatList[1].contentView.enabled());

    // Each call adds an entry even for the same bow, so there are nine for eight cards. The total
    // is 80, and 10 of 80 gives the 12.5% of the last card.
    for (int i = 0; i < 8; ++i) damage.addDamageStat(bow, 10);
    view.setupStat(damage);
    EXPECT_EQ(view.weaponStatList[0].typeIcon.currentState(), DungeonItemUIType::support_left);
    EXPECT_EQ(view.weaponStatList[7].typeIcon.currentState(), DungeonItemUIType::support_right);
    EXPECT_EQ(view.weaponStatList[7].contentView.getProperty<std::string>("damagePercentage"), "12.5%");
}

}
