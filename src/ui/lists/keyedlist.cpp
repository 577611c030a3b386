/*
 * Picks a template by the key of each entry, and can start the new items one after the other. Each
 * copy's template is remembered by instance id, because it must go back to the pool it came from.
 * In the activation lists createSubUI() queues an item, onFrame() starts it when its turn comes,
 * and removeSubUI() takes it out of the queue or resets it.
 */
#include "ui/lists/keyedlist.h"

#include "runtime/animation/clipplayer.h"
#include "ui/lists/pools.h"

namespace Tavik::UI {

void ViewKeyedListBinder::fields(FieldList& f) {
    DynamicListBinder::fields(f);
    f("subUITemplates", subUITemplates)("fallbackTemplate", fallbackTemplate);
}

void ViewKeyedListBinder::registerTemplates() {
    auto& pools = UIResourceManager::instance();
    for (auto& [keys, source] : subUITemplates) {
        pools.register_(source, *this);
        // "gold, gems" becomes the two keys "gold" and "gems" with the same template, which is
        // registered once.
        for (auto& key : splitText(keys, ',')) _templates.add(std::string(trimText(key)), source);
    }
    pools.register_(fallbackTemplate, *this);
}

void ViewKeyedListBinder::unregisterTemplates() {
    for (auto& setting : subUITemplates) letGoOfTemplate(setting.template_, *this);
    letGoOfTemplate(fallbackTemplate, *this);
}

void ViewKeyedListBinder::releaseElements(bool) { DynamicListBinder::releaseElements(true); }

void ViewKeyedListBinder::handleUpdate(int index, const KeyedEntry& newValue, const KeyedEntry& oldValue) {
    if (newValue.a == oldValue.a) return DynamicListBinder::handleUpdate(index, newValue, oldValue);
    // Another key can mean another template, so the item is replaced, not bound again. The old one
    // goes first, while it still has this index.
    handleRemove(index, oldValue);
    handleAdded(index, newValue);
}

Ref<SceneObject> ViewKeyedListBinder::getTemplateInstance(int, const KeyedEntry& content) {
    auto* ofKey = _templates.find(content.a);
    Ref<SceneObject> source = ofKey ? *ofKey : fallbackTemplate;
    Ref<SceneObject> copy = takeCopy(source);
    if (copy) _origins.add(copy->instanceId(), source);
    return copy;
}

Ref<SceneObject> ViewKeyedListBinder::getOrigin(const SceneObject& instance) const {
    auto* origin = _origins.find(instance.instanceId());
    return origin ? *origin : nullptr;
}

void ViewKeyedListBinder::returnTemplateInstance(SceneObject& instance) {
    UIResourceManager::instance().returnInstance(getOrigin(instance), instance);
    // The pool may hand out the same copy again, and its id can be added only once.
    _origins.remove(instance.instanceId());
}

// ---- one after the other

void ViewActivationKeyedListBinder::fields(FieldList& f) {
    ViewKeyedListBinder::fields(f);
    Stagger::fields(f);
}

void ViewActivationKeyedListBinder::onFrame() {
    // However long the frame, at most one item starts when there is an interval: at 0.05, three
    // items take three frames even if each lasts 0.12.
    for (auto& item : takeDue(Pace::OneAFrame))
        if (item) start(*item, true);
}

void ViewActivationKeyedListBinder::releaseElements(bool releaseAll) {
    ViewKeyedListBinder::releaseElements(releaseAll);
    // Needed for the clocks alone, as the items are already gone. The argument counts here
    // although the base releases all in either case.
    if (activateOnSeqChange || releaseAll) rearm();
}

ZephScope& ViewActivationKeyedListBinder::createSubUI(int index, const KeyedEntry& content) {
    ZephScope& item = ViewKeyedListBinder::createSubUI(index, content);
    if (isStaggered()) {
        deactivate(item);
        addPending(item);
    } else {
        start(item, false);
    }
    return item;
}

void ViewActivationKeyedListBinder::removeSubUI(int index) {
    // An item that still waits has not been started and just leaves the queue; one that has had
    // its turn is reset. Both must happen before the base gives the copy away.
    if (auto item = subUIScope[index]; item && isStaggered() && !dropPending(*item)) reset(*item);
    ViewKeyedListBinder::removeSubUI(index);
}

void ViewAnimationKeyedListBinder::start(ZephScope& scope, bool activate) {
    auto player = scope.object().get<runtime::ClipPlayer>();
    // In a list with neither delay nor interval, createSubUI() passes false and the player is left
    // alone.
    if (player && !player->playAutomatically && activate) player->play();
}

void ViewAnimationKeyedListBinder::reset(ZephScope& scope) {
    auto player = scope.object().get<runtime::ClipPlayer>();
    if (player && player->clip) player->clip->sample(scope.object(), 0);
}

}
