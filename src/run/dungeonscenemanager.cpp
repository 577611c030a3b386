/*
 * Runs one battle at a time behind a single scene component. Preloading fills the template pools
 * in four chained steps; initialize then clears an earlier battle, checks its parameter, builds
 * stage, world and unit systems in a fixed order and starts them. The stage's result future leads
 * back to stopDungeon, which halts the battle but leaves its objects standing until destroyDungeon
 * takes them away. `stage` is the mark of a battle: build sets it, destroyDungeon empties it and
 * returns at once when it is none.
 */
#include "run/dungeonscenemanager.h"

#include "battle/battlescoped.h"
#include "battle/clock/dungeontime.h"
#include "battle/drops/dropitemsceneobject.h"
#include "battle/drops/dropitemsystem.h"
#include "battle/effects/damagepopupevent.h"
#include "battle/entities/unitentitymanager.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/input/dungeonplayercontroller.h"
#include "battle/map/dungeonchunkcomponent.h"
#include "battle/monsters/monsterunit.h"
#include "battle/systems/unitsystemmanager.h"
#include "battle/team/characterfactory.h"
#include "battle/team/characterunit.h"
#include "battle/team/supportcharacterunit.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageinfo.h"
#include "gameui/loading/loadingui.h"
#include "run/dungeoncameracontroller.h"
#include "run/dungeonworldcontroller.h"
#include "run/stage/mapobjects/mapobjectfactory.h"
#include "run/stage/stage.h"
#include "runtime/physics/physics.h"
#include "runtime/random.h"
#include "runtime/scene.h"

namespace Tavik {

using Pool::TemplatePoolManager;

static Ref<DungeonSceneManager> theSceneManager;

Ref<DungeonSceneManager> DungeonSceneManager::instance() { return theSceneManager; }

void DungeonSceneManager::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("debugObject", debugObject);
}

void DungeonSceneManager::onCreated() {
    // The duplicate leaves before it registers itself, so the first manager keeps both its place
    // and its battle. The duplicate has no stage, so destroyDungeon does nothing for it.
    if (theSceneManager) return runtime::destroy(object());
    theSceneManager = this;
}

void DungeonSceneManager::onStarted() {
    if (debugObject) debugObject->setActive(false);
}

void DungeonSceneManager::onDestroyed() { destroyDungeon(); }

BossFightController& DungeonSceneManager::bossFightController() const { return stage->bossFightController; }

// Goes from the stage to its map: the stage's mapId is the key into the dungeon table. Both
// lookups are dereferenced as they come, so both entries must exist; preloadDungeon and initialize
// ask param.fault() before they get here.
static const DungeonInfo& dungeonOf(const std::string& stageId) {
    return *DungeonInfo::manager().get(StageInfo::manager().get(stageId)->mapId);
}

// ---- preloading

using Loads = std::vector<Future<std::any>>;

// Wraps the typed pool in a std::any, so that loads of different template types fit into one Loads
// list. A null pool becomes a failure that names its path, instead of showing up later when build
// asks for an instance.
template <class T> static Future<std::any> preload(const std::string& path, int copies) {
    return futures::tryMap(TemplatePoolManager::preloadAsset<T>(path, copies, true, false),
                           [path](const Ptr<TemplatePool<T>>& pool) {
                               if (!pool) throw Exception(formatText("There is no template \"{0}\"", path));
                               return std::any(pool);
                           });
}

// An unknown id gives a failed future rather than a throw, so the caller can put it in its list
// like any other load and the failure comes out through futures::sequence.
static Future<std::any> preloadMonster(const std::string& monsterId, int copies) {
    Info<MonsterInfo> monster;
    if (MonsterInfo::manager().tryGetValue(monsterId, monster))
        return preload<MonsterUnit>(monster->assetPath, copies);
    return futures::failure<std::any>(formatText("There is no monster \"{0}\"", monsterId));
}

static DungeonSceneManager::Pools showWhileLoading(const std::string& textKey, const Loads& loads) {
    return LoadingUI::instance().showWith(textKey, futures::sequence(loads));
}

