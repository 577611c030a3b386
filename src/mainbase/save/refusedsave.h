#pragma once
// What happens when the device does not take the save: its disk is full, or the folder has become read-only.
//
// Nothing is lost by it, since all is still in memory. So play goes on; the player is told once, each later
// save stores everything, and the end of the program tries once more (runtime::Preferences::flush).
#include "basics/names.h"

namespace Tavik {

struct SaveRefusedException : Exception {
    SaveRefusedException() : Exception("The device does not take the save.") {}
};

// Brings all entries to the device as they stand. Throws SaveRefusedException.
void storeEntries();

// Does a write, and goes on as told above when it ends with a SaveRefusedException.
void playOnIfRefused(const Callback<>& write);

}
