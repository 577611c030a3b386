#pragma once
// Loads each scene once in a run.
#include "platform/assets/assetmanager.h"

namespace Tavik {

class SceneManager {
public:
    // True once the scene is there. Fails when it can't be loaded; the next call tries again.
    static Future<bool> loadSceneAsync(const std::string& name, runtime::SceneMode mode);
};

}
