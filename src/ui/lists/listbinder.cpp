/*
 * Keeps one item for each entry of the list in the "list" property, and follows its changes. A new
 * list arrives in onSeqChanged(), which releases surplus items and, once the object is active, has
 * initializeSeq() listen and bind the entries; later changes go through follow() to the handlers.
 * Creating and removing a copy is left to subclasses, while the optional activation hears of an
 * item before it is shown and before it goes. Since binding an item can change the list itself,
 * two flags shared by these methods make the filling start over instead of nesting.
 */
#include "ui/lists/listbinder.h"

#include "core/scenetools/sceneextensions.h"
#include "core/time/live.h"
#include "core/time/nextframe.h"
#include "ui/lists/appearing/activation.h"
#include "ui/view/registrationholder.h"

namespace Tavik::UI {

DummyScope& DummyScope::make(std::string name, SceneObject& parent) {
    return runtime::createObject(std::move(name), &parent).add<DummyScope>();
}

void hideItem(ZephScope& item) {
    item.unsetProperty();
    item.object().setActive(false);
}

void showItem(ZephScope& item, const Ptr<PropertyMap>& map) {
    // Where the very same entry has hidden it, that is told once more.
    if (!item.object().activeSelf()) item.unsetProperty();
    // Made active before it is bound, so the new map reaches an item that is already active.
    item.object().setActive(true);
    item.setPropertyMap(map);
}

ZephScope& scopeOf(SceneObject& item) { return SceneObjectExtension::addOrGetComponent<ZephScope>(item); }

}

namespace Tavik::UI::Binder {

// ---- life

template <class T> void ListBinderBase<T>::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("activation", activation);
}

template <class T> void ListBinderBase<T>::onStarted() {
    // The templates come before the base, whose start can bring a list that needs copies.
    registerTemplates();
    ViewBinder::onStarted();
}

template <class T> void ListBinderBase<T>::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("list", &ListBinderBase::onSeqChanged);
}

template <class T> void ListBinderBase<T>::onActivated() {
    // Calls off a release planned by releaseSoon(): a list shown again in time keeps its items.
    _release.dispatch();
    if (pendingInit) initializeSeq();
    for (int i = 0; activation && i < itemCount(); ++i)
        if (subUIScope[i]) activation->beginDisplaySubUI(*subUIScope[i]);
}

template <class T> void ListBinderBase<T>::onDeactivated() {
    // The items are only told that they go; they stay in place for the next activation.
    for (int i = 0; !_isTerminating && i < itemCount(); ++i) beginRemove(subUIScope[i]);
}

template <class T> void ListBinderBase<T>::onDestroyed() {
    _release.dispatch();
    if (_isTerminating) return;
    contentSeq = nullptr;
    // Listening ends before the items go, so no change meets a half-emptied list. The copies then
    // go back before their templates are unregistered.
    unmonitorCurrentSequence();
    releaseElements(true);
    unregisterTemplates();
    ViewBinder::onDestroyed();
}

template <class T> void ListBinderBase<T>::releaseSoon() {
    auto release = [this] {
        // The list itself is kept, so the next onActivated() fills the items again from its
        // current entries.
        pendingInit = true;
        unmonitorCurrentSequence();
        releaseElements(true);
    };
    _release.dispatch();
    if (!_isTerminating)
        _release = ZephEngineBridge::NextFrame::execute(ZephEngineBridge::live(this, release), 1);
}

template <class T> void ListBinderBase<T>::assertValidTemplate(const SceneObject& source) {
    if (activation) activation->assertValidTemplate(source);
}

template <class T> Ptr<PropertyMap> ListBinderBase<T>::getMap(const T& entry) {
    if constexpr (std::is_same_v<T, KeyedEntry>)
        return entry.b;
    else
        return entry;
}

// ---- another list

template <class T> void ListBinderBase<T>::onSeqChanged(const Seq& seq) {
    unmonitorCurrentSequence();
    contentSeq = seq;
    // An item has set another list while being bound. The loop in initializeSeq() is still running
    // and takes up the new one in its next round.
    if (_isInitializing) {
        _changedMeanwhile = true;
        return;
    }
    releaseElements(false);
    pendingInit = true;
    // While the object is inactive pendingInit stays set, and onActivated() does the filling.
    if (object().isActive()) initializeSeq();
}

