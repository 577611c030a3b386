#pragma once
// The two halves of a ZephScope: one follows a map, the other knows who wants to hear of which property.
#include <unordered_map>

#include "ui/view/scope.h"

namespace Tavik {

class MapScope {
public:
    // Hands on all that the map holds, and from then on each change. What the receiver throws meanwhile comes
    // out here; the map is followed all the same.
    void setPropertyMap(Ptr<PropertyMap> newMap);
    void unsetProperty();
    void dispose();

    const Ptr<PropertyMap>& map() const { return _map; }
    const IUIProperty* getProperty(RouteKey key) const;
    ElementCallback<> getCallback(RouteKey key) const { return UICommand<>::of(getProperty(key)); }
    bool contains(RouteKey key) const { return getProperty(key); }

    void dispatchPropertyChange(RouteKey key, const IUIProperty& value);
    OnPropertyChange onPropertyChange;

private:
    Ptr<PropertyMap> _map;
    Registration _changes;
};

// Monitors are called in the order in which they came. One may add and stop others, or itself, while it runs.
class PropertyChangeBroadcaster {
public:
    explicit PropertyChangeBroadcaster(ComponentScope& owner) : _owner(owner) {}

    // Calls it at once where the owner has the property. Added twice, it is called twice.
    void monitorProperty(RouteKey key, const MonitorPropertyCallback& callback);
    void stopMonitoring(RouteKey key, const MonitorPropertyCallback& callback);
    void issueChange(RouteKey key, const IUIProperty& value);
    void dispose();

    std::vector<RouteKey> keys() const;

private:
    struct Monitors {
        RouteKey key;
        std::vector<MonitorPropertyCallback> callbacks;  // stopped ones are empty until nobody walks here
        int walks = 0;
    };
    ComponentScope& _owner;
    std::unordered_map<std::int32_t, Monitors> _monitors;
};

}
