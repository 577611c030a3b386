/*
 * Registers the interruption states with ComponentTypes, so a new one has to be added here along
 * with its header.
 */
#include "run/interruptions/package.h"

#include "run/interruptions/anvilstate.h"
#include "run/interruptions/levelupstate.h"
#include "run/interruptions/pausestate.h"
#include "run/interruptions/respawnstate.h"
#include "run/interruptions/treasurestate.h"
#include "run/interruptions/tutorialstates.h"
#include "run/interruptions/ultimatestate.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerInterruptions() {
    // PopupState is not listed, since it is only a base and has no state id of its own.
    ComponentTypes::add<LevelUpRewardSelectState, OpenTreasureState, OpenAnvilState, UltimateCastState>();
    ComponentTypes::add<PauseState, RespawnState>();
    ComponentTypes::add<TutorialGameStartState, TutorialCombatState, TutorialPauseState,
                        TutorialGameOverState, TutorialGameOverResultState>();
}

}
