/*
 * Takes a run down, battle first and screens after, and decides by the next state whether that is
 * due.
 */
#include "run/flow/dungeonflowstate.h"

#include "flow/input/inputsystemmanager.h"
#include "run/dungeonscenemanager.h"
#include "run/screens/result/dungeonresultui.h"

namespace Tavik {

Future<std::any> tearDownRun() {
    if (auto battle = DungeonSceneManager::instance()) battle->destroyDungeon();
    battlePanel<DungeonResultUI>().hidePanel();  // an offer that was turned down stays up for the result
    InputSystemManager::instance().setInputSystemState(InputSystemState::MainMenu);
    return UIPanelElementManager::removeUIPanelElementByGroup(BATTLE_PANELS);
}

void tearDownRunUnlessKeptFor(const GameStateID* next) {
    using ID = GameStateID;
    // Compared by address, not by content. MainMenu is among them because the ways there have
    // called tearDownRun already; a null `next` tears nothing down.
    const ID* const ownWays[] = {&ID::Dungeon_Combat, &ID::Dungeon_Pause, &ID::Dungeon_Result, &ID::MainMenu};
    if (next && std::ranges::count(ownWays, next) == 0) tearDownRun();
}

}
