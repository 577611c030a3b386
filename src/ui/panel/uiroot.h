#pragma once
// Loads the views of panels, one for each path, and keeps them below one root that stays when scenes change.
// Panels ask for theirs by themselves; only the start-up and the registry call this.
//
// Paths that begin with "LocalUI/" are the built-in panels, which are there before anything is downloaded.
#include "platform/assets/assetloader.h"

namespace Tavik {

class UIPanelElement;
class ZephScope;

class UIRoot {
public:
    using PanelFuture = Future<Ref<SceneObject>>;
    using RecoverFn = std::function<PanelFuture(const std::string& path, bool active, AssetLoadOption option,
                                                const std::exception_ptr& error)>;
    static constexpr std::string_view TEMPLATE_SUFFIX = ".tree.json";

    static UIRoot& instance();

    // Where none is loaded, the first panel gets a plain canvas. Panels go below its child "Panels" if it has
    // one.
    Ref<SceneObject> uiRoot;
    Future<bool> loadRoot(const std::string& path);

    // Tells the panel its path. A built-in one is bound as soon as its view is there, others when they show.
    void attachUI(const std::string& path, UIPanelElement& uiPanel, bool isLocal);

    // The scope of the view, which is loaded at the first call; a built-in one always inactive. What has
    // failed stays so.
    Future<Ref<ZephScope>> getPanelFuture(const std::string& path, bool active);
    // The view itself. A load that has failed begins anew, and so does one whose path has the suffix.
    PanelFuture loadPanel(const std::string& path, bool active, AssetLoadOption option);
    PanelFuture loadLocalPanel(const std::string& path, bool active);
    // Is asked for another view where a load fails. Where it answers with none, the panel is never seen.
    void setLoadPanelRecoverFn(RecoverFn fn) { _loadPanelRecoverFn = std::move(fn); }

    // Destroys the view, now or when it has come. The next request loads a new one.
    void removeUI(const std::string& path);

private:
    struct Claim {
        Promise<Ref<ZephScope>> scope;
        bool followsLoad = false;
    };
    Claim& ensureGetPanelPromise(const std::string& path);
    PanelFuture startedLoad(const std::string& path) const;
    Ref<SceneObject> createPanel(const std::string& path, const SceneObject& source, bool active);
    void claimPanelNamespace(const std::string& path, ZephScope& scope);
    SceneObject& parentOfPanels();

    OrderedMap<std::string, PanelFuture> _loadPanelFutures;
    OrderedMap<std::string, Claim> _panelPromises;
    RecoverFn _loadPanelRecoverFn;
};

}
