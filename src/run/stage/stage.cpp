/*
 * Runs a battle from its rows to its result. The constructor looks up the stage, `setup` makes a
 * deployer for each wave and event that counts, and `update` moves the clock and then drives
 * events, waves and map objects. The boss's death leads to `stageClear`, which only marks the
 * victory and tells the listeners; `endStage` delivers the result through the promise that
 * `waitForDungeonResultAsync` creates, so that call must come first. `clear` takes down the waves
 * and subscriptions.
 */
#include "run/stage/stage.h"

#include "battle/combat/dungeonrecorder.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/team/characterunit.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "mainbase/adventure/secondlife.h"
#include "mainbase/services/mainbaseservices.h"
#include "run/dungeoncameracontroller.h"
#include "run/dungeoncontext.h"
#include "run/stage/events/eventdeployer.h"
#include "run/stage/mapobjects/mapobjectspawner.h"
#include "run/stage/spawning/wavedeployer.h"

namespace Tavik {

Stage::Stage(int chapterId, const std::string& stageId, int skillRerollCount)
    : chapterId(chapterId),
      skillRerollCount(skillRerollCount),
      _info(StageInfo::manager().get(stageId)),
      _chapterStage(ChapterInfo::Manager::tryGetStageByChapterIdAndStageId(chapterId, stageId)),
      _mapObjectSpawner(std::make_unique<MapObjectSpawner>(_info->mapObjectInfos)) {
    // Only the tutorial may be without a chapter. For others this is logged and the stage still
    // runs, with a gold drop of 0.
    if (!_chapterStage && stageId != "stage_Tutorial")
        LogUtil::logError(
            formatText("ChapterStageInfo Missing Chapter: {0} - Stage: {1}", chapterId, stageId));
    if (!_info->rewardBoxId.empty())
        stageWaveRewardBoxInfo = RewardBoxInfo::manager().get(_info->rewardBoxId);
}

// Defined here because the header only declares `MapObjectSpawner`, and its `unique_ptr` needs the
// whole type to delete it.
Stage::~Stage() = default;

const std::string& Stage::stageId() const { return _info->stageId; }

const std::string& Stage::stageEquipmentPoolId() const { return _info->equipmentPoolId; }

int Stage::stageGoldDrop() const { return _chapterStage ? _chapterStage->stageGoldDrop : 0; }

float Stage::waveRewardDropRate() const { return _info->dropRate; }

IDungeonContext& Stage::context() const { return *_dungeonContext; }

bool Stage::useSkillReroll() {
    if (skillRerollCount <= 0) return false;
    --skillRerollCount;
    return true;
}

// ---- the beginning

void Stage::setup(IDungeonContext& context) {
    _dungeonContext = context;
    setUpWaves();
    setUpEvents();

    // Otherwise another `setup` would leave the old subscription in place and count gold twice.
    _regsUntilClear.unregister();
    _regsUntilClear += DungeonEventSystem::instance()->characterEntityEvents().subscribe(
        CharacterEntityEvent::Key::GoldGet, [](const CharacterEntityEvent& event) {
            if (event.value) DungeonRecorder::instance().addGold(*event.value);
        });

    // `firstSecond` has to be set before `setup`: the waves and events above have already been
    // measured against it.
    _time = firstSecond;
    _isWin = false;
    bossFightController.init();
    _regsUntilClear += bossFightController.bossDied.register_([this] { stageClear(); });

    respawnRemainCount = SecondLife::countForNextRun();
    tokenRespawnCount = gemRespawnCount = gemSpendCount = 0;
    _mapObjectSpawner->setCharacter(context.characterUnit());
}

void Stage::setUpWaves() {
    waveEntities = WaveEntityFactory::create(_info->waveInfos);
    for (auto& wave : waveEntities) {
        // Of several rows with one id the first gets the deployer. The others stay in
        // `waveEntities` but send nobody.
        if (_waveDeployers.contains(wave->waveId())) {
            LogUtil::logError("WaveDeployer already exists: " + wave->waveId());
            continue;
        }
        auto deployer = makePtr<WaveDeployer>(*this);
        // A wave that began earlier still runs for its remaining time: with `firstSecond` at 60,
        // one from 50 to 90 spawns for 30.
        deployer->init(wave, firstSecond);
        _waveDeployers.add(wave->waveId(), deployer);
    }
}

void Stage::setUpEvents() {
    for (auto& row : _info->eventInfos) {
        // Unlike a wave, an event from before the first second is dropped entirely; one exactly on
        // it is kept.
        if (row.startTime < firstSecond) continue;
        if (_eventDeployers.contains(row.eventId))
            LogUtil::logError("EventDeployer already exists: " + row.eventId);
        else
            _eventDeployers.add(row.eventId, makePtr<EventDeployer>(*this, row));
    }
}

// ---- the frame

void Stage::update(float deltaTime) {
    if (deltaTime == 0 || bossFightController.inBossFight) return;
    _time += deltaTime;

    // The clock has already moved, so an event that falls due within this frame is executed in it,
    // and is processed from the next frame at the earliest.
    for (auto [id, event] : _eventDeployers) {
        if (event->state == EventState::Executing)
            event->process(deltaTime);
        else if (_time >= event->startTime())
            event->execute();
    }
    // The camera is read once for all waves, and not at all in a stage without them.
    if (_waveDeployers.size() > 0) {
        Vec2 camera = context().mainCamera()->transform().at();
        for (auto [id, wave] : _waveDeployers) wave->update(deltaTime, camera);
    }
    _mapObjectSpawner->update(deltaTime);
}

// ---- the end

void Stage::stageClear() {
    // Set before the event fires, so that a listener who calls `endStage` right away gets a
    // victory.
    _isWin = true;
    _onStageClear.fire();
}

Future<Ptr<DungeonResult>> Stage::waitForDungeonResultAsync() {
    // Later calls share the first promise, so all who wait get the same result.
    if (!waitForDungeonResultPromise) waitForDungeonResultPromise.emplace();
    return waitForDungeonResultPromise->future();
}

bool Stage::hasEnded() const {
    return waitForDungeonResultPromise && waitForDungeonResultPromise->isCompleted();
}

void Stage::endStage(Ptr<DungeonResult> result) {
    // Without anyone waiting, or after a first result, the call has no effect.
    if (!waitForDungeonResultPromise || hasEnded()) return;
    bossFightController.stop();
    // A result that is passed in is used as it is; the clock and the victory mark only matter for
    // the recorder's.
    if (!result) result = DungeonRecorder::instance().getDungeonResult(_time, _isWin);
    auto promise = *waitForDungeonResultPromise;  // who hears of it may end this stage's life
    promise.resolve(std::move(result));
}

void Stage::clear() {
    _regsUntilClear.unregister();
    // Ended before their waves are released: a deployer that is still held elsewhere then returns
    // from `update` before it touches a wave whose getters would throw.
    for (auto [id, wave] : _waveDeployers) wave->end();
    _waveDeployers.clear();
    WaveEntityFactory::release(waveEntities);
    // Whoever still waits gets a failure instead of waiting forever; a result already given is
    // left alone.
    if (waitForDungeonResultPromise && !hasEnded())
        waitForDungeonResultPromise->reject(
            "Not expected to clear stage entity before dungeon result is completed");
    _mapObjectSpawner->clear();
    bossFightController.clear();
    _stageTimeChanged.clear();
    _onStageClear.clear();
}

}
