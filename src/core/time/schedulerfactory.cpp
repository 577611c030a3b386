#include "core/time/schedulerfactory.h"

#include "runtime/scene.h"

namespace ZephEngineBridge {

runtime::SceneObject& makeServiceObject(std::string name) {
    auto& object = runtime::createObject(std::move(name));
    object.flags = runtime::SceneObject::KEPT;
    object.keptAcrossScenes = true;
    return object;
}

runtime::SceneObject& SchedulerFactory::root() {
    static runtime::Ref<runtime::SceneObject> root;
    if (!root) root = makeServiceObject("SchedulerFactory");
    return *root;
}

}
