#pragma once
// The line of light around a figure's part, as a picture: its shape in plain white, grown on every side.
#include "runtime/draw/art/sheets.h"

namespace runtime {

// It reaches so many pixels beyond the picture, and has the same middle. Made once, and kept in the sheets.
Picture rimOf(const Picture& picture, float reach);

}
