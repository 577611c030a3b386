/*
 * Compares what the logic sets with what the views take, and tells where one side has no
 * counterpart. Each call of note adds the names found in a panel to those of its view, so several
 * states of a panel complete each other before gaps compares them. Names are written as the path
 * of an element, a dot and a property, such as "a/b.text". Values of the wrong type are reported
 * by the binders themselves, from the construction of the object on.
 */
#include "tour/bothsides.h"

#include "core/text/localizationkey.h"
#include "driver/finder.h"
#include "ui/controls/buttonkinds.h"
#include "ui/element/propertymap.h"
#include "ui/graphics/fillbinder.h"
#include "ui/graphics/spritebinder.h"
#include "ui/text/textbinder.h"
#include "ui/view/onpurpose.h"

namespace Tavik {

namespace {

using Names = BothSides::Names;
using Texts = std::set<std::string>;

// Stand for any of several properties.
const std::string PICTURE = "(a picture)", CALLBACK = "(a callback)", ANY_VALUE = "(any value)";

// Elements set the first of these along with the second, and a view takes whichever it likes.
constexpr std::pair<const char*, const char*> COMPANIONS[] = {{"current", "fillPercent"},
                                                              {"max", "fillPercent"},
                                                              {"fillPercent", "value"},
                                                              {"min", "value"},
                                                              {"max", "value"}};

// Splits "a/b.text" into "a/b" and, below, "text". For the root element the path is empty and the
// full name starts with the dot.
std::string pathIn(const std::string& full) { return full.substr(0, full.rfind('.')); }
std::string nameIn(const std::string& full) { return full.substr(full.rfind('.') + 1); }

// Of the element that an object shows.
std::string pathAt(const SceneObject& object) {
    // The key of "enable" is asked for only to get the path in front of it. The object needs a
    // scope on itself or above.
    return pathIn(UIRouter::toText(object.getInParents<ComponentScope>(true)->getRouteKey("enable")));
}

// Whether a name, "a/b.text", is `outer` or belongs to the element of that path.
bool isWithin(const std::string& full, const std::string& outer) {
    // The mark after the outer path keeps "a/bc.text" from counting as part of "a/b". An empty
    // path is the root and holds everything.
    return outer.empty() || full == outer || full.starts_with(outer + ".") || full.starts_with(outer + "/");
}

bool isWithinAny(const std::string& full, const Texts& outers) {
    return std::ranges::any_of(outers, [&](auto& outer) { return isWithin(full, outer); });
}

// ---- the side of the logic

bool holds(const IUIProperty& entry, bool value) {
    // False for an entry that is no bool as well, so asking for false is not the opposite of
    // asking for true.
    return entry.value<bool>() && *entry.value<bool>() == value;
}

bool needsView(const std::string& name, const IUIProperty& entry) {
    // A callback without a command needs no button, and the two switches below ask something of
    // the view only when they are off. Of the rest, commands and selectElement need no view.
    if (name == "leftClickCallback" || name == "leftLongPressCallback") return bool(UICommand<>::of(&entry));
    if (name == "interactable" || name == "canvas_enable") return holds(entry, false);
    return !entry.isCommand() && name != "selectElement";
}

void noteLogic(const PropertyMap& map, Names& names) {
    // Collected in a pass of its own, because an element may come before the entry that disables
    // it or its parent. What lies in a disabled element is noted as set, but no view is demanded
    // for it.
    Texts disabled;
    for (int i = 0; i < map.size(); ++i)
        if (auto full = UIRouter::toText(map[i].key);
            nameIn(full) == "enable" && holds(*map[i].property, false))
            disabled.insert(pathIn(full));

    for (int i = 0; i < map.size(); ++i) {
        const IUIProperty& entry = *map[i].property;
        std::string full = UIRouter::toText(map[i].key), path = pathIn(full), name = nameIn(full);
        names.set.insert(full);
        // The common name goes in beside the real one, so a button that awaits a callback is
        // content with any command of its element. The same holds for pictures below.
        if (entry.isCommand()) names.set.insert(path + "." + CALLBACK);
        if (name == "sprite" || name == "spriteName" || name == "spriteFuture")
            names.set.insert(path + "." + PICTURE);
        if (needsView(name, entry) && !isWithinAny(full, disabled)) names.wanted.insert(full);
    }
}

// ---- the side of the view

// A text that has not been started still has its template.
Texts variablesOfUnstarted(const SceneObject& object) {
    auto text = object.get<ZephTextBase>();
    if (!text) return {};
    Texts variables;
    TextTemplateHelper::Template pieces;
    // Reads the variables from the localized template if the text has a key, and otherwise from
    // the text itself.
    TextTemplateHelper::parseVariables(
        text->localizationKey.empty() ? text->text() : LocalizationKey{text->localizationKey}.localized(),
        pieces, [&](const std::string& name, int) { variables.insert(name); });
    return variables;
}

// What has never been active waits for nothing yet, and so gets the benefit of the doubt.
void noteUnstarted(ViewBinder& binder, const std::string& path, Names& names) {
    if (auto* text = dynamic_cast<ViewTextBinder*>(&binder)) {
        for (auto& variable : variablesOfUnstarted(binder.object()))
            names.shown.insert(path + "." + variable);
        // The text as a whole is taken only where the binder may change it, while its variables
        // count either way.
        if (text->canChangeText) names.shown.insert(path + ".text");
    } else if (typeid(binder) != typeid(ViewBinder)) {
        names.shown.insert(path + "." + ANY_VALUE);
    }
}

void noteOnPurpose(const List<std::string>& written, const std::string& path, Texts& names) {
    // A star puts in the path itself, which covers everything inside. Any other name can mean a
    // property or a child element, so both "a/b.text" and "a/b/text" are noted.
    for (auto& name : written) {
        if (name == "*") {
            names.insert(path);
            continue;
        }
        names.insert(path + "." + name);
        names.insert(path.empty() ? name : path + "/" + name);
    }
}

void noteOffers(const SceneObject& object, Names& names) {
    std::string path = pathAt(object);
    names.elements.insert(path);
    if (object.get<ViewSelectableBinder>()) names.shown.insert(path + ".leftClickCallback");
    if (object.get<ViewButtonLongPressBinder>()) names.shown.insert(path + ".leftLongPressCallback");
    // Binders that have their scope are covered by the monitored keys, which are read in the note
    // function.
    for (auto& binder : object.getAll<ViewBinder>())
        if (!binder->hasScope()) noteUnstarted(*binder, path, names);
    for (auto& said : object.getAll<OnPurpose>()) {
        noteOnPurpose(said->unshown, path, names.unshownOnPurpose);
        noteOnPurpose(said->unset, path, names.unsetOnPurpose);
    }
    // Stops at a child with a scope of its own, which belongs to another view and is visited
    // there.
    for (auto* child : object.children())
        if (!child->get<ZephScope>()) noteOffers(*child, names);
}

// Of an object that is seen. All else that binders listen to is an offer which the logic may leave unused.
Texts needsOf(const SceneObject& object, const std::string& path, const Names& names) {
    Texts needs;
    if (auto text = object.get<ViewTextBinder>())
        for (auto& variable : text->variableNames()) needs.insert(variable);
    if (object.get<StatefulBinderBase>()) needs.insert("state");
    // An element whose logic sets fillTarget does not need fillPercent as well.
    if (object.get<UI::ViewImageFillBinder>() && !names.set.contains(path + ".fillTarget"))
        needs.insert("fillPercent");
    // A picture is missed only where the view listens for a name and shows no sprite so far; one
    // placed in the view is enough.
    if (auto image = object.get<UI::ViewImageBinder>();
        image && names.shown.contains(path + ".spriteName") && !image->sprite())
        needs.insert(PICTURE);
    if (object.get<ViewButtonBinder>() && object.name != "blocking") needs.insert(CALLBACK);
    if (object.get<ZephNamespaceScope>()) {
        // The list is needed only if the view listens for it. An element drawn with the sprite
        // "dot" needs somebody to switch it on or off.
        if (names.shown.contains(path + ".list")) needs.insert("list");
        if (auto image = object.get<runtime::Image>();
            image && image->sprite && image->sprite->name() == "dot")
            needs.insert("enable");
    }
    return needs;
}

// ---- both

bool isShown(const std::string& full, const Names& names) {
    std::string path = pathIn(full), name = nameIn(full);
    // Switching an element counts as shown if a view exists for it or for anything inside it.
    if (name == "enable")
        return std::ranges::any_of(names.elements, [&](auto& below) { return isWithin(below, path); });
    auto takes = [&](const std::string& other) { return names.shown.contains(path + "." + other); };
    // Enough is the property itself, a binder that may take anything, or a companion: "current" is
    // fine where the view takes "fillPercent".
    return takes(name) || takes(ANY_VALUE) || std::ranges::any_of(COMPANIONS, [&](auto& pair) {
               return name == pair.first && takes(pair.second);
           });
}

std::string readable(const std::string& full) { return full.starts_with('.') ? full.substr(1) : full; }

void addGaps(const std::string& view, const Names& names, Texts& gaps) {
    for (auto& full : names.wanted) {
        if (isShown(full, names) || isWithinAny(full, names.unshownOnPurpose)) continue;
        // If the element is known, the single property is named. Otherwise only the element is,
        // and as the gaps are a set, its many properties make one line.
        if (names.elements.contains(pathIn(full)))
            gaps.insert(formatText(R"({0}: "{1}" is set, and no view shows it)", view, readable(full)));
        else
            gaps.insert(formatText(R"({0}: the element "{1}" has no view)", view, pathIn(full)));
    }
    // The opposite direction: what a visible object needs and the logic has not set in any state
    // noted so far.
    for (auto& full : names.awaited)
        if (!names.set.contains(full) && !isWithinAny(full, names.unsetOnPurpose))
            gaps.insert(
                formatText(R"({0}: the view waits for "{1}", and nobody sets it)", view, readable(full)));
}

// "Shop", and for the entries of its lists "Shop > card".
std::string nameOfView(const SceneObject& object) {
    std::string name;
    // Each outer scope is put in front of the name found so far, so the outermost comes first.
    for (auto& scope : object.getAllInParents<ZephScope>())
        name = scope->object().name + (name.empty() ? "" : " > " + name);
    return name;
}

}

BothSides::BothSides()
    : _listening(ViewBinder::typeMismatch().register_([this](const std::string& full) {
          _mismatches.insert(
              formatText(R"("{0}" is set with another type than its view takes)", readable(full)));
      })) {}

void BothSides::note(const SceneObject& panel) {
    // Collects what is set and offered in all scopes first, hidden ones included. The loop below
    // relies on it, since needsOf looks into both sets.
    for (auto& scope : panel.getAllInChildren<ZephScope>()) {
        if (!scope->propertyMap()) continue;
        // Scopes with the same chain of names share one entry, so the cards of a list are judged
        // together: what one of them sets counts for all.
        Names& names = _views[nameOfView(scope->object())];
        noteLogic(*scope->propertyMap(), names);
        for (RouteKey key : scope->monitoredKeys()) names.shown.insert(UIRouter::toText(key));
        noteOffers(scope->object(), names);
    }
    // Only objects that are seen make demands, because a hidden one may rightly be waiting for its
    // values.
    for (auto* object : shownIn(panel)) {
        auto scope = object->getInParents<ZephScope>();
        if (!scope || !scope->propertyMap()) continue;
        Names& names = _views[nameOfView(*object)];
        std::string path = pathAt(*object);
        for (auto& need : needsOf(*object, path, names)) names.awaited.insert(path + "." + need);
    }
}

std::vector<std::string> BothSides::gaps() const {
    // Works on a copy, so gaps can be asked for at any time and noting can go on. The set sorts
    // the lines and drops repeated ones.
    Texts gaps = _mismatches;
    for (auto& [view, names] : _views) addGaps(view, names, gaps);
    return {gaps.begin(), gaps.end()};
}

}
