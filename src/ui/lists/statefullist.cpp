/*
 * Makes list items from several templates, choosing one by a state that belongs either to the list
 * or to each entry. registerTemplates fills the state table and the pools, templateFor turns an
 * entry into its template, and getTemplateInstance notes which template each copy came from. That
 * note lets a copy go back to its own pool after the state has changed.
 */
#include "ui/lists/statefullist.h"

#include "ui/element/propertymap.h"
#include "ui/lists/pools.h"

namespace Tavik::UI {

void ViewStatefulTemplateListBinder::fields(FieldList& f) {
    DynamicListBinder::fields(f);
    f("stateProvider", stateProvider)("subUITemplates", subUITemplates);
}

// The state first: the list makes its copies as soon as it is monitored.
void ViewStatefulTemplateListBinder::monitorProperties() {
    monitor<std::string>("state", [this](const std::string& state) { _stateHandler.changeState(state); });
    DynamicListBinder::monitorProperties();
}

void ViewStatefulTemplateListBinder::registerTemplates() {
    std::vector<std::pair<std::string, Ref<SceneObject>>> templates;
    for (auto& [state, source] : subUITemplates) {
        // Only a template directly below the list's object is hidden here; one that stands
        // elsewhere is left as it is.
        if (source && source->parent() == &object()) source->setActive(false);
        UIResourceManager::instance().register_(source, *this);
        templates.emplace_back(state, source);
    }
    _stateHandler.initState(templates);
}

void ViewStatefulTemplateListBinder::unregisterTemplates() {
    _stateHandler.clearStates();
    for (auto& setting : subUITemplates) letGoOfTemplate(setting.template_, *this);
}

Ref<SceneObject> ViewStatefulTemplateListBinder::templateFor(const MapEntry& entry) const {
    // The entry plays no part in this mode, so any two entries give the same template and
    // handleUpdate keeps the item.
    if (stateProvider == StateProviderMode::FromBinderScope) return _stateHandler.getCurrentStateValue();
    if (stateProvider != StateProviderMode::FromContentScope)
        throw ArgumentOutOfRangeException("stateProvider");
    const IUIProperty* property = entry->find({0, UIRouter::tokenize("state")});
    const std::string* state = property ? property->value<std::string>() : nullptr;
    // An entry whose "state" is absent or is no string gets no template.
    return state ? _stateHandler.valueOf(*state) : nullptr;
}

Ref<SceneObject> ViewStatefulTemplateListBinder::getTemplateInstance(int, const MapEntry& content) {
    Ref<SceneObject> source = templateFor(content);
    Ref<SceneObject> copy = takeCopy(source);
    if (copy) _instanceToTemplate.add(copy->instanceId(), source);
    return copy;
}

void ViewStatefulTemplateListBinder::returnTemplateInstance(SceneObject& instance) {
    auto* source = _instanceToTemplate.find(instance.instanceId());
    if (!source) throw KeyNotFoundException(instance.name + " is no copy of this list.");
    // The source pointer leads into the table, so the row is removed only after the pool has its
    // copy back. Returning the same copy twice throws, as its row is gone by then.
    UIResourceManager::instance().returnInstance(*source, instance);
    _instanceToTemplate.remove(instance.instanceId());
}

// Where entries pick their templates, the item of one may not fit another.
void ViewStatefulTemplateListBinder::releaseElements(bool releaseAll) {
    // If entry 0 was "small" and the new list starts with "large", a kept item would be a copy of
    // the wrong template. All items are therefore given back in this mode, even when the caller
    // asks to keep those that still have entries.
    DynamicListBinder::releaseElements(releaseAll || stateProvider == StateProviderMode::FromContentScope);
}

void ViewStatefulTemplateListBinder::handleUpdate(int index, const MapEntry& newValue,
                                                  const MapEntry& oldValue) {
    // Templates are compared, not states: two states that share a template update the item in
    // place. Otherwise the item is exchanged at the same index.
    if (templateFor(newValue) == templateFor(oldValue))
        return DynamicListBinder::handleUpdate(index, newValue, oldValue);
    handleRemove(index, oldValue);
    handleAdded(index, newValue);
}

}
