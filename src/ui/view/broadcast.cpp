/*
 * Carries a property's change from a map to those who asked for its key. MapScope hands each
 * change to onPropertyChange; PropertyChangeBroadcaster keeps callbacks by the key's hash and
 * calls them from issueChange(). Since callbacks may alter a list that is being walked, stopping
 * one only empties its slot, and a count of walks tells when empty slots can be removed.
 */
#include "ui/view/broadcast.h"

#include <algorithm>

#include "ui/element/propertymap.h"

namespace Tavik {

// ---- following a map

void MapScope::setPropertyMap(Ptr<PropertyMap> newMap) {
    unsetProperty();
    _map = newMap;
    if (!newMap) return;
    // First listen, then tell: a monitor may set a property that was told already, or bind another map.
    _changes = newMap->changed.register_({this, &MapScope::dispatchPropertyChange});
    // Once a monitor binds another map, the rest of this one is not told; the inner call has
    // already gone through the new one.
    for (int i = 0; i < newMap->size() && newMap == _map; ++i) {
        auto entry = (*newMap)[i];
        dispatchPropertyChange(entry.key, *entry.property);
    }
}

void MapScope::unsetProperty() {
    _changes = {};
    _map = nullptr;
}

void MapScope::dispose() {
    unsetProperty();
    onPropertyChange = nullptr;
}

const IUIProperty* MapScope::getProperty(RouteKey key) const { return _map ? _map->find(key) : nullptr; }

void MapScope::dispatchPropertyChange(RouteKey key, const IUIProperty& value) {
    if (onPropertyChange) onPropertyChange(key, value);
}

// ---- telling the monitors

void PropertyChangeBroadcaster::monitorProperty(RouteKey key, const MonitorPropertyCallback& callback) {
    Monitors& monitors = _monitors[key.hash()];
    monitors.key = key;
    // Removing slots during a walk would shift the rest: with A, B, C and the walk at B, losing A
    // moves C to B's place, and the next index misses it.
    if (monitors.walks == 0) std::erase(monitors.callbacks, MonitorPropertyCallback());
    monitors.callbacks.push_back(callback);
    if (auto* value = _owner.getProperty(key); value && callback) callback(*value);
}

void PropertyChangeBroadcaster::stopMonitoring(RouteKey key, const MonitorPropertyCallback& callback) {
    auto monitors = _monitors.find(key.hash());
    if (monitors == _monitors.end()) return;
    auto& callbacks = monitors->second.callbacks;
    if (auto found = std::ranges::find(callbacks, callback); found != callbacks.end()) *found = nullptr;
}

void PropertyChangeBroadcaster::issueChange(RouteKey key, const IUIProperty& value) {
    auto found = _monitors.find(key.hash());
    if (found == _monitors.end()) return;
    Monitors& monitors = found->second;
    ++monitors.walks;
    ScopeGuard walked([&] { --monitors.walks; });
    for (std::size_t i = 0; i < monitors.callbacks.size(); ++i)
        if (monitors.callbacks[i]) monitors.callbacks[i](value);
}

void PropertyChangeBroadcaster::dispose() {
    // The entries stay, since a walk further up may hold a reference to one; its loop then ends at
    // size 0.
    for (auto& [hash, monitors] : _monitors) monitors.callbacks.clear();
}

std::vector<RouteKey> PropertyChangeBroadcaster::keys() const {
    std::vector<RouteKey> keys;
    for (auto& [hash, monitors] : _monitors)
        if (std::ranges::any_of(monitors.callbacks, [](auto& callback) { return bool(callback); }))
            keys.push_back(monitors.key);
    // The hash map has no fixed order, so the keys are sorted to come out alike each time.
    std::ranges::sort(keys, {}, [](const RouteKey& key) { return key.hash(); });
    return keys;
}

}
