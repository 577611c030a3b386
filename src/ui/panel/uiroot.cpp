/*
 * Loads view trees from asset files, instantiates each below a shared root and hands out the
 * ZephScope on it. Two tables keyed by path hold the state: the loads, and a promise for each
 * scope, which can be waited on before a load has begun. A request goes from getPanelFuture
 * through loadPanel to createPanel, where claimPanelNamespace resolves the promise. loadRoot has
 * to finish before the first panel is created, or that panel stays below the plain canvas made in
 * its place.
 */
#include "ui/panel/uiroot.h"

#include "platform/assets/assetmanager.h"
#include "runtime/canvas/canvas.h"
#include "ui/panel/panel.h"
#include "ui/view/binder.h"

namespace Tavik {

// Fails where the file is missing or has a mistake, and with what `use` throws.
template <class Use> static auto loadTree(const std::string& path, AssetLoadOption option, Use use) {
    auto load = AssetManager::assetLoader().loadAssetAsync<SceneObject>(path, option);
    return futures::tryMap(load, [path, use](const Ptr<SceneObject>& source) {
        if (!source) throw TavikAssetException("The panel " + path + " cannot be loaded.");
        return use(*source);
    });
}

UIRoot& UIRoot::instance() {
    static auto& root = *new UIRoot;
    return root;
}

Future<bool> UIRoot::loadRoot(const std::string& path) {
    return loadTree(path, AssetLoadOption::ForceLoadLocal, [this](const SceneObject& source) {
        uiRoot = runtime::instantiate(source);
        uiRoot->keptAcrossScenes = true;
        uiRoot->setActive(true);
        return true;
    });
}

SceneObject& UIRoot::parentOfPanels() {
    if (!uiRoot) {
        uiRoot = runtime::createObject("UIRoot");
        uiRoot->keptAcrossScenes = true;
        uiRoot->add<runtime::Canvas>();
    }
    auto fitted = uiRoot->find("Panels");
    return fitted ? *fitted : *uiRoot;
}

void UIRoot::attachUI(const std::string& path, UIPanelElement& uiPanel, bool isLocal) {
    uiPanel.panelPath = path;
    if (!isLocal) return;
    // This begins no load; it waits on the claim, so it may come before or after getPanelFuture.
    // The callback keeps the map and not the panel.
    ensureGetPanelPromise(path).scope.future().onSuccess([map = uiPanel.map()](const Ref<ZephScope>& scope) {
        scope->object().setActive(true);
        scope->setPropertyMap(map);
    });
}

// ---- loading

UIRoot::Claim& UIRoot::ensureGetPanelPromise(const std::string& path) { return _panelPromises.obtain(path); }

// None where no load has begun, or the last one has failed.
UIRoot::PanelFuture UIRoot::startedLoad(const std::string& path) const {
    auto* load = _loadPanelFutures.find(path);
    return load && !load->isFailure() ? *load : PanelFuture();
}

Future<Ref<ZephScope>> UIRoot::getPanelFuture(const std::string& path, bool active) {
    Claim& claim = ensureGetPanelPromise(path);
    // A copy, because the callback of removeUI can erase the claim while the load below runs.
    auto promise = claim.scope;
    // Only the first caller ties the promise to a load. Those after it share the result, and their
    // `active` has no effect.
    if (promise.isCompleted() || std::exchange(claim.followsLoad, true)) return promise.future();

    PanelFuture load = startedLoad(path);
    if (!load && path.starts_with("LocalUI/")) load = loadLocalPanel(path, false);
    if (!load) load = loadPanel(path, active, AssetLoadOption::ShowLoading);
    promise.completeWith(
        load.map([](const Ref<SceneObject>& view) { return view ? view->get<ZephScope>() : nullptr; }));
    return promise.future();
}

UIRoot::PanelFuture UIRoot::loadPanel(const std::string& path, bool active, AssetLoadOption option) {
    std::string key = path;
    // Both spellings share one entry: "LocalUI/Login.tree.json" is kept as "LocalUI/Login", the
    // path under which getPanelFuture waits.
    if (key.ends_with(TEMPLATE_SUFFIX)) key.resize(key.size() - TEMPLATE_SUFFIX.size());

    PanelFuture load = startedLoad(path);
    if (!load) {
        // Entered first, since a file that is at hand is shown inside this call.
        Promise<Ref<SceneObject>> view;
        _loadPanelFutures.obtain(key) = load = view.future();
        view.completeWith(loadTree(
            key, option, [=, this](const SceneObject& source) { return createPanel(key, source, active); }));
    }
    // The table keeps the load itself and not the recovered one, so callers that share a failing
    // load each ask for a recovery.
    if (!_loadPanelRecoverFn) return load;
    return futures::recoverWith(load, [=, recover = _loadPanelRecoverFn](const std::exception_ptr& error) {
        return recover(key, active, option, error);
    });
}

UIRoot::PanelFuture UIRoot::loadLocalPanel(const std::string& path, bool active) {
    return loadPanel(path + std::string(TEMPLATE_SUFFIX), active, AssetLoadOption::ForceLoadLocal);
}

Ref<SceneObject> UIRoot::createPanel(const std::string& path, const SceneObject& source, bool active) {
    Ref<SceneObject> view = runtime::instantiate(source, &parentOfPanels());
    view->name = source.name;
    auto scope = view->get<ZephScope>();
    if (!scope) scope = view->add<ZephScope>();
    if (!view->get<ViewBinder>()) view->add<ViewBinder>();
    // Done before the claim is resolved: the callback of attachUI shows the view, and hiding it
    // afterwards would undo that.
    view->setActive(active);
    claimPanelNamespace(path, *scope);
    return view;
}

// The first scope for a path stays the one handed out; a later one only brings a warning. After a
// failure neither happens.
void UIRoot::claimPanelNamespace(const std::string& path, ZephScope& scope) {
    auto promise = ensureGetPanelPromise(path).scope;
    if (!promise.isCompleted())
        promise.resolve(scope);
    else if (promise.isResolved() && promise.future().value())
        LogUtil::logWarning("Panel Namespace duplicated: " + path + ", " + scope.object().name);
}

void UIRoot::removeUI(const std::string& path) {
    auto* claim = _panelPromises.find(path);
    if (!claim) return;
    claim->scope.future().onSuccess([this, path](const Ref<ZephScope>& scope) {
        if (scope) runtime::destroy(scope->object());
        // Both entries have to go: a claim left here would hand out the scope of the destroyed
        // view, and startedLoad would find the old load instead of letting a new one begin.
        _panelPromises.remove(path);
        if (auto load = startedLoad(path); load && load.isSuccess()) AssetManager::release(load.value());
        _loadPanelFutures.remove(path);
    });
}

}
