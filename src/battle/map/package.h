/*
 * Declares the one call that registers the map's component types.
 */
#pragma once

namespace Tavik {

void registerMap();

}
