/*
 * Lets go of a shared effect and sends it to its pool once nobody holds it or recycling is forced.
 */
#include "battle/combat/effectvisual.h"

namespace Tavik {

bool EffectVisual::recycle(bool forced) {
    if (--_refCount > 0 && !forced) return false;
    returnToPool(*this, object(), _pool, "EffectVisual");
    return true;
}

void returnToPool(ZephEngineBridge::IRecyclable& component, SceneObject& object,
                  const std::weak_ptr<IObjectPool>& pool, std::string_view kind) {
    if (component.inPool())
        return runtime::Log::error("Error: Trying to recycle an already recycled " + std::string(kind));
    // Without a living pool the object is switched off, so it does not stay active in the scene.
    if (auto home = pool.lock()) return home->pushUnsafe(&component);
    object.setActive(false);
    runtime::Log::error("Error: Trying to recycle " + std::string(kind) + " into null pool");
}

}
