/*
 * Declares the one call that registers the component types of projectiles.
 */
#pragma once

namespace Tavik {

void registerProjectiles();

}
