/*
 * Gives tests of elements a small running engine and ways to look into an element's map. The
 * constructor sets up the canvas, show hangs a view below it and binds that view to the element's
 * map, and one frame lets it start. Map changes are gathered as text for comparison, and at the
 * end the whole scene is destroyed before the log is searched for errors.
 */
#include "ui/element/views.h"

#include <nlohmann/json.hpp>

#include "runtime/assets/componenttypes.h"
#include "runtime/assets/tree.h"
#include "runtime/canvas/canvas.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"
#include "ui/element/propertymap.h"
#include "ui/packages.h"

namespace Tavik::test {

const IUIProperty* entryOf(const UIElement& element, std::string_view name) {
    return element.map()->find(element.refreshedRouteKey(name));
}

bool click(const UIElement& element) { return act(element, "leftClickCallback"); }

// Tries the listed types one by one; an entry holds one type, so at most one fits. Commands read
// "()", and a type that is not listed reads "?".
template <class... T> static std::string describe(const IUIProperty& entry) {
    std::string text = entry.isCommand() ? "()" : "?";
    ((entry.value<T>() ? void(text = toText(*entry.value<T>())) : void()), ...);
    if (auto* flag = entry.value<bool>()) text = *flag ? "on" : "off";
    return text;
}

MapLog::MapLog(const UIElement& element) {
    _changes = element.map()->changed.register_([this](RouteKey key, const IUIProperty& entry) {
        if (!_lines.empty()) _lines += " ";
        _lines += UIRouter::toText(key) + "=" + describe<int, std::int64_t, float, std::string>(entry);
    });
}

WithViews::WithViews() {
    runtime::registerRuntime();
    registerUI();
    ComponentTypes::add<Probe>();
    canvas = runtime::createObject("canvas");
    canvas->add<runtime::Canvas>();
    steps(1);
}

WithViews::~WithViews() {
    runtime::Scene::get().destroyAll(true);
    steps(1);
    // Read after the scene is gone, so faults while it is taken down count as well.
    for (auto& [level, text] : log.lines())
        if (level == "error" || level == "exception") ADD_FAILURE() << text;
}

SceneObject& WithViews::show(const UIElement& element, const std::string& tree) {
    auto file = runtime::readTree(runtime::parseJson(tree, "test"), "view", "test");
    SceneObject& view = runtime::instantiate(*file, canvas.orNull());
    view.get<ZephScope>()->setPropertyMap(element.map());
    steps(1);
    return view;
}

Probe& WithViews::probe(const SceneObject& view, std::string_view path) {
    return *(path.empty() ? view : *view.find(path)).get<Probe>();
}

void WithViews::steps(int frames) { runtime::Runtime::steps(frames); }

}
