/*
 * Turns a scene load into a plain true, with one remembered load per name; the mode counts only
 * for the call that begins the load.
 */
#include "platform/assets/scenemanager.h"

#include "platform/assets/rememberedloads.h"

namespace Tavik {

Future<bool> SceneManager::loadSceneAsync(const std::string& name, runtime::SceneMode mode) {
    static auto& scenes = *new RememberedLoads<runtime::LoadedScene>;
    return scenes
        .obtain(name, "Scene not found: " + name, [&] { return AssetManager::loadSceneAsync(name, mode); })
        .map([](const Ptr<runtime::LoadedScene>&) { return true; });
}

}