template <class T> void ListBinderBase<T>::unmonitorCurrentSequence() {
    if (auto holder = object().template get<RegistrationGroupHolder>()) holder->removeRegistration();
    _changes = {};
}

// It listens first. Where an item changes the list while it is being bound, it begins once more.
template <class T> void ListBinderBase<T>::initializeSeq() {
    if (_isInitializing) return;
    _isInitializing = true;
    // Clears the flag on every way out, also by an exception; otherwise the list would ignore all
    // later changes.
    ScopeGuard done([this] { _isInitializing = false; });
    while (contentSeq && isAlive()) {
        pendingInit = _changedMeanwhile = false;
        // Listening before reading means that a change made during the binding is noticed:
        // follow() then only sets _changedMeanwhile, and another round reads the entries afresh.
        _changes = contentSeq->registerView([this](const Change<int, T>& change) { follow(change); });
        _initializeSeq();
        if (!_changedMeanwhile) return;
        releaseElements(false);
    }
}

template <class T> void ListBinderBase<T>::_initializeSeq() {
    for (int i = 0; i < entryCount() && isAlive() && !_changedMeanwhile; ++i) {
        // A copy, because binding the item may change the list under it.
        T entry = (*contentSeq)[i];
        setPropertyAfterActivate(i < itemCount() ? *getSubUI(i) : createSubUI(i, entry), entry);
    }
    // Items are left over here when releaseElements() has kept them to play anew: with five items
    // and a new list of three entries, the first three are bound again and the last two hidden.
    for (int i = entryCount(); i < itemCount(); ++i)
        if (subUIScope[i]) hideItem(*subUIScope[i]);
}

template <class T> void ListBinderBase<T>::releaseElements(bool releaseAll) {
    bool playsAnew = activation && activation->activateOnSeqChange;
    // To play anew, the items are told that they go but are kept for the next filling. Otherwise
    // only the surplus is removed, from the end: five items and three entries leave items 0 to 2.
    if (playsAnew && !releaseAll)
        for (int i = itemCount() - 1; i >= 0; --i) beginRemove(subUIScope[i]);
    else
        while (itemCount() > (releaseAll ? 0 : entryCount())) removeScope(itemCount() - 1);
    if (activation && (playsAnew || releaseAll)) activation->endRelease();
}

// ---- changes within it

template <class T> void ListBinderBase<T>::follow(const Change<int, T>& change) {
    if (!isAlive()) return;
    if (_isInitializing) {
        _changedMeanwhile = true;
        return;
    }
    switch (change.kind) {
        case ChangeKind::Added:
            return handleAdded(change.key, change.value);
        case ChangeKind::Removed:
            return handleRemove(change.key, change.old);
        case ChangeKind::Updated:
        // A touched entry is bound again like an updated one, even if its value is the same.
        case ChangeKind::Touched:
            return handleUpdate(change.key, change.value, change.old);
        case ChangeKind::Cleared:
            return handleCleared();
    }
}

template <class T> void ListBinderBase<T>::handleAdded(int index, const T& value) {
    setPropertyAfterActivate(createSubUI(index, value), value);
}

template <class T> void ListBinderBase<T>::handleUpdate(int index, const T& newValue, const T&) {
    // The activation is not told, so a changed entry does not make its item appear anew.
    showItem(*getSubUI(index), getMap(newValue));
}

template <class T> void ListBinderBase<T>::handleRemove(int index, const T&) { removeScope(index); }

template <class T> void ListBinderBase<T>::handleCleared() {
    while (itemCount() > 0) removeScope(itemCount() - 1);
}

// ---- single items

template <class T> void ListBinderBase<T>::setPropertyAfterActivate(ZephScope& scope, const T& entry) {
    // Told first, so that the effect can prepare the item before it becomes visible.
    if (activation) activation->beginCreateSubUI(scope);
    showItem(scope, getMap(entry));
}

template <class T> void ListBinderBase<T>::beginRemove(const Ref<ZephScope>& scope) {
    if (activation && scope) activation->beginRemoveSubUI(*scope);
}

template <class T> void ListBinderBase<T>::removeScope(int index) {
    // The effect must hear of it while the scope is still at this index; removeSubUI() takes it
    // out.
    beginRemove(subUIScope[index]);
    removeSubUI(index);
}

template class ListBinderBase<MapEntry>;
template class ListBinderBase<KeyedEntry>;

}
