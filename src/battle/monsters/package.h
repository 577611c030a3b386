/*
 * Declares the call that registers the component types of monsters.
 */
#pragma once

namespace Tavik {

void registerMonsters();

}
