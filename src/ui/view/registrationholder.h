#pragma once
// Lets a listener end with a scene object:  RegistrationExtensions::addTo(event.register_(...), object);
//
// Never tie one to the object of a list binder: that ends them all with each new list.
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

class RegistrationGroupHolder : public SceneComponent {
public:
    void addRegistration(Registration registration) { listening += std::move(registration); }
    // Ends all of them, the last one first. New ones are welcome.
    void removeRegistration() { listening.unregister(); }
};

namespace RegistrationExtensions {

inline void addTo(Registration registration, SceneObject& object) {
    auto holder = object.get<RegistrationGroupHolder>();
    (holder ? *holder : object.add<RegistrationGroupHolder>()).addRegistration(std::move(registration));
}

}

}
