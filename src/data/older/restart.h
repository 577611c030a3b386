#pragma once
// Tells that the game is about to start again from the main menu, with a session of its own. The flow of the
// game fires it before it enters the state "RestartGame".
#include "core/events/smartevent.h"

namespace ZephGameEngine {

inline ZephEngine::SmartEvent<>& onBeforeRestartGame() {
    static auto* const event = new ZephEngine::SmartEvent<>;
    return *event;
}

}
