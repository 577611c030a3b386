/*
 * Shows each entry in the child that bears its key as a name. Registration fills lookup and hides
 * the children; after that, adding, updating and removing go by key, and the index is not used. A
 * key without a child gets an empty object, which stays in lookup under that key. The async binder
 * can later exchange it for a real child, which takes over the entry on show.
 */
#include "ui/lists/statickeyedlist.h"

#include <algorithm>

namespace Tavik::UI {

void ViewStaticKeyedListBinder::fields(FieldList& f) {
    ListBinderBase::fields(f);
    f("ignoreList", ignoreList);
}

void ViewStaticKeyedListBinder::registerTemplates() {
    // Children that are inactive at this moment are left out, so a key with such a child's name
    // gets an empty object.
    for (auto* child : object().children())
        if (child->activeSelf() && std::ranges::count(ignoreList, Ref<SceneObject>(child)) == 0)
            registerTemplate(*child);
}

ZephScope& ViewStaticKeyedListBinder::registerTemplate(SceneObject& child) {
    ZephScope& item = *lookup.add(child.name, scopeOf(child));
    hideItem(item);
    return item;
}

ZephScope& ViewStaticKeyedListBinder::makeDummy(const std::string& name) {
    return *lookup.add(name, DummyScope::make(name, object()));
}

void ViewStaticKeyedListBinder::_initializeSeq() {
    // The entry is copied and the count read anew in each round, since an item may answer by
    // changing the list while it is being shown.
    for (int i = 0; i < entryCount(); ++i) handleAdded(i, KeyedEntry((*contentSeq)[i]));
}

// Both kinds of release hide every child and keep it in lookup, ready for the next list.
void ViewStaticKeyedListBinder::releaseElements(bool) {
    for (auto& item : lookup.values())
        if (item) hideItem(*item);
}

ZephScope& ViewStaticKeyedListBinder::createSubUI(int, const KeyedEntry& content) {
    if (auto* item = lookup.find(content.a)) return **item;
    LogUtil::logWarning("Missing Static Child: " + content.a);
    // The empty object is remembered, so the next entry with this key finds it and no second
    // warning is logged.
    return makeDummy(content.a);
}

void ViewStaticKeyedListBinder::removeSubUI(int) { LogUtil::logError("Unexpected Code Reached"); }

void ViewStaticKeyedListBinder::handleUpdate(int index, const KeyedEntry& newValue,
                                             const KeyedEntry& oldValue) {
    // When the key goes from "a" to "b", child "a" is hidden before "b" is shown. With an
    // unchanged key the child is not hidden in between and just gets the new map.
    if (newValue.a != oldValue.a) handleRemove(index, oldValue);
    handleAdded(index, newValue);
}

void ViewStaticKeyedListBinder::handleRemove(int, const KeyedEntry& oldValue) {
    auto* item = lookup.find(oldValue.a);
    if (!item) return;
    beginRemove(*item);
    hideItem(**item);
}

void ViewStaticKeyedListBinder::handleCleared() {
    // Goes through the known names, as subUIScope is empty here. handleRemove reads only the key,
    // so a null map will do.
    for (auto& key : lookup.keys()) handleRemove(0, {key, nullptr});
}

// ---- children that come later

void ViewAsyncStaticKeyedListBinder::fields(FieldList& f) {
    ViewStaticKeyedListBinder::fields(f);
    f("includeLocalChildren", includeLocalChildren);
}

void ViewAsyncStaticKeyedListBinder::registerTemplates() {
    if (includeLocalChildren) ViewStaticKeyedListBinder::registerTemplates();
}

void ViewAsyncStaticKeyedListBinder::monitorProperties() {
    // The list is monitored first, so its entries may already be shown by empty objects when the
    // children arrive; addTemplate then replaces those.
    ViewStaticKeyedListBinder::monitorProperties();
    using Children = std::vector<Ref<SceneObject>>;
    monitor<Children>("listRegisterTemplates",
                      [this](const Children& children) { registerTemplates(children); });
}

void ViewAsyncStaticKeyedListBinder::registerTemplates(const std::vector<Ref<SceneObject>>& templates) {
    for (auto& child : templates)
        if (child) addTemplate(*child);
}

void ViewAsyncStaticKeyedListBinder::addTemplate(SceneObject& child) {
    Ptr<PropertyMap> shown;
    if (auto* known = lookup.find(child.name)) {
        auto dummy = (*known)->object().get<DummyScope>();
        // A real child already has the name: the newcomer is not moved or registered.
        if (!dummy) return;
        // The map is taken before the empty object is destroyed, and the name is freed because
        // registerTemplate throws for one that is taken. The child is hidden on registration and
        // shown again only if there was a map.
        shown = dummy->getMap();
        lookup.remove(child.name);
        runtime::destroy(dummy->object());
    }
    child.setParent(&object(), false);
    ZephScope& item = registerTemplate(child);
    if (shown) showItem(item, shown);
}

}
