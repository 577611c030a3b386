/*
 * Makes the objects that carry services, and keeps one of them as the common root of the
 * schedulers.
 */
#include "core/time/schedulerfactory.h"

#include "runtime/names.h"
#include "runtime/scene.h"

namespace ZephEngineBridge {

SceneObject& makeServiceObject(std::string name) {
    auto& object = runtime::createObject(std::move(name));
    object.flags = SceneObject::KEPT;
    object.keptAcrossScenes = true;
    return object;
}

SceneObject& SchedulerFactory::root() {
    static Ref<SceneObject> root;
    // Also makes a new root when the earlier object is gone.
    if (!root) root = makeServiceObject("SchedulerFactory");
    return *root;
}

}
