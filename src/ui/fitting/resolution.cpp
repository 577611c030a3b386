/*
 * Polls the screen every frame against its last record, through an object made on first use.
 */
#include "ui/fitting/resolution.h"

#include "runtime/draw/output/screen.h"
#include "runtime/scene.h"

namespace Tavik {

ZephResolutionManager& ZephResolutionManager::instance() {
    static constinit Ref<ZephResolutionManager> manager;
    if (!manager) {
        SceneObject& object = runtime::createObject("ZephResolutionManager");
        object.keptAcrossScenes = true;
        manager = object.add<ZephResolutionManager>();
    }
    return *manager;
}

void ZephResolutionManager::record() {
    _size = Screen::size();
    _safeArea = Screen::safeArea();
}

void ZephResolutionManager::onFrame() {
    Rect safe = Screen::safeArea();
    // Growth is not recorded either, so a safe area that widens from 1000 to 1100 and falls back
    // to 1000 fires nothing.
    if (Screen::size() == _size && safe.width >= _safeArea.width && safe.height >= _safeArea.height) return;
    record();
    _onResolutionChange.fire();
}

}
