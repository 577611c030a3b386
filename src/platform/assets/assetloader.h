#pragma once
// Loads assets as futures, and tells when the player should see that something is being loaded.
//
// A load that asks for ShowLoading is counted: `showLoadingAction` fires when the first one begins,
// `addLoadingAction` for each, with a future that ends with the load, and `hideLoadingAction` when the last
// one has ended.
#include "core/names.h"
#include "core/time/asyncoperations.h"
#include "reactive/event.h"

namespace Tavik {

enum class AssetLoadOption : std::uint8_t {
    None = 0,
    ShowLoading = 1,
    TrackAssetExist = 2,  // this one, and the three Cache flags, change nothing
    CacheAsset = 4,
    CacheBundle = 8,
    CacheDependencies = 16,
    ForceLoadLocal = 32,  // Variants does not count then
    Variants = 64,        // the asset must carry the variant too, such as "HD"
};
constexpr AssetLoadOption operator|(AssetLoadOption a, AssetLoadOption b) {
    return AssetLoadOption(std::uint8_t(a) | std::uint8_t(b));
}

class TavikAssetLoader {
public:
    // What is missing, broken or of another type gives an empty Ptr, not a failure. A T that is a component
    // is looked for on the root of the template at the path.
    template <class T>
    Future<Ptr<T>> loadAssetAsync(const std::string& path, AssetLoadOption option = AssetLoadOption::None) {
        return count(AsyncOperationHandleExtension::toFuture(Assets::load<T>(path)), option);
    }
    // An empty variant is none.
    template <class T> Future<Ptr<T>> loadAssetAsync(const std::string& path, const std::string& variant,
                                                     AssetLoadOption option) {
        if (variant.empty() || !hasFlag(option, AssetLoadOption::Variants) ||
            hasFlag(option, AssetLoadOption::ForceLoadLocal))
            return loadAssetAsync<T>(path, option);
        return count(AsyncOperationHandleExtension::toFuture(Assets::load<T>(path, variant)), option);
    }
    // The scene file "Scenes/" + sceneName; empty when it is missing or broken.
    Future<Ptr<runtime::LoadedScene>> loadSceneAsync(const std::string& sceneName, runtime::SceneMode mode,
                                                     AssetLoadOption option = AssetLoadOption::None);

    VoEvent<> showLoadingAction;
    VoEvent<Future<bool>> addLoadingAction;
    VoEvent<> hideLoadingAction;

    int loadingCount = 0;
    // Set by who shows a loading display of its own; whoever shows the usual one looks at it.
    bool blockShowLoadingUi = false;

private:
    static bool hasFlag(AssetLoadOption option, AssetLoadOption flag) {
        return UnsafeEnumExtension::hasFlag(option, flag);
    }
    template <class T> Future<T> count(Future<T> load, AssetLoadOption option) {
        if (hasFlag(option, AssetLoadOption::ShowLoading))
            showLoading(load.map([](const T&) { return true; }));
        return load;
    }
    void showLoading(const Future<bool>& load);
};

using IAssetLoader = TavikAssetLoader;

}
