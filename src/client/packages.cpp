/*
 * Makes the parts of the game known with a single call, package by package in a fixed order: the
 * runtime first, the menu screens last.
 */
#include "client/packages.h"

#include "battle/packages.h"
#include "data/packages.h"
#include "flow/packages.h"
#include "gameui/packages.h"
#include "platform/packages.h"
#include "run/packages.h"
#include "runtime/packages.h"
#include "screens/router/menuscreens.h"
#include "ui/packages.h"

namespace Tavik {

void registerGame() {
    runtime::registerRuntime();
    registerPlatform();
    registerUI();
    registerData();
    registerFlow();
    registerGameUI();
    registerBattle();
    registerRun();
    installMenuScreens();
}

}
