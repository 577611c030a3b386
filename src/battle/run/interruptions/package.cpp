/*
 * Adds the states that break into a battle, such as level-up, treasure, pause, respawn and the
 * tutorial's own, to the ComponentTypes registry. It creates none of them; a further state of this
 * sort belongs in one of these lists.
 */
#include "battle/run/interruptions/package.h"

#include "battle/run/interruptions/anvilstate.h"
#include "battle/run/interruptions/levelupstate.h"
#include "battle/run/interruptions/pausestate.h"
#include "battle/run/interruptions/respawnstate.h"
#include "battle/run/interruptions/treasurestate.h"
#include "battle/run/interruptions/tutorialstates.h"
#include "battle/run/interruptions/ultimatestate.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerInterruptions() {
    ComponentTypes::add<LevelUpRewardSelectState, OpenTreasureState, OpenAnvilState, UltimateCastState>();
    ComponentTypes::add<PauseState, RespawnState>();
    ComponentTypes::add<TutorialGameStartState, TutorialCombatState, TutorialPauseState,
                        TutorialGameOverState, TutorialGameOverResultState>();
}

}
