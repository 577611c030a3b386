#include "run/interruptions/ultimatestate.h"

#include "flow/input/inputsystemmanager.h"
#include "run/screens/hud/dungeonmainui.h"

namespace Tavik {

static constexpr double SECONDS_HELD = 1;

void UltimateCastState::_onEnter(const DungeonStateID*, const std::any&) {
    InputSystemManager::instance().onDisable();
    _resume = UnscaledFrameTimeScheduler::Shared().addTask(SECONDS_HELD, live(this, [this] {
                                                               InputSystemManager::instance().onEnable();
                                                               request(DungeonStateID::ResumeCombat);
                                                           }));
    DungeonMainUI::get().hideControl();
    DungeonMainUI::get().showUltimateCutscene();
}

// A pause may come before the second is over; then it is the pause that leads back into the fight.
void UltimateCastState::_onExit(const DungeonStateID*) {
    _resume.dispatch();
    DungeonMainUI::get().showControl();
}

}
