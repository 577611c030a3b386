/*
 * Leads one wave through waiting, spawning and its end. `init` sets the time of the start,
 * `update` advances the gates, and `deploy` sends one monster when the spawn gate opens. The
 * wave's list of living ids links it all: spawns add to it, deaths and vanished entities take from
 * it, and its length decides on pace and pauses. Before `init` the state is `End`, so `update`
 * returns at once.
 */
#include "run/stage/spawning/wavedeployer.h"

#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/lifecomponents.h"
#include "data/battle/pickupsinfo.h"
#include "run/stage/stage.h"

namespace Tavik {

using enum WaveDeployerStateID;

// Material that names no box is drawn from that of the stage.
static const Ptr<const PickupsInfo>& waveReward() {
    // One entry for all monsters, never destroyed, so it is still there while the program shuts
    // down.
    static const auto& reward = *new Ptr<const PickupsInfo>([] {
        auto material = makePtr<PickupsInfo>();
        material->type = PickupItemType::Material;
        return material;
    }());
    return reward;
}

void WaveDeployer::init(Ptr<WaveEntity> waveEntity, float now) {
    _wave = std::move(waveEntity);
    _state = Idle;
    _stateGate = TimerGate(_wave->startTime() - now);
    // A wave from 10 to 40 that is set up at 15 has missed 5, and spawns for 25 instead of 30.
    _missed = std::max(now - _wave->startTime(), 0.0f);
}

bool WaveDeployer::update(float deltaTime, Vec2 cameraPosition) {
    if (_state == End) return false;
    if (_wave->spawnPattern() == SpawnPattern::Normal) _wave->position = cameraPosition;
    // Spawning is checked before the change of state, so the first monster comes in a later update
    // than the start, and the last update may still send one.
    if (_state == Spawn && _spawnGate.tick(deltaTime, true)) deploy();
    if (_stateGate.tick(deltaTime, false)) _state == Idle ? beginToSpawn() : end();
    return true;
}

void WaveDeployer::beginToSpawn() {
    // Decided once, at the start; `deploy` restores the full interval when the minimum is reached,
    // and it stays so even if the number falls again.
    bool hurries = _wave->currentEnemyCount() < _wave->minEnemyCount();
    _state = Spawn;
    _stateGate = TimerGate(_wave->period() - _missed);
    _spawnGate = TimerGate(_wave->interval() * (hurries ? 0.5f : 1));
    _spawner = MonsterSpawnerFactory::instance().create(*_wave);
    _deaths = DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::Die,
        [this](const UnitEntityEvent& death) { _wave->removeSpawned(death.entity.unitId()); });
}

void WaveDeployer::deploy() {
    // A boss fight takes monsters off the field without a death.
    std::erase_if(_alive, [this](const Sent& sent) {
        // The id was kept beside the handle, so the vanished entity need not be asked for it. For
        // one whose death was reported this is a second removal, without effect.
        if (!sent.entity.isValid()) _wave->removeSpawned(sent.unitId);
        return !sent.entity.isValid();
    });
    if (_wave->currentEnemyCount() >= _wave->maxEnemyCount()) return;

    _spawned.clear();
    _spawner->spawn(_spawned, _wave->position, 1);
    for (UnitEntity monster : _spawned) {
        // One who found no place is not counted, so the next opening of the gate tries again.
        if (!monster.isValid() || monster.unitId() == 0) continue;
        _wave->addSpawned(monster.unitId());
        _alive.push_back({monster, monster.unitId()});
        if (_stage.stageWaveRewardBoxInfo) monster.getRef<DropItemComponentData>().addDropItem(waveReward());
    }
    if (_wave->currentEnemyCount() >= _wave->minEnemyCount()) _spawnGate.setInterval(_wave->interval());
}

void WaveDeployer::end() {
    _state = End;
    _deaths = {};
}

void WaveDeployer::Dispose() {
    // The subscription goes first, because its handler uses `_wave`.
    end();
    _wave = nullptr;
}

}
