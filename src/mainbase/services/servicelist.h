#pragma once
// One object of each of some classes, in a fixed order, found by its exact class.
#include <typeindex>

#include "mainbase/services/serviceevent.h"

namespace Tavik {

template <class Base> class ServiceList {
public:
    // Makes the services and binds them to the events that they listen to. `name` is for messages.
    template <class... Service> static ServiceList of(std::string_view name) {
        ServiceList list;
        list._name = name;
        (list.add(makePtr<Service>()), ...);
        return list;
    }

    auto begin() const { return _services.begin(); }
    auto end() const { return _services.end(); }

    Base& get(const std::type_info& type, std::string_view typeName) const {
        for (auto& service : _services)
            if (Base& candidate = *service; typeid(candidate) == type) return candidate;
        throw KeyNotFoundException(formatText("{0}.getService<{1}>() : Service not found", _name, typeName));
    }

private:
    void add(Ptr<Base> service) {
        if (auto* listener = dynamic_cast<IServiceEvent*>(service.get()))
            ServiceEvent::bindServiceEvent(*listener);
        _services.push_back(std::move(service));
    }

    std::string_view _name;
    List<Ptr<Base>> _services;
};

}
