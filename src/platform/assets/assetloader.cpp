/*
 * Counts the loads that show a loading display and fires events as they begin and end.
 */
#include "platform/assets/assetloader.h"

namespace Tavik {

void TavikAssetLoader::showLoading(const Future<bool>& load) {
    // Only the first of overlapping loads fires this; when one of two ends, the count falls to 1
    // and nothing is hidden.
    if (loadingCount++ == 0) showLoadingAction.fire();
    addLoadingAction.fire(load);
    load.onComplete([this](const Validation<bool>&) {
        if (--loadingCount <= 0) hideLoadingAction.fire();
    });
}

Future<Ptr<runtime::LoadedScene>> TavikAssetLoader::loadSceneAsync(const std::string& sceneName,
                                                                   runtime::SceneMode mode,
                                                                   AssetLoadOption option) {
    return count(AsyncOperationHandleExtension::toFuture(Assets::loadScene("Scenes/" + sceneName, mode)),
                 option);
}

}
