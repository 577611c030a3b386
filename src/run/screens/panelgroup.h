#pragma once
// The screens of a run are one group of panels: loaded before the battle, unloaded on the way home.
//
//   battlePanel<DungeonPauseUI>().setTutorial(true);
#include "ui/panel/registry.h"

namespace Tavik {

inline constexpr auto BATTLE_PANELS = "Dungeon";

template <class Panel> Panel& battlePanel() {
    return UIPanelElementManager::getOrAddUIPanelElement<Panel>(BATTLE_PANELS);
}

}
