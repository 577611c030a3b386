#pragma once
// Lets a listener end with a scene object:  RegistrationExtensions::addTo(event.register_(...), object);
//
// Never tie one to the object of a list binder: that ends them all with each new list.
#include "core/scenetools/sceneextensions.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

class RegistrationGroupHolder : public SceneComponent {
public:
    void addRegistration(Registration registration) { listening += std::move(registration); }
    // Ends all of them, the last one first. New ones are welcome.
    void removeRegistration() { listening.unregister(); }
};

// Where there is no such group or object, the registration is left to whoever else holds it.
namespace RegistrationExtensions {
inline void addTo(Registration registration, RegistrationGroup* group) {
    if (group) *group += std::move(registration);
}
inline void addTo(Registration registration, const Ref<SceneObject>& object) {
    if (!object) return;
    SceneObjectExtension::addOrGetComponent<RegistrationGroupHolder>(*object).addRegistration(
        std::move(registration));
}
}

}
