/*
 * Adds the component types of a run to ComponentTypes: scene, camera, world, state machine, the
 * ordinary states and the stage's objects.
 */
#include "run/packages.h"

#include "run/designtools/package.h"
#include "run/dungeoncameracontroller.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "run/interruptions/package.h"
#include "run/screens/package.h"
#include "run/stage/arenapost.h"
#include "run/stage/mapobjects/mapobjectunit.h"
#include "run/states/combatstates.h"
#include "run/states/passingstates.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

// A new state or stage object of the run needs its own line here.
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
    // Interruptions, screens and design tools have their own registration functions, so their
    // types don't belong in the list above.
    registerInterruptions();
    registerBattleScreens();
    registerDesignTools();
}

}
