/*
 * Reads a scene file at once but swaps the objects later, in a posted call that also completes the
 * load. The copies are made below an inactive object and then moved to the top one by one.
 */
#include <nlohmann/json.hpp>

#include "runtime/assets/assets.h"
#include "runtime/assets/tree.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

namespace runtime {

// All objects are made before the first of them wakes.
static std::vector<Ref<SceneObject>> openScene(const SceneObject& top) {
    auto& asleep = createObject("");
    asleep.setActive(false);
    std::vector<Ref<SceneObject>> objects;
    for (auto* o : instantiate(top, &asleep).children()) objects.push_back(o);
    // Leaving the inactive parent lets an object wake, and its code may destroy others in the
    // list.
    for (auto& o : objects)
        if (o) o->setParent(nullptr, false);  // none when an earlier one has destroyed it
    destroy(asleep);
    return objects;
}

AssetOperation<LoadedScene> Assets::loadScene(std::string_view key, SceneMode mode) {
    auto load = std::make_shared<AssetLoad>(typeid(LoadedScene), std::string(key));
    auto file = get<SceneFile>(key);
    Runtime::post([load, file, mode] {
        end(*load, [&]() -> std::shared_ptr<void> {
            // Comes before `destroyAll`, so a missing scene leaves the present one standing.
            if (!file) return nullptr;
            if (mode == SceneMode::REPLACE) Scene::get().destroyAll();
            return std::make_shared<LoadedScene>(LoadedScene{openScene(*file->top)});
        });
    });
    return AssetOperation<LoadedScene>(load);
}

}
