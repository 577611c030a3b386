/*
 * Returns a component to its pool, or deactivates its object when that pool is gone.
 */
#include "core/scenetools/recyclable.h"

namespace ZephEngineBridge {

void SimpleRecyclable::recycle() {
    if (_inPool) return;
    if (auto pool = _pool.lock())
        pool->pushUnsafe(this);
    else
        object().setActive(false);
}

}
