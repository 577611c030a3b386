/*
 * Goes through its list once in onCreated() and activates each object; an empty entry is logged
 * with this object's name, and the rest are still switched on.
 */
#pragma once
// Switches objects on when it is created.
#include "basics/log.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik::UI {

class EnableOnCreated : public SceneComponent {
public:
    std::vector<Ref<SceneObject>> objectsToEnable;
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("objectsToEnable", objectsToEnable);
    }

    void onCreated() override {
        for (auto& other : objectsToEnable)
            other ? other->setActive(true) : LogUtil::logError("EnableOnCreated NULL: " + object().name);
    }
};

}
