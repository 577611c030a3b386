#pragma once
// What the states of a battle ask of its timeline. `Stage` tells what each does.
#include "reactive/event.h"

namespace Tavik {

class BossEvent;
class IDungeonContext;
struct DungeonResult;

class IStage {
public:
    virtual ~IStage() = default;

    virtual const std::string& stageId() const = 0;
    virtual const std::string& stageEquipmentPoolId() const = 0;

    virtual IVoEvent<float>& dungeonTimeChanged() = 0;   // the clock, late in each frame of the fight
    virtual IVoEvent<BossEvent*>& bossFightBegin() = 0;  // none for a mini-boss
    virtual IVoEvent<>& onStageClear() = 0;

    virtual void setup(IDungeonContext& context) = 0;
    virtual void resume() = 0;
    virtual void update(float deltaTime) = 0;
    virtual void endStage(Ptr<DungeonResult> result) = 0;
    virtual void lateUpdate() = 0;
    virtual bool hasEnded() const = 0;
};

}
