#pragma once
// Where a careful player would steer now: away from monsters, out of marked areas, and towards what lies on
// the ground. He sees only what is on the screen around his hero, and weighs a step in each of sixteen ways.
#include "core/names.h"

namespace Tavik {

class CharacterUnit;

// Of length 1, or zero to stand. Of two ways that are as good he keeps to the one that he goes.
Vec2 carefulWay(const CharacterUnit& lead, Vec2 presentWay);

}
