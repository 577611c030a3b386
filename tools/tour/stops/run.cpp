// The screens of a run.
#include "players/battle/runner.h"

#include "battle/combat/dungeonrecorder.h"
#include "battle/drops/dropitemfactory.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "mainbase/wallet/walletservice.h"
#include "run/screens/hud/dungeonmainui.h"
#include "runtime/draw/output/screen.h"
#include "tour/stops.h"
#include "ui/fitting/safeframeui.h"
#include "ui/fitting/screenaspectfitter.h"

namespace Tavik {

// So that there is something to show in lists.
static void grow(Runner& run, int levels) {
    run.callInSupports();
    for (int level = 0; level < levels; ++level) {
        run.levelUp();
        // Takes the three cards by turns, so that different things are collected: for eight levels
        // the places are 0, 1, 2, 0, 1, 2, 0, 1.
        run.pickCard(level % 3);
        // The choice has to be over and the fight going again before the next level-up.
        run.waitForFight();
    }
}

static void dropOffScreen(Runner& run, const std::string& pickupId, Vec2 way) {
    auto item = DropItemFactory::instance().createDropItem(pickupId, *PickupsInfo::manager().get(pickupId));
    // The way is added to where the lead stands now. How far is enough depends on the size of the
    // window, so each caller picks its own.
    item->transform().setAt(run.lead().transform().at() + way);
}

// As much as a team can hold late in the game.
template <class Row> static void fill(StaticUISequence<SpriteElement>& icons) {
    auto& rows = Row::manager().values();
    // Starts at 1 and so leaves the first icon as the game has set it. The rows repeat when there
    // are more icons: with 4 rows and 6 icons, places 1 to 5 get rows 1, 2, 3, 0, 1. The table
    // must not be empty, or the remainder would divide by zero. Only the icons change, not what
    // the team owns.
    for (int i = 1; i < icons.size(); ++i) {
        icons[i].setEnabled(true);
        icons[i].setSpriteName(rows[i % rows.size()]->iconPath);
    }
}

static void levelUpWithFullHands(Tour& tour, Runner& run) {
    // The level-up comes first, since it brings up the panel with its own icons, which are then
    // written over. The choice is left open, and a caller that wants to go on has to pick a card.
    run.levelUp();
    fill<WeaponInfo>(DungeonMainUI::get().levelUpRewardSelectionPanel.weaponInventoryList);
    fill<SupplyInfo>(DungeonMainUI::get().levelUpRewardSelectionPanel.supplyInventoryList);
    tour.look("levelUp");
}

// A maximised window, with the frame around the game that players have.
static void wideWindow(Tour& tour) {
    // The size and the safe frame are set before the run starts, so that its screens are laid out
    // for them from the beginning.
    Screen::openHidden(1600, 900);
    ScreenAspectFitter::setSafeFrame(&SafeFrameUI::instance());
    Runner run(tour);
    run.start("stage_19");
    dropOffScreen(run, "treasure", {-9, 3});
    tour.look("fight", 3);
    // Puts the lead 7 units further along x at once instead of letting it walk, and the look
    // follows after very little time.
    run.lead().setPosition(run.lead().position() + Vec3(7, 0));
    tour.look("atTheWall", 0.1);
    levelUpWithFullHands(tour, run);
}

static void display(Tour& tour) {
    Runner run(tour);
    run.start();
    DungeonMainUI& hud = DungeonMainUI::get();
    dropOffScreen(run, "treasure", {-20, 12});
    dropOffScreen(run, "anvil", {25, -8});
    // Each word is used twice, as the warning to show and as the name of the picture.
    for (auto* warning : {"swarm", "miniBoss", "boss"}) {
        hud.showWarning(warning);
        tour.look(warning);
    }
    // Takes the last warning off the display again, so that it doesn't cover the fight.
    hud.warning.setCurrentState(DungeonMainUI::DeactivateWarningKey);
    tour.look("fight", 2);  // the first choice comes soon
    run.meetBoss();
    run.chargeUltimate();
    // A fifth of the full health: of 500, 100 would be left. Together with the boss and the
    // charged ultimate this makes up the one picture "danger".
    run.lead().statData()->setHealth(run.lead().statData()->MaxHealth * 0.2f);
    tour.look("danger", 1.1);

    levelUpWithFullHands(tour, run);
    // The open choice holds up the fight, so it must be settled before ultButton, charged above,
    // can be tapped.
    run.pickCard(0);
    tour.tap(Runner::HUD, "ultButton");
    tour.look("ultimate", 0.5);
}

static void firstRun(Tour& tour) {
    Runner run(tour);
    // Set before the start, which is made with tour.start here and not with run.start as in the
    // other runs.
    tour.settings.develop = false;
    tour.start();
    run.waitForFight();
    tour.look("steer");
    // Moving is what the first hint asks for, and the next look is at what follows it.
    tour.pressKey("d", 0.3);
    tour.look("collect");
    run.pause();
    tour.look("pause");
    tour.tap(Runner::PAUSE, "resumeGameButton");
    run.waitForFight();
    run.win();
    tour.look("result", 1);
}

static void interruptions(Tour& tour) {
    Runner run(tour);
    run.start();
    tour.pass(4);
    grow(run, 8);
    run.levelUp();
    tour.look("levelUp");
    run.pickCard(0);
    run.waitForFight();

    // The first pair spells out its type because the braces of the second have none of their own
    // and take it from there. The name begins all four pictures of a chest: "goldChest",
    // "goldChestSpins", "goldChestStops", "goldChestPrizes".
    for (auto [kind, name] :
         {std::pair<Runner::ChestKind, std::string>(Runner::ITEMS, "chest"), {Runner::GOLD, "goldChest"}}) {
        run.findChest(kind);
        tour.look(name, 0.8);
        tour.tap(Runner::CHEST, "boxConfirmButton");
        tour.look(name + "Spins", 1.2);
        tour.look(name + "Stops", 3.1);
        tour.look(name + "Prizes", 1.6);
        tour.tap(Runner::CHEST, "closeButton");
        // The next chest or the anvil can only be found once the fight goes on.
        run.waitForFight();
    }

    run.findAnvil();
    tour.look("anvil");
    tour.tap(Runner::ANVIL, "closeButton");

    run.pause();
    tour.look("pause");
    tour.tap(Runner::PAUSE, "weaponInventory/0");
    tour.look("details");
    // Escape leads back from the details to the pause, from which the next panel is opened; the
    // same goes for the damage below.
    tour.pressKey("escape");
    tour.tap(Runner::PAUSE, "playerStatButton");
    tour.look("damage");
    tour.pressKey("escape");
    tour.tap(Runner::PAUSE, "soundButton");
    tour.tap(Runner::PAUSE, "exitDungeonButton");
    tour.look("leave");
}

static void ends(Tour& tour) {
    Runner run(tour);
    run.start();
    // Exactly one token, so that the first fall can be undone with it and the second, with none
    // left, offers gems instead.
    MainBaseServices::wallet().addCurrency(Currency::REVIVE_TOKENS, 1);
    run.fall();
    tour.look("tokens", 1.3);
    tour.tap(Runner::RESULT, "respawnItemButton");
    run.waitForFight();
    run.fall();
    tour.look("gems", 1.3);
    tour.tap(Runner::RESULT, "gameOverButton");
    tour.look("defeat", 1);
    run.goHome();

    // A second run in the same tour, as the first one ended in defeat and a victory is needed too.
    run.enter();
    run.callInSupports();
    tour.pass(5);
    // Gold and finds are written straight into the recorder. This has to happen before win, whose
    // result screen lists them.
    DungeonRecorder::instance().addGold(1260);
    for (auto* found : {"blueprint_gloves", "blueprint_chip", "blueprint_core", "ticket_gear"})
        DungeonRecorder::instance().addReward(found, ProductRewardCommandType::GiveItem, 3, 10);
    run.win();
    tour.look("victory", 1);
    tour.tap(Runner::RESULT, "playerStatButton");
    tour.look("damage");
    // Closes the damage, so that the button for doubling on the result can be reached.
    tour.pressKey("escape");
    tour.tap(Runner::RESULT, "resultView/adButton");
    tour.look("doubled", 3.5);
}

Stops runStops() {
    // Each panel is named by one stop only. The wide window and the tutorial pass through panels
    // that the others already name, so their lists are empty.
    return {{"runDisplay", display, {Runner::HUD}},
            {"runWideWindow", wideWindow, {}},
            {"runTutorial", firstRun, {}},
            {"runInterruptions", interruptions, {Runner::CHEST, Runner::ANVIL, Runner::PAUSE}},
            {"runEnds", ends, {Runner::RESULT}}};
}

}
