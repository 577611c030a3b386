/*
 * Adds the component types of a run to the ComponentTypes registry, one call for each: the scene
 * manager, the camera and world controllers, the state machine with its states, map objects and
 * arena posts. The interrupting states are not among them, as registerInterruptions() adds those
 * in a call of its own.
 */
#include "battle/run/package.h"

#include "battle/run/dungeoncameracontroller.h"
#include "battle/run/dungeonscenemanager.h"
#include "battle/run/dungeonworldcontroller.h"
#include "battle/run/states/combatstates.h"
#include "battle/run/states/passingstates.h"
#include "battle/stage/arenapost.h"
#include "battle/stage/mapobjects/mapobjectunit.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerRun() {
    ComponentTypes::add<DungeonSceneManager>();
    ComponentTypes::add<DungeonCameraController>();
    ComponentTypes::add<DungeonWorldController>();
    ComponentTypes::add<DungeonStateMachine>();
    ComponentTypes::add<PrepareState>();
    ComponentTypes::add<GameStartState>();
    ComponentTypes::add<CombatState>();
    ComponentTypes::add<BossState>();
    ComponentTypes::add<ResumeCombatState>();
    ComponentTypes::add<GameOverState>();
    ComponentTypes::add<MapObjectUnit>();
    ComponentTypes::add<ArenaPost>();
}

}
