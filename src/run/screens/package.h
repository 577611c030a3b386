/*
 * Declares the call that registers the scene components of the battle screens.
 */
#pragma once

namespace Tavik {

void registerBattleScreens();

}
