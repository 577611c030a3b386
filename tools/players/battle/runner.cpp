#include "players/battle/runner.h"

#include "battle/drops/pickupsystem.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/stats/lifecomponents.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterunit.h"
#include "battle/team/membercharactersystem.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "mainbase/adventure/dungeonservice.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "run/screens/runningbattle.h"
#include "run/stage/stage.h"
#include "run/upgrades/leveluprewardhandler.h"

namespace Tavik {

void Runner::start(const std::string& stageId) {
    _game.settings.firstStage = stageId;
    _game.start();
    waitForFight();
}

void Runner::enter(const std::string& stageId, bool paysStamina) {
    depart(stageId, paysStamina);
    waitForFight();
}

void Runner::depart(const std::string& stageId, bool paysStamina) {
    using enum DifficultyMode;
    for (auto& chapter : ChapterInfo::manager().values()) {
        if (!chapter->getStage(stageId)) continue;
        if (!paysStamina)
            DungeonService::goToDungeon(chapter->chapterId, stageId, Normal, MissionMode::Main);
        else if (!DungeonService::startRun(chapter->chapterId, stageId, Normal, MissionMode::Main))
            throw DriverError("There is no stamina for a run.");
    }
}

void Runner::waitForFight() {
    _game.waitFor([this] { return _game.isIn(GameStateID::Dungeon_Combat) && machine().isInCombat(); }, 20,
                  "the fight");
}

void Runner::waitFor(const DungeonStateID& state, double limit) {
    _game.waitFor([&] { return isIn(state); }, limit, "the battle's state " + state.toText());
    _game.step();
}

bool Runner::isIn(const DungeonStateID& state) const { return machine().isIn(state); }

void Runner::pickCard(int index) { _game.tap(HUD, formatText("UIE_ListView_LevelUpRewardCard/{0}", index)); }

void Runner::pause() {
    _game.tap(HUD, "pauseGameButton");
    waitFor(DungeonStateID::Paused);
}

void Runner::goHome() {
    _game.tap(RESULT, "goHomeButton");
    _game.waitForPage(GameStateID::UI_Main_Home);
    _game.closePopups();
}

void Runner::levelUp(int levels) {
    auto& progress = lead().entity.getRef<LevelComponentData>();
    int missing = -progress.exp();
    for (int i = 0; i < levels; ++i)
        missing += DungeonLevelInfo::manager().get(progress.level() + i)->expToNextLevel;
    PickupSystem::applyPickupItem(PickupItemType::Exp, missing, lead());
    waitFor(DungeonStateID::SkillSelecting);
}

void Runner::findChest(ChestKind kind) {
    PickupSystem::applyPickupItem(PickupItemType::Treasure, kind, lead());
    waitFor(DungeonStateID::OpenTreasure);
}

void Runner::findAnvil() {
    PickupSystem::applyPickupItem(PickupItemType::Anvil, 1, lead());
    waitFor(DungeonStateID::OpenAnvil);
}

void Runner::giveSupply(const std::string& supplyId, int level) {
    auto supply = makePtr<CharacterEquipmentState>(EquipmentType::Supply, supplyId, level, -1);
    LevelUpRewardHandler::TeamSupplyReward::resolveTeamEquipmentStateReward(supply, team());
}

void Runner::chargeUltimate() { ultimate().setUltCharge(ultimate().maxUltCharge); }

void Runner::callInSupports() {
    for (auto hero : List<UnitTeam::CharacterInstance>(team().pendingCharacter()))
        MemberCharacterSystem::enqueueMemberToSetup(team(), hero);
    MemberCharacterSystem::setupMemberCharacters(team());
    _game.step();
}

void Runner::meetBoss() {
    constexpr int LONGEST_STAGE = 3600;
    BossFightController& fight = stage().bossFightController;
    // The crowd on the way may leave enough for a new level.
    auto fightUntil = [&](auto isOver, const char* what) {
        auto answer = [&] {
            if (isIn(DungeonStateID::SkillSelecting)) pickCard(0);
            return isOver();
        };
        _game.waitFor(answer, 10, what);
    };
    for (int second = 0; second < LONGEST_STAGE && !fight.finalBoss; ++second) {
        stage().update(1);
        if (!fight.inBossFight || fight.finalBoss) continue;
        fightUntil([&] { return !fight.bossMonsters.empty(); }, "a boss on the way");
        MonsterInstanceManager::instance()->killAllMonster();
        fightUntil([&] { return !fight.inBossFight; }, "his end");
    }
    fightUntil([&] { return isIn(DungeonStateID::BossFight); }, "the last boss");
    _game.step();
}

void Runner::fall() {
    lead().statData()->setHealth(0);
    lead().startDie(nullptr, true);
    _game.waitUntilShown(RESULT);
}

void Runner::win() {
    stage().stageClear();
    _game.waitForState(GameStateID::Dungeon_Result);
    _game.step();
}

DungeonStateMachine& Runner::machine() const {
    return *DungeonSceneManager::instance()->dungeonWorldController->dungeonStateMachine;
}
Stage& Runner::stage() const { return RunningBattle::stage(); }
UnitTeam& Runner::team() const { return RunningBattle::team(); }
CharacterUnit& Runner::lead() const {
    return *DungeonSceneManager::instance()->dungeonWorldController->characterUnit();
}
CharacterUltimateComponentData& Runner::ultimate() const {
    return lead().entity.getRef<CharacterUltimateComponentData>();
}

List<Ref<MonsterUnit>> Runner::bosses() const {
    List<Ref<MonsterUnit>> units;
    for (UnitEntity boss : stage().bossFightController.bossMonsters)
        if (auto body = UnitBodyComponentData::of(boss)) units.push_back(body->object().get<MonsterUnit>());
    return units;
}

}
