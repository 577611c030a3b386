#pragma once

namespace Tavik {

// The scene of the battle, its states, and what its stage puts on the field.
void registerRun();

}
