/*
 * Declares the call that registers the types of the effects.
 */
#pragma once

namespace Tavik {

void registerEffects();

}
