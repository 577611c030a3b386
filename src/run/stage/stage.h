#pragma once
// The timeline of one battle: its clock, the waves and events that go by it, the things to break, and at the
// end its result. The clock stands still in a boss fight, and with it all the rest.
#include "core/futures/future.h"
#include "core/names.h"
#include "data/table/infomanager.h"
#include "run/stage/bossfightcontroller.h"
#include "run/stage/istage.h"

namespace Tavik {

class EventDeployer;
class MapObjectSpawner;
class WaveDeployer;
class WaveEntity;
struct ChapterStage;
struct RewardBoxInfo;
struct StageInfo;

class Stage final : public IStage {
public:
    Stage(int chapterId, const std::string& stageId, int skillRerollCount);
    ~Stage() override;

    const int chapterId;
    const std::string& stageId() const override;
    const std::string& stageEquipmentPoolId() const override;
    int stageGoldDrop() const;  // 0 for a stage that is in no chapter
    float waveRewardDropRate() const;
    Info<RewardBoxInfo> stageWaveRewardBoxInfo;  // from which the monsters of its waves drop; may be none

    // On which its clock begins. What was due before it has not been, and does not come.
    float firstSecond = 0;

    // ---- Its course

    // Once, when the fight begins.
    void setup(IDungeonContext& context) override;
    void update(float deltaTime) override;
    void lateUpdate() override { _stageTimeChanged.fire(_time); }
    void resume() override {}
    // The battle is won.
    void stageClear();
    // Gives the result, once: this one, or without any the recorder's, a victory only after `stageClear`.
    void endStage(Ptr<DungeonResult> result) override;
    bool hasEnded() const override;
    // Lets go of the battle. A result that is still awaited fails.
    void clear();

    Future<Ptr<DungeonResult>> waitForDungeonResultAsync();
    std::optional<Promise<Ptr<DungeonResult>>> waitForDungeonResultPromise;  // from the first such call on

    float time() const { return _time; }
    IVoEvent<float>& dungeonTimeChanged() override { return _stageTimeChanged; }
    IVoEvent<BossEvent*>& bossFightBegin() override { return bossFightController.bossFightBegin; }
    IVoEvent<>& onStageClear() override { return _onStageClear; }

    BossFightController bossFightController;
    List<Ptr<WaveEntity>> waveEntities;
    IDungeonContext& context() const;  // throws before `setup`

    // ---- What the player has left, and has used

    int skillRerollCount;
    int respawnRemainCount = 0, tokenRespawnCount = 0, gemRespawnCount = 0, gemSpendCount = 0;
    // False when none is left.
    bool useSkillReroll();
    void consumeRespawnCount() { --respawnRemainCount; }
    void addTokenRespawnCount() { ++tokenRespawnCount; }
    void addGemRespawnCount() { ++gemRespawnCount; }

private:
    void setUpWaves();
    void setUpEvents();

    Info<StageInfo> _info;
    const ChapterStage* _chapterStage;
    Ref<IDungeonContext> _dungeonContext;
    float _time = 0;
    bool _isWin = false;

    OrderedMap<std::string, Ptr<WaveDeployer>> _waveDeployers;
    OrderedMap<std::string, Ptr<EventDeployer>> _eventDeployers;
    std::unique_ptr<MapObjectSpawner> _mapObjectSpawner;

    VoEvent<float> _stageTimeChanged;
    VoEvent<> _onStageClear;
    RegistrationGroup _regsUntilClear;
};

}
