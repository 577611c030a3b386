#pragma once
// Sends the monsters of one wave, one at a time: twice as fast until there are enough of them, and none while
// there are as many as there may be.
#include "core/names.h"
#include "core/schedule/timergate.h"
#include "run/stage/spawning/waveentity.h"

namespace Tavik {

class Stage;

NAMED_ENUM(WaveDeployerStateID, std::int32_t, Idle, Spawn, End);

class WaveDeployer {
public:
    explicit WaveDeployer(const Stage& stage) : _stage(stage) {}

    // It waits for the wave's start. One that has begun by then goes on until its end.
    void init(Ptr<WaveEntity> waveEntity, float now);
    // False when the wave is over. A wave of the pattern Normal comes from around the camera, all others from
    // around the origin.
    bool update(float deltaTime, Vec2 cameraPosition);
    void end();
    void Dispose();

    const std::string& waveId() const { return _wave->waveId(); }
    WaveDeployerStateID state() const { return _state; }

private:
    void beginToSpawn();
    void deploy();

    const Stage& _stage;
    Ptr<WaveEntity> _wave;
    float _missed = 0;  // of its time, before it was there
    WaveDeployerStateID _state = WaveDeployerStateID::End;
    TimerGate _stateGate{0}, _spawnGate{0};
    std::unique_ptr<IWaveMonsterSpawner> _spawner;
    struct Sent {
        UnitEntity entity;
        std::uint32_t unitId;
    };
    List<Sent> _alive;
    List<UnitEntity> _spawned;  // only keeps its memory
    Registration _deaths;
};

}
