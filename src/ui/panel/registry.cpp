/*
 * Keeps one panel per group and class, made on first demand, and moves the views of whole groups
 * in and out. Registering gives a panel its path and attaches it to the UI root. Preloading then
 * walks the group's members in a routine spread over frames, gathers each view with its panel and
 * resolves a future with the pairs, which take effect when bind is called on them. Bars are
 * ordinary members of one fixed group, with a flag that tells whether they were ever shown as
 * such.
 */
#include "ui/panel/registry.h"

#include <algorithm>
#include <deque>
#include <map>

#include "platform/assets/assetmanager.h"
#include "ui/panel/uiroot.h"
#include "ui/view/scope.h"

namespace Tavik {

namespace {

struct Member {
    std::type_index type;
    std::unique_ptr<UIPanelElement> panel;
    std::optional<std::string> path = {};  // none until it is registered
    bool isBar = false;                    // from its first showing as one
};
using Group = std::deque<Member>;  // in the order of their making; each stays where it is

// Groups are never erased and a map doesn't move its nodes, so a pointer to a Group stays good
// while other groups are added. Preload relies on that.
struct Registry {
    std::map<std::string, Group> groups;
    ILoadingScreen* loadingScreen = nullptr;
    VoEvent<> preloadBegins;
};
// The object is never deleted, so no panel is destroyed at exit, when other statics may be gone
// already.
Registry& registry() {
    static auto& all = *new Registry;
    return all;
}

ILoadingScreen& loadingScreen() {
    if (!registry().loadingScreen)
        throw InvalidOperationException("There is no loading screen for panel groups.");
    return *registry().loadingScreen;
}

Member* findMember(const std::string& group, std::type_index type) {
    Group& members = registry().groups[group];
    auto found = std::ranges::find(members, type, &Member::type);
    return found == members.end() ? nullptr : &*found;
}

// The group is looked up and appended to only after make() has returned, because a constructor may
// add members itself. Growing a deque at its end leaves references to its elements valid, so the
// result can be kept.
Member& obtainMember(const std::string& group, const PanelClass& type) {
    if (auto* known = findMember(group, type.type)) return *known;
    std::unique_ptr<UIPanelElement> panel(type.make());  // which may ask for other panels
    return registry().groups[group].emplace_back(Member{type.type, std::move(panel)});
}

bool hasRegistrations(const std::string& group) {
    return std::ranges::any_of(registry().groups[group],
                               [](auto& member) { return member.path.has_value(); });
}

// The routine that loads the views of a group, one after the other.
class Preload {
public:
    Preload(std::string group, Promise<List<LoadedPanel>> result)
        : _group(std::move(group)), _members(&registry().groups[_group]), _result(std::move(result)) {}

    // Each call resumes at _next. Views that are complete are taken in the same call; the first
    // pending one ends it until the next frame.
    Wait operator()() {
        if (_isThrough) return finish();
        AssetManager::assetLoader().blockShowLoadingUi = true;
        for (; _next < _members->size(); ++_next) {
            Member& member = (*_members)[_next];
            if (!member.path) continue;
            // An empty _view means that nothing was begun for this member. Taking the value below
            // empties it again, so the next member starts its own load.
            if (!_view) begin(*member.path);
            if (_view.isFailure()) return fail(_view.exception());
            if (!_view.isCompleted()) {
                showProgress(_view.progress());
                return Wait::nextFrame();
            }
            // There is no view where the player has chosen to go on without one.
            if (auto view = std::exchange(_view, {}).value()) _loaded.push_back({view, member.panel.get()});
            showProgress(0);
        }
        // Finishing waits for one more call, so the future is still pending when the last view is
        // taken, even if all were at hand.
        _isThrough = true;
        return Wait::nextFrame();
    }

private:
    void begin(const std::string& path) {
        LogUtil::log("preloadUIPanelElementByGroup : " + path);
        _view = UIRoot::instance().getPanelFuture(path, false);
    }
    // With four members, one view loaded and the present one half done, the bar stands at (0.5 +
    // 1) / 4 = 0.375. Members without a path count in the divisor only, so finish sets the full 1.
    void showProgress(float ofPresent) const {
        loadingScreen().updateLoadingBar((ofPresent + float(_loaded.size())) / float(_members->size()));
    }
    Wait finish() {
        loadingScreen().updateLoadingBar(1);
        AssetManager::assetLoader().blockShowLoadingUi = false;
        LogUtil::log("preloadUIPanelElementByGroup : " + _group + " completed");
        _result.resolve(_loaded);
        return Wait::done();
    }
    Wait fail(const std::exception_ptr& error) {
        AssetManager::assetLoader().blockShowLoadingUi = false;
        _result.reject(error);
        return Wait::done();
    }

