#pragma once
// What physics queries look for and find.
#include <span>

#include "runtime/layers.h"
#include "runtime/ref.h"
#include "runtime/vector.h"

namespace runtime {

class Collider;

struct QueryFilter {
    LayerMask layers = ALL_LAYERS;
    bool triggers = true;
};

struct CastHit {
    Ref<Collider> collider;
    float distance = 0;  // travelled before the touch; 0 when they overlap from the start
    Vec2 centroid;       // where the moving shape is then
    Vec2 normal;         // of what was hit
};

}
