/*
 * Declares the single call that registers everything belonging to bosses.
 */
#pragma once

namespace Tavik {

void registerBosses();

}
