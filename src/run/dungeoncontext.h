#pragma once
// The running battle, as its states, its stage and its camera see it.
#include "battle/entities/unitentity.h"
#include "battle/map/dungeonworldinstance.h"
#include "run/stage/istage.h"

namespace Tavik {

class CharacterUnit;
class DungeonCameraController;
class UnitTeam;

// Each is none while there is no such thing.
class IDungeonContext : public IChunkMapContext {
public:
    virtual Ref<DungeonCameraController> mainCamera() const = 0;
    virtual Ptr<DungeonWorldInstance> worldInstance() const = 0;
    virtual Ptr<IStage> stage() const = 0;
    virtual UnitEntity characterEntity() const = 0;  // of the lead
    virtual Ref<CharacterUnit> characterUnit() const = 0;
    virtual Ptr<UnitTeam> characterTeam() const = 0;

    std::string stageId() const override { return stage() ? stage()->stageId() : ""; }
};

}
