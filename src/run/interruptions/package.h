/*
 * Declares the one call that registers the interruption states.
 */
#pragma once

namespace Tavik {

void registerInterruptions();

}
