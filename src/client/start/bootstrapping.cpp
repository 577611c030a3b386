// The two steps that bring what every later one shows and reads: the built-in panels, and the tables.
#include <nlohmann/json.hpp>
#include <set>

#include "client/backend/requestclient.h"
#include "client/catalogue.h"
#include "client/errors/errorconfirmationui.h"
#include "client/platformcontroller.h"
#include "client/start/steps.h"
#include "client/updates/versions.h"
#include "data/table/configdataloader.h"
#include "data/table/sources/byteconfiginfosource.h"
#include "data/table/sources/webrequestconfiginfosource.h"
#include "gameui/loading/loadingui.h"
#include "gameui/loading/miniloadingui.h"
#include "platform/assets/assetmanager.h"
#include "ui/panel/uiroot.h"

namespace Tavik {

static Ptr<ByteConfigInfoSource> tableFilesIn(const std::string& root) {
    return makePtr<ByteConfigInfoSource>(PlatformController::createAssetStorage(root),
                                         PlatformController::createBinarySerializer());
}

// Starts the load and attaches the panel under the same path without waiting for the view. The
// future that is returned tells the caller when the view is there.
static UIRoot::PanelFuture attachBuiltIn(const std::string& path, UIPanelElement& panel) {
    auto view = UIRoot::instance().loadLocalPanel(path, false);
    UIRoot::instance().attachUI(path, panel, true);
    return view;
}

// The game can start without a loading screen.
static Future<bool> loadLoadingUI() {
    Promise<bool> tried;
    attachBuiltIn("LocalUI/LoadingUI", LoadingUI::instance()).onComplete([tried](auto&) {
        // Resolves with true after a failure too, as the outcome is ignored. A failed loading
        // screen would otherwise break the chain in BootstrappingState.
        tried.resolve(true);
    });
    return tried.future();
}

static Future<bool> loadSystemConfigData(const std::string& root) {
    // An empty root becomes a failed future, so it takes the same way through the chain as a table
    // that cannot be read.
    if (root.empty()) return futures::failure<bool>("System byte root not found in bootstrap param");
    return ConfigDataLoader::instance().loadSystemConfigInfo(tableFilesIn(root));
}

static auto loadLocalUI() {
    std::vector<UIRoot::PanelFuture> views;
    // All loads are started at once, and their futures are then joined into the one that the
    // loading screen follows.
    for (auto& [path, panel] : builtInPanels()) views.push_back(attachBuiltIn(path, *panel));
    return LoadingUI::instance().showWith("Loading_Bootstrapping", futures::sequence(views));
}

// Runs a chain in which each link needs the one before: the UI root, the loading screen that hangs
// on it, the system tables, and last the built-in panels, whose progress is shown with a text key.
void BootstrappingState::_onEnter() {
    ClientVersionController::setVersion(requiredText("Version", "Bootstrap State"));
    // A missing address, or one of blanks only, leaves the endpoint as it was.
    if (auto storage = param<std::string>("DefaultCdnUrl"); !trimText(storage).empty())
        APIEndpoint::setCurrentStageCdnUrl(storage);

    auto root = UIRoot::instance().loadRoot(requiredText("UIRootPath", "Bootstrap State"));
    auto loadingScreen = then(root, [](bool) { return loadLoadingUI(); });
    auto texts = then(loadingScreen,
                      [this](bool) { return loadSystemConfigData(param<std::string>("SystemByteRoot")); });
    goOnAfter(then(texts, [](bool) { return loadLocalUI(); }));
}

// Once the game runs, loads that ask for it show the small loading sign.
static void showLoadsWithMiniLoading(RegistrationGroup& handles) {
    // Compares the numbers of the states, so a state added to GameStateID counts as running
    // exactly if its value is that of Landing or higher.
    static constexpr auto isRunning = [] {
        return GameStateMachine::instance().currentState().value >= GameStateID::Landing.value;
    };
    auto& loader = AssetManager::assetLoader();
    auto& sign = MiniLoadingUI::instance();
    // The callbacks are called long after this function has returned. Capturing by reference works
    // because loader and sign are themselves references to objects that live elsewhere; a plain
    // local variable captured this way would dangle.
    auto onShow = [&] {
        if (isRunning() && !loader.blockShowLoadingUi) sign.showPanel(true);
    };
    auto onAdd = [&](const Future<bool>& load) {
        if (isRunning()) sign.addLoadingFuture(load);
    };
    auto onHide = [&] {
        if (isRunning()) sign.hidePanel();
    };
    handles += loader.showLoadingAction.register_(onShow);
    handles += loader.addLoadingAction.register_(onAdd);
    handles += loader.hideLoadingAction.register_(onHide);
}

// Offers to load the panel again. The player must learn which one it is: only he can bring a file back. Where
// that has not helped he may go on without it, so that one broken popup does not lock him out of the game.
static UIRoot::PanelFuture recoverPanel(const std::string& path, bool active, AssetLoadOption option,
                                        const std::exception_ptr& error) {
    using enum ErrorResolution;
    // Remembers paths for the whole life of the program and is never emptied, so a panel that
    // failed once offers Ignore at its next failure, even if it has loaded well in between.
    static auto& failedPaths = *new std::set<std::string>;
    // The second member is true only if the path was not yet in the set. The first failure of a
    // path thus offers Retry alone, the next one Retry and Ignore.
    bool isFirstFailure = failedPaths.insert(path).second;
    return ErrorConfirmationUI::instance()
        .showErrorWithCause(error, isFirstFailure ? Retry : Retry | Ignore)
        .flatmap([=](ErrorResolution chosen) {
            // Ignoring counts as success with an empty reference, so whoever waits for the panel
            // goes on but must cope with having no object.
            if (chosen == Ignore) return futures::success(Ref<SceneObject>());
            return UIRoot::instance().loadPanel(path, active, option);
        });
}

// The recovery is set only now because it asks through ErrorConfirmationUI, which is one of the
// panels that this step attaches.
void BootstrappingState::onExit(const GameStateID*) {
    showLoadsWithMiniLoading(_handles);
    UIRoot::instance().setLoadPanelRecoverFn(recoverPanel);
}

static Future<Ptr<const runtime::Json>> postToPublicServer(const std::string& endpoint,
                                                           const runtime::Json& body) {
    return PublicServerRequestClient::instance().makeRequestTree(HTTPRequest::POST, endpoint, body.dump(),
                                                                 ErrorResolution::Retry);
}

void InfoLoadState::_onEnter() {
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte, tableFilesIn(param<std::string>("ByteRoot")));
    // Without an endpoint the byte tables are the only source, and no request is made for tables.
    if (auto endpoint = param<std::string>("WebRequestDataEndpoint"); !endpoint.empty())
        sources.add(ConfigDataType::WebRequest,
                    makePtr<WebRequestConfigInfoSource>(endpoint, postToPublicServer));
    goOnAfter(LoadingUI::instance().showWith("Loading_InfoLoad",
                                             ConfigDataLoader::instance().loadConfigInfo(sources)));
}

}
