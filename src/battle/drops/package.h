/*
 * Declares the one call that registers the component types of drops.
 */
#pragma once

namespace Tavik {

void registerDrops();

}
