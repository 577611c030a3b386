/*
 * Shows entries in children by position: item i shows entry i. Because children can't change
 * places, an insertion or removal moves the entries through the items instead, and resyncContent
 * rebinds everything from the changed index on. Items are added and taken away only at the end of
 * subUIScope. The second binder follows the same scheme, but takes pooled copies for places beyond
 * the children.
 */
#include "ui/lists/staticlist.h"

#include <algorithm>

#include "ui/lists/copylist.h"
#include "ui/lists/pools.h"

namespace Tavik::UI {

void ViewStaticListBinder::fields(FieldList& f) {
    ListBinderBase::fields(f);
    f("isReverse", isReverse);
}

void ViewStaticListBinder::registerTemplates() {
    for (auto* child : object().children()) {
        child->setActive(false);
        registeredScope.push_back(scopeOf(*child));
    }
    // Children A, B, C become C, B, A, so entry 0 is shown by C.
    if (isReverse) std::ranges::reverse(registeredScope);
}

ZephScope& ViewStaticListBinder::_createScope(int index) {
    if (index >= childCount())
        LogUtil::logError(formatText("StaticListBinder Overflow - ChildCount: {0} ActivateIndex: {1}",
                                     childCount(), index));
    while (index >= childCount()) registeredScope.push_back(DummyScope::make("OVERFLOW_DUMMY", object()));
    return *registeredScope[index];
}

// Items keep their places, so they come and go only at the end, and the entries move through them.
ZephScope& ViewStaticListBinder::createSubUI(int index, const MapEntry&) {
    // An index below the count means that an entry was put in front of others: the item there is
    // used again, and resyncContent gives the later items their new entries.
    if (index == itemCount()) subUIScope.push_back(_createScope(index));
    return *subUIScope[index];
}

void ViewStaticListBinder::removeSubUI(int index) {
    Ref<ZephScope> item = subUIScope[index];
    subUIScope.erase(subUIScope.begin() + index);
    if (item) hideItem(*item);
}

void ViewStaticListBinder::handleAdded(int index, const MapEntry&) {
    resyncContent(index, /*hasNewEntry=*/true);
}

// Removing entry 0 of A, B, C drops the last item, then shows B in item 0 and C in item 1. The
// loop compares with the list as it is now, which may be several changes ahead, so one call may
// drop several items and a later one none.
void ViewStaticListBinder::handleRemove(int index, const MapEntry&) {
    while (itemCount() > entryCount()) removeScope(itemCount() - 1);
    resyncContent(index, /*hasNewEntry=*/false);
}

// Each step reads the list anew, since an item may answer by changing or replacing it.
void ViewStaticListBinder::resyncContent(int startIndex, bool hasNewEntry) {
    // A list that was replaced by none counts as zero entries, which ends the loop before
    // contentSeq is read.
    for (int i = startIndex; i < entryCount() && isAlive(); ++i) {
        MapEntry entry = (*contentSeq)[i];
        // With B put between A and C, item 1 exists but shows a new entry, and item 2 has yet to
        // be made for C. Both go through the base's handleAdded; items whose entry merely moved
        // are just bound again.
        if (i == itemCount() || (hasNewEntry && i == startIndex))
            ListBinderBase::handleAdded(i, entry);
        else
            showItem(*subUIScope[i], entry);
    }
}

// ---- with copies beyond the children

void ViewDynamicFallbackStaticListBinder::fields(FieldList& f) {
    ViewStaticListBinder::fields(f);
    f("subUITemplate", subUITemplate)("releaseOnDeactivate", releaseOnDeactivate);
}

void ViewDynamicFallbackStaticListBinder::onDeactivated() {
    if (releaseOnDeactivate) releaseSoon();
}

void ViewDynamicFallbackStaticListBinder::registerTemplates() {
    ViewStaticListBinder::registerTemplates();
    UIResourceManager::instance().register_(subUITemplate, *this);
}

void ViewDynamicFallbackStaticListBinder::unregisterTemplates() {
    ViewStaticListBinder::unregisterTemplates();
    letGoOfTemplate(subUITemplate, *this);
}

ZephScope& ViewDynamicFallbackStaticListBinder::_createScope(int index) {
    // With 3 children, indexes 0 to 2 give children and 3 onwards copies. Copies are not put into
    // registeredScope, so childCount stays 3 and removeSubUI can tell them apart. Without a copy
    // the base's empty object stands in.
    Ref<SceneObject> copy = index < childCount() ? nullptr : takeCopy(subUITemplate);
    if (!copy) return ViewStaticListBinder::_createScope(index);
    adoptCopy(*copy, object());
    return scopeOf(*copy);
}

void ViewDynamicFallbackStaticListBinder::removeSubUI(int index) {
    // The item is held here because the base takes it out of subUIScope. It is hidden and unbound
    // before it goes back to the pool.
    Ref<ZephScope> item = subUIScope[index];
    ViewStaticListBinder::removeSubUI(index);
    if (item && index >= childCount())
        UIResourceManager::instance().returnInstance(subUITemplate, item->object());
}

}
