#pragma once
// All states and all panels of the game. A new one is a line in one of these lists.
#include "flow/gamestatemachine.h"

namespace Tavik {

List<GameStateMachine::Member> makeGameStates();

// The panels that are there before the tables are, and stay: their paths and their one instances.
List<std::pair<std::string, UIPanelElement*>> builtInPanels();

// Tells the registry the panels that come and go with their groups.
void registerGamePanels();

}
