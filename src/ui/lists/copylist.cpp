/*
 * Fills a list with pooled copies of templates and keeps each copy's scope at the index of its
 * entry. createSubUI() asks the subclass for a copy, puts it below the list and stores its scope;
 * removeSubUI() takes the scope out, unbinds it and gives the copy back. ViewListBinder supplies
 * both ends from the pool of one template, which has to be registered before copies are taken.
 */
#include "ui/lists/copylist.h"

#include "ui/lists/pools.h"

namespace Tavik::UI {

Ref<SceneObject> takeCopy(const Ref<SceneObject>& source) {
    return UIResourceManager::instance().getInstance(source);
}

void adoptCopy(SceneObject& copy, SceneObject& list) {
    copy.setParent(&list, false);
    copy.transform().setLocalPosition({});
    copy.transform().setLocalRotation({});
    copy.transform().setLocalScale({1, 1, 1});
}

void letGoOfTemplate(const Ref<SceneObject>& source, SceneComponent& list) {
    if (UIResourceManager::hasInstance()) UIResourceManager::instance().unregister(source, list);
}

// ---- copies, wherever they come from

namespace Binder {

template <class T> void DynamicListBinder<T>::fields(FieldList& f) {
    ListBinderBase<T>::fields(f);
    f("releaseOnDeactivate", releaseOnDeactivate)("startInFront", startInFront);
    f("reverseSiblingOrder", reverseSiblingOrder);
}

template <class T> void DynamicListBinder<T>::onCreated() {
    // Counted before there are copies: with two children from the file, the copy for entry 0
    // becomes the third child.
    startingIndex = startInFront ? 0 : this->object().childCount();
}

template <class T> void DynamicListBinder<T>::onDeactivated() {
    // This only plans the release, so the base still finds the items and can tell the activation
    // that they go.
    if (releaseOnDeactivate) this->releaseSoon();
    ListBinderBase<T>::onDeactivated();
}

template <class T> Routine DynamicListBinder<T>::getTemplateInstanceAsync(int index, const T& content,
                                                                          Callback<Ref<SceneObject>> take) {
    // The routine may run after the caller has returned, so it holds its own copy of the content
    // and gives nothing if the list is gone by then.
    return [=, this, list = Ref<SceneComponent>(this)] {
        if (list) take(getTemplateInstance(index, content));
        return Wait::done();
    };
}

template <class T> ZephScope& DynamicListBinder<T>::createSubUI(int index, const T& content) {
    SceneObject& list = this->object();
    Ref<SceneObject> copy = getTemplateInstance(index, content);
    if (!copy) {
        LogUtil::logWarning(
            formatText("The list {0} has no template for its entry {1}.", list.path(), index));
        copy = DummyScope::make("MISSING_TEMPLATE", list).object();
    }
    adoptCopy(*copy, list);
    // In reverse order, with two items there already, a new entry 2 goes to startingIndex + 0,
    // before both, and a new entry 0 to startingIndex + 2, behind them.
    copy->setSiblingIndex(startingIndex + (reverseSiblingOrder ? this->itemCount() - index : index));
    ZephScope& scope = scopeOf(*copy);
    this->subUIScope.insert(this->subUIScope.begin() + index, scope);
    return scope;
}

template <class T> void DynamicListBinder<T>::removeSubUI(int index) {
    Ref<ZephScope> scope = this->subUIScope[index];
    this->subUIScope.erase(this->subUIScope.begin() + index);
    if (!scope) return;
    SceneObject& copy = scope->object();
    scope->unsetProperty();
    if (!copy.get<DummyScope>()) returnTemplateInstance(copy);
    if (copy.parent() == &this->object()) runtime::destroy(copy);  // no pool has taken it
}

// The bodies of the template are only here, so another entry type needs its own line here and in
// the header.
template class DynamicListBinder<MapEntry>;
template class DynamicListBinder<KeyedEntry>;

}

// ---- of one template

void ViewListBinder::fields(FieldList& f) {
    DynamicListBinder::fields(f);
    f("subUITemplate", subUITemplate);
}

void ViewListBinder::registerTemplates() {
    if (subUITemplate && subUITemplate->parent() == &object()) subUITemplate->setActive(false);
    UIResourceManager::instance().register_(subUITemplate, *this);
}

void ViewListBinder::unregisterTemplates() { letGoOfTemplate(subUITemplate, *this); }

Ref<SceneObject> ViewListBinder::getTemplateInstance(int, const MapEntry&) { return takeCopy(subUITemplate); }

void ViewListBinder::returnTemplateInstance(SceneObject& instance) {
    UIResourceManager::instance().returnInstance(subUITemplate, instance);
}

}