Future<std::any> DungeonSceneManager::preloadDungeon(const DungeonPrepareParam& param) {
    if (auto fault = param.fault(); !fault.empty()) return futures::failure<std::any>(fault);
    // The steps run after this call has returned, so they hold the manager by Ref and copy the id
    // and the records out of `param`. Each one starts only when the step before it has succeeded;
    // the first failure ends the chain and is what the caller gets.
    Ref self = *this;
    auto monsters = [self, stageId = param.stageId](const auto&) {
        LogUtil::log("preloadDungeonAssets 1 / 3 done");
        return self->preloadMonsterAssets(stageId);
    };
    auto characters = [self, lead = param.mainCharacter, supports = param.supportCharacters](const auto&) {
        LogUtil::log("preloadMonsterAssets 2 / 3 done");
        return self->preloadCharactersAssets(lead, supports);
    };
    auto items = [self](const auto&) {
        LogUtil::log("preloadMonsterAssets 3 / 3 done");
        return self->preloadItemAssets();
    };
    return futures::asAny(
        preloadDungeonAssets(param.stageId).flatmap(monsters).flatmap(characters).flatmap(items));
}

DungeonSceneManager::Pools DungeonSceneManager::preloadDungeonAssets(const std::string& stageId) {
    // Copies of each chunk template; the world needs one. Four chunk paths make five loads and 1 +
    // 4 * 9 = 37 copies.
    constexpr int CHUNKS = 9;
    const DungeonInfo& dungeon = dungeonOf(stageId);
    LoadingUI::instance().showPanelLocalized("Loading_MainDungeon", true);
    Loads loads{preload<DungeonWorldController>(dungeon.worldAssetPath, 1)};
    for (auto& path : dungeon.chunkAssetPaths) loads.push_back(preload<DungeonChunkComponent>(path, CHUNKS));
    return futures::sequence(loads);
}

// Each wave and each spawning event adds a load of its own, even when two name the same monster.
// Three waves and one swarm make four loads, for 1 + 1 + 1 + 32 = 35 copies. An event without an
// enemy is passed over, as it has no id to look up.
DungeonSceneManager::Pools DungeonSceneManager::preloadMonsterAssets(const std::string& stageId) {
    constexpr int SWARM = 32;
    const StageInfo& info = *StageInfo::manager().get(stageId);
    Loads loads;
    for (auto& wave : info.waveInfos) loads.push_back(preloadMonster(wave.enemy, 1));
    for (auto& event : info.eventInfos)
        if (spawnsMonsters(event.eventType) && !event.enemy.empty())
            loads.push_back(
                preloadMonster(event.enemy, event.eventType == StageEventType::MonsterSwarm ? SWARM : 1));
    return showWhileLoading("Loading_MainDungeon_Monster", loads);
}

DungeonSceneManager::Pools DungeonSceneManager::preloadCharactersAssets(
    const CharacterRecord& mainCharacter, const List<CharacterRecord>& supports) {
    // The lead and the common base of the supports are loaded in any case; a support slot without
    // a card adds nothing.
    Loads loads{futures::asAny(CharacterFactory::preloadCharacter(mainCharacter.cardId)),
                futures::asAny(CharacterFactory::preloadSupportTemplateBase())};
    for (auto& support : supports)
        if (!support.cardId.empty())
            loads.push_back(futures::asAny(CharacterFactory::preloadCharacter(support.cardId)));
    return showWhileLoading("Loading_MainDungeon_Characters", loads);
}

// Ten entries in the pickup table give twelve loads and 2 * 16 + 10 = 42 copies.
DungeonSceneManager::Pools DungeonSceneManager::preloadItemAssets() {
    constexpr int COMMON = 16;
    Loads loads{preload<DropItemSceneObject>("Pickups/blueExpGem", COMMON),
                preload<DropItemSceneObject>("Pickups/goldCoin", COMMON)};
    for (auto& pickup : PickupsInfo::manager().values())
        loads.push_back(preload<DropItemSceneObject>(pickup->assetPath, 1));
    return showWhileLoading("Loading_MainDungeon_PickUp", loads);
}

// ---- the battle

namespace {

// Answers the drop system from the battle of the moment. It keeps no state and goes through
// theSceneManager on each call, so it may be asked only while the stage, the world and its team
// exist.
struct DropsOfTheBattle final : IDropContext {
    bool hasPendingCharacter() const override {
        return theSceneManager->dungeonWorldController->characterTeam()->hasNextMemberToSpawn();
    }
    float waveRewardDropRate() const override { return theSceneManager->stage->waveRewardDropRate(); }
    Info<RewardBoxInfo> stageWaveRewardBoxInfo() const override {
        return theSceneManager->stage->stageWaveRewardBoxInfo;
    }
};

}

