// The fields of battle: each land, and on request each stage.
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/space/geometry.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/systems/characterstatsystem.h"
#include "battle/team/characterunit.h"
#include "data/battle/stages/stageinfo.h"
#include "players/days/regular.h"
#include "players/riches.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"
#include "tour/stops.h"

namespace Tavik {

namespace {

// A run with the stage's clock wound on, by a careful player whom nothing harms.
class Excursion {
public:
    Excursion(Tour& tour, const std::string& stageId) : _tour(tour) {
        constexpr float HEALTH_FOR_ANY_BLOW = 1e6f;
        _run.enter(stageId);
        CharacterStatSystem::addModifierTo(_run.lead().entity, UnitStat::PropertyType::MaxHealth,
                                           UnitStat::Modifier::ApplyType::FlatAdd, HEALTH_FOR_ANY_BLOW);
        for (auto& event : StageInfo::manager().get(stageId)->eventInfos)
            if (event.eventType == StageEventType::Boss || event.eventType == StageEventType::MiniBoss)
                _bossTimes.insert(float(event.startTime));
    }

    float timeOfLastBoss() const { return *_bossTimes.rbegin(); }
    // Not in the last seconds before a boss, who would clear the field.
    float timeOfMiddle() const {
        constexpr float CLEAR_OF_A_BOSS = 12;
        float middle = 0.45f * timeOfLastBoss();
        return std::min(middle, *_bossTimes.lower_bound(middle) - CLEAR_OF_A_BOSS);
    }

    // The bosses on the way fall by themselves.
    void windOnTo(float time) {
        Stage& stage = _run.stage();
        while (stage.time() < time) {
            if (!_run.bosses().empty())
                MonsterInstanceManager::instance()->killAllMonster();
            else if (_run.isIn(DungeonStateID::Playing))
                stage.update(std::min(0.5f, time - stage.time()));
            playFrame();
        }
    }
    void waitForBoss() {
        for (int frames = 0; frames < PATIENCE && !isBossNear(); ++frames) playFrame();
        if (!isBossNear()) throw DriverError("No boss comes into view.");
    }
    // Counts only frames in which nothing covers the field.
    void lookAfter(const std::string& name, int clearFrames) {
        for (int frames = 0; frames < PATIENCE && clearFrames > 0; ++frames) {
            playFrame();
            clearFrames -= isFieldClear();
        }
        _tour.look(name, 0);
    }
    void goHome() {
        _run.stage().stageClear();
        _player.playToTheEnd();
        _tour.waitForPage(GameStateID::UI_Main_Home);
        _tour.closePopups();
    }

private:
    static constexpr int PATIENCE = 1500;  // frames

    static void heal(DamageableUnit& unit) { unit.statData()->setHealth(unit.statData()->MaxHealth); }
    void playFrame() {
        heal(_run.lead());
        for (auto& boss : _run.bosses())
            if (!boss->isDying()) heal(*boss);  // or he might fall before his picture
        _player.playFrame();
    }
    bool isBossNear() const {
        constexpr float NEAR = 5.5f;
        auto bosses = _run.bosses();
        return !bosses.empty() && distance(bosses[0]->transform().at(), _run.lead().transform().at()) < NEAR;
    }
    bool isFieldClear() const {
        return _run.machine().isInCombat() && !_hud.ultimateCutscene.enabled() &&
               _hud.warning.currentState() == DungeonMainUI::DeactivateWarningKey;
    }

    Tour& _tour;
    Runner _run{_tour};
    AutoPlayer _player{_tour, AutoPlayer::Style::careful};
    DungeonMainUI& _hud = DungeonMainUI::get();
    std::set<float> _bossTimes;
};

void seeMiddleAndBoss(Excursion& excursion, const std::string& prefix, int framesInTheMiddle) {
    excursion.windOnTo(excursion.timeOfMiddle());
    excursion.lookAfter(prefix + "middle", framesInTheMiddle);
    excursion.windOnTo(excursion.timeOfLastBoss());
    excursion.waitForBoss();
    excursion.lookAfter(prefix + "boss", 40);
}

void land(Tour& tour, const std::string& stageId) {
    tour.start();
    AutoPlayer::trainTeam(400);
    Excursion excursion(tour, stageId);
    seeMiddleAndBoss(excursion, "", 90);
}

// The team stays new, so that the monsters live to be seen.
void allStagesInTurn(Tour& tour) {
    tour.log.allow("that has been unlocked");
    tour.start();
    for (int number = 1; auto& stageId : allStages()) {
        Excursion excursion(tour, stageId);
        seeMiddleAndBoss(excursion, formatText("{0:00}-", number++), 180);
        excursion.goHome();
    }
}

// A veteran's team against the throngs of the last chapters.
void lateBattle(Tour& tour) {
    tour.start();
    Riches::ofAVeteran();
    Excursion excursion(tour, "stage_51");
    excursion.windOnTo(0.75f * excursion.timeOfLastBoss());
    Runner(tour).callInSupports();  // only now, or no throng would gather
    excursion.lookAfter("throng", 15);
}

// Each land is seen in the stage that ends with its own boss.
struct Land {
    const char *stop, *stageId;
};
constexpr Land LANDS[] = {
    {"landOrchard", "stage_3"}, {"landVillage", "stage_6"}, {"landDunes", "stage_9"},
    {"landHollow", "stage_12"}, {"landBridge", "stage_15"}, {"landPeaks", "stage_18"},
    {"landFair", "stage_21"},
};

}

Stops stageStops() {
    Stops stops = {{"runLate", lateBattle, {}}};
    for (const Land& row : LANDS)
        stops.push_back({row.stop, [&row](Tour& tour) { land(tour, row.stageId); }, {}});
    return stops;
}

Stop everyStage() { return {"everyStage", allStagesInTurn, {}}; }

}
