#pragma once
// Cuts away what is empty around a picture, so that it takes less room in the sheets.
#include "runtime/draw/texture.h"

namespace runtime {

// `corner`, the place of the picture's lower left corner, moves along. Empty where nothing is to be seen.
Pixels trimmed(const Pixels& pixels, Vec2& corner);

}