    // Must stay declared before _members, whose initializer looks the group up by this name.
    std::string _group;
    Group* _members;
    Promise<List<LoadedPanel>> _result;
    List<LoadedPanel> _loaded;
    Future<Ref<ZephScope>> _view;  // the one that is waited for
    std::size_t _next = 0;
    bool _isThrough = false;
};

}

void LoadedPanel::bind() const {
    scope->object().setActive(true);
    panel->setEnabled(false);
    scope->setPropertyMap(panel->map());
}

// ---- panels

void UIPanelElementManager::register_(const std::string& group, const PanelClass& type,
                                      const std::string& uiPath) {
    // The panel may exist already, if someone asked for it before its registration; then it only
    // gains a path.
    Member& member = obtainMember(group, type);
    if (member.path) throw ArgumentException(formatText("UIPanelElement {0} already registered", type.name));
    member.path = uiPath;
    UIRoot::instance().attachUI(uiPath, *member.panel, false);
}

std::vector<std::string> UIPanelElementManager::registeredPaths() {
    std::vector<std::string> paths;
    // Goes by group name, then by order of making. A path that two classes share appears twice.
    for (auto& [name, group] : registry().groups)
        for (auto& member : group)
            if (member.path) paths.push_back(*member.path);
    return paths;
}

UIPanelElement& UIPanelElementManager::getOrAddUIPanelElement(const std::string& group,
                                                              const PanelClass& type) {
    return *obtainMember(group, type).panel;
}

UIPanelElement& UIPanelElementManager::showBar(const PanelClass& type, Ptr<StateParam> param,
                                               const StateID& currentStateId) {
    Member& bar = obtainMember(BAR_GROUP, type);
    // The exchange stands first so that the flag is set in any case. A panel that was enabled by
    // other means still gets its first showing as a bar.
    bool isShown = std::exchange(bar.isBar, true) && bar.panel->enabled();
    if (!isShown) bar.panel->showPanel(std::move(param), currentStateId.value);
    return *bar.panel;
}

void UIPanelElementManager::hideBar(std::type_index type) {
    // Only looks the bar up, so hiding never makes a panel.
    Member* bar = findMember(BAR_GROUP, type);
    if (bar && bar->isBar && bar->panel->enabled()) bar->panel->hidePanel();
}

// ---- groups

void UIPanelElementManager::setLoadingScreen(ILoadingScreen* screen) { registry().loadingScreen = screen; }
IVoEvent<>& UIPanelElementManager::preloadBegins() { return registry().preloadBegins; }

Future<List<LoadedPanel>> UIPanelElementManager::preloadUIPanelElementByGroup(const std::string& group) {
    // Fires before the check, hence also for a group with nothing registered.
    registry().preloadBegins.fire();
    if (!hasRegistrations(group)) return {};
    // First, since showing sets its bar back, and views that are at hand are loaded inside this call.
    loadingScreen().showPanelLocalized("Loading_UILoad_UI", true);
    Promise<List<LoadedPanel>> result;
    RoutineExecutor::instance()->execute(Preload(group, result));
    return result.future();
}

Future<std::any> UIPanelElementManager::removeUIPanelElementByGroup(const std::string& group) {
    if (!hasRegistrations(group)) return futures::success();
    // Paths and panels stay in the table, so the group can be preloaded again without registering
    // anew.
    for (auto& member : registry().groups[group])
        if (member.path) UIRoot::instance().removeUI(*member.path);
    loadingScreen().updateLoadingBar(0.5f);
    return futures::asAny(AsyncOperationExtension::future(Assets::unloadUnused()));
}

}
