// The screens of a run.
#include "players/battle/runner.h"

#include "battle/drops/dropitemfactory.h"
#include "battle/run/states/dungeonstatemachine.h"
#include "battle/screens/hud/dungeonmainui.h"
#include "battle/stage/dungeonrecorder.h"
#include "battle/stage/stage.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "data/battle/stages/stageinfo.h"
#include "mainbase/wallet/walletservice.h"
#include "players/autoplayer.h"
#include "players/riches.h"
#include "tour/stops.h"

namespace Tavik {

// So that there is something to show in lists.
static void grow(Runner& run, int levels) {
    run.callInSupports();
    for (int level = 0; level < levels; ++level) {
        run.levelUp();
        run.pickCard(level % 3);
        run.waitForFight();
    }
}

static void dropOffScreen(Runner& run, const std::string& pickupId, Vec2 way) {
    auto item = DropItemFactory::instance().createDropItem(pickupId, *PickupsInfo::manager().get(pickupId));
    item->transform().setAt(run.lead().transform().at() + way);
}

static void display(Tour& tour) {
    Runner run(tour);
    run.start();
    DungeonMainUI& hud = DungeonMainUI::get();
    dropOffScreen(run, "treasure", {-20, 12});
    dropOffScreen(run, "anvil", {25, -8});
    tour.look("fight", 5);

    for (auto* warning : {"swarm", "miniBoss", "boss"}) {
        hud.showWarning(warning);
        tour.look(warning);
    }
    hud.warning.setCurrentState(DungeonMainUI::DeactivateWarningKey);
    run.meetBoss();
    run.chargeUltimate();
    run.lead().statData()->setHealth(run.lead().statData()->MaxHealth * 0.2f);
    tour.look("danger", 1.1);

    run.levelUp();
    tour.look("levelUp");
    run.pickCard(0);
    tour.tap(Runner::HUD, "ultButton");
    tour.look("ultimate", 0.5);
}

static void tutorial(Tour& tour) {
    Runner run(tour);
    tour.settings.develop = false;
    tour.start();
    run.waitForFight();
    tour.look("steer");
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

    for (auto [kind, name] :
         {std::pair<Runner::ChestKind, std::string>(Runner::ITEMS, "chest"), {Runner::GOLD, "goldChest"}}) {
        run.findChest(kind);
        tour.look(name, 0.8);
        tour.tap(Runner::CHEST, "boxConfirmButton");
        tour.look(name + "Spins", 1.2);
        tour.look(name + "Stops", 3.1);
        tour.look(name + "Prizes", 1.6);
        tour.tap(Runner::CHEST, "closeButton");
        run.waitForFight();
    }

    run.findAnvil();
    tour.look("anvil");
    tour.tap(Runner::ANVIL, "closeButton");

    run.pause();
    tour.look("pause");
    tour.tap(Runner::PAUSE, "weaponInventory/0");
    tour.look("details");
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
    MainBaseServices::wallet().addCurrency(Currency::REVIVE_TOKENS, 1, false);
    run.fall();
    tour.look("tokens", 1.3);
    tour.tap(Runner::RESULT, "respawnItemButton");
    run.waitForFight();
    run.fall();
    tour.look("gems", 1.3);
    tour.tap(Runner::RESULT, "gameOverButton");
    tour.look("defeat", 1);
    run.goHome();

    run.enter();
    run.callInSupports();
    tour.pass(5);
    DungeonRecorder::instance().addGold(1260);
    for (auto* found : {"blueprint_gloves", "blueprint_chip", "blueprint_core", "ticket_gear"})
        DungeonRecorder::instance().addReward(found, ProductRewardCommandType::GiveItem, 3, 10);
    run.win();
    tour.look("victory", 1);
    tour.tap(Runner::RESULT, "playerStatButton");
    tour.look("damage");
    tour.pressKey("escape");
    tour.tap(Runner::RESULT, "resultView/adButton");
    tour.look("doubled", 3.5);
}

namespace {

// A run with the stage's clock wound on, by a careful player whom nothing harms.
class Excursion {
public:
    Excursion(Tour& tour, const std::string& stageId) : _tour(tour) {
        _run.enter(stageId);
        for (auto& event : StageInfo::manager().get(stageId)->eventInfos)
            _end = std::max(_end, float(event.startTime));
    }

    void windOn(float partOfStage) {
        while (_run.stage().time() < _end * partOfStage) {
            if (_run.isIn(DungeonStateID::Playing))
                _run.stage().update(std::min(0.5f, _end * partOfStage - _run.stage().time()));
            playFrame();
        }
    }
    void waitForBoss() {
        for (int frames = 0; frames < PATIENCE && !_hud.subBarDisplay.enabled(); ++frames) playFrame();
    }
    // Counts only frames in which nothing covers the field.
    void lookAfter(const std::string& name, int clearFrames) {
        for (int frames = 0; frames < PATIENCE && clearFrames > 0; ++frames) {
            playFrame();
            clearFrames -= isFieldClear();
        }
        _tour.look(name, 0);
    }

private:
    static constexpr int PATIENCE = 1500;  // frames

    void playFrame() {
        _run.lead().statData()->setHealth(_run.lead().statData()->MaxHealth);
        _player.playFrame();
    }
    bool isFieldClear() const {
        return _run.machine().isInCombat() && !_hud.ultimateCutscene.enabled() &&
               _hud.warning.currentState() == DungeonMainUI::DeactivateWarningKey;
    }

    Tour& _tour;
    Runner _run{_tour};
    AutoPlayer _player{_tour, AutoPlayer::Style::careful};
    DungeonMainUI& _hud = DungeonMainUI::get();
    float _end = 0;  // when its last boss comes
};

}

static void battlefield(Tour& tour, const std::string& stageId) {
    tour.start();
    AutoPlayer::trainTeam(400);
    Excursion excursion(tour, stageId);
    excursion.windOn(0.45f);
    excursion.lookAfter("middle", 90);
    excursion.windOn(1);
    excursion.waitForBoss();
    excursion.lookAfter("boss", 40);
}

// A veteran's team against the throngs of the last chapters.
static void lateBattle(Tour& tour) {
    tour.start();
    Riches::ofAVeteran();
    Excursion excursion(tour, "stage_51");
    excursion.windOn(0.75f);
    Runner(tour).callInSupports();  // only now, or no throng would gather
    excursion.lookAfter("throng", 15);
}

// Each land is seen in the stage that ends with its own boss.
struct Land {
    const char *stop, *stageId;
};
static constexpr Land LANDS[] = {
    {"landOrchard", "stage_3"}, {"landVillage", "stage_6"}, {"landDunes", "stage_9"},
    {"landHollow", "stage_12"}, {"landBridge", "stage_15"}, {"landPeaks", "stage_18"},
    {"landFair", "stage_21"},
};

Stops runStops() {
    Stops stops = {{"runDisplay", display, {Runner::HUD}},
                   {"runTutorial", tutorial, {}},
                   {"runInterruptions", interruptions, {Runner::CHEST, Runner::ANVIL, Runner::PAUSE}},
                   {"runEnds", ends, {Runner::RESULT}},
                   {"runLate", lateBattle, {}}};
    for (const Land& land : LANDS)
        stops.push_back({land.stop, [&land](Tour& tour) { battlefield(tour, land.stageId); }, {}});
    return stops;
}

}
