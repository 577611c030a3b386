#pragma once
// What the player sees of the field. That is less than the camera shows where the window is wide: a frame
// covers what lies on either side of the game.
#include "runtime/names.h"

namespace Tavik {

Rect seenField();  // nothing without a camera
Rect seenField(const Camera& camera);

}