bool DungeonSceneManager::initialize(const DungeonPrepareParam& param) {
    // This comes before the check, so a refused parameter leaves no battle at all rather than the
    // previous one.
    destroyDungeon();
    if (auto fault = param.fault(); !fault.empty()) {
        LogUtil::logError(fault);
        return false;
    }
    LoadingUI::instance().showPanelLocalized("Loading_MainDungeon_spawning", true);
    build(param);
    startDungeon(param);
    LoadingUI::instance().hidePanel();
    return true;
}

void DungeonSceneManager::build(const DungeonPrepareParam& param) {
    // The exchange empties `opening`, so it counts for this battle alone and the next one begins
    // at second 0 without a new seed. The optional is tested for presence, so a seed of 0 is used
    // too. Seeding comes first, ahead of any random draw made while building.
    auto [second, seed] = std::exchange(opening, {});
    if (seed) Random::seed(std::uint64_t(*seed));
    stage = makePtr<Stage>(param.chapterId, param.stageId, param.dungeonLevelUpSkillRerollCount);
    stage->firstSecond = second;
    auto result = stage->waitForDungeonResultAsync();
    result.onSuccess(live(this, [this](const Ptr<DungeonResult>& outcome) { stopDungeon(outcome); }));
    result.onFailure([](const std::exception_ptr&) {});  // torn down before its end, which is no fault

    // A dungeonId in the parameter takes precedence over the map that the stage names.
    const DungeonInfo& dungeon =
        param.dungeonId.empty() ? dungeonOf(param.stageId) : *DungeonInfo::manager().get(param.dungeonId);
    dungeonWorldController =
        TemplatePoolManager::getTemplateInstance<DungeonWorldController>(dungeon.worldAssetPath);
    DungeonWorldController& world = *dungeonWorldController;
    world.object().setParent(&object());
    dungeonPlayerController = DungeonPlayerController::create();
    DamagePopUpEvent::instance().initialize();
    IDropContext::current() = makePtr<DropsOfTheBattle>();

    // This must come first: it creates the unitWorld that the unit systems are bound to and in
    // which the team is then made.
    world.initializeDungeon(stage, dungeon);
    UnitSystemManager::instance().initialize(world.unitWorld);
    UnitEntityManager::initialize();
    world.initializeCharacterTeam(param.mainCharacter, param.supportCharacters, param.gears);

    // The world already looked for its camera when it was created; if there was none then, it gets
    // a second try. Without one the battle is built all the same.
    if (!world.mainCamera()) world.setMainCamera();
    if (world.mainCamera()) world.mainCamera()->initializeCamera(world);
    // Needs the team, since the unit to possess is its lead.
    dungeonPlayerController->possessUnit(world.characterUnit());
}

// The clock is enabled last, when the unit systems and the battle's states have already been
// started.
void DungeonSceneManager::startDungeon(const DungeonPrepareParam& param) {
    UnitSystemManager::instance().start();
    dungeonWorldController->startDungeon(param);
    DungeonTime::enable();
}

// Systems, clock and world come to rest before dungeonEnded fires, so its listeners find a battle
// that no longer moves but can still be read. Stage and world stay set for them.
void DungeonSceneManager::stopDungeon(const Ptr<DungeonResult>& result) {
    UnitSystemManager::instance().stop();
    DungeonTime::disable();
    if (dungeonWorldController) dungeonWorldController->stopDungeon(result);
    MapObjectFactory::clear();
    dungeonEnded.fire(result);
    TemplatePoolManager::incrementAndFlushAgeGreaterThan(0);
}

void DungeonSceneManager::destroyDungeon() {
    if (!stage) return;
    // The state that is left here may stop the clock once more, so it goes first.
    if (dungeonWorldController) dungeonWorldController->dungeonStateMachine->clear();
    // Repeats what stopDungeon does, because a battle can be torn down without having ended.
    UnitSystemManager::instance().stop();
    DungeonTime::disable();
    // A battle may be left while physics is halted, and the halt would otherwise last beyond it.
    Physics::setHalted(false);

    // The member is emptied before the world is recycled, so whatever runs during that call
    // already finds none. The world goes before the stage, to which it holds a pointer.
    if (auto world = std::exchange(dungeonWorldController, nullptr)) world->recycle();
    dungeonPlayerController = nullptr;
    DungeonPlayerController::destroy();
    // For a stage that has not ended this fails its result future, which the empty handler in
    // build takes.
    std::exchange(stage, nullptr)->clear();

    DungeonEventSystem::instance()->release();
    UnitSystemManager::instance().clear();
    BattleScope::end();
}

}
