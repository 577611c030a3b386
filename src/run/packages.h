#pragma once

namespace Tavik {

// The components of a run that files name: its scene, its states, its screens, and what its stage puts on the
// field.
void registerRun();

}
