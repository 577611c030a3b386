#pragma once
// Makes schedulers. They live on one hidden object that no scene change touches.
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace ZephEngineBridge {

class SchedulerFactory {
public:
    // A new one with each call.
    template <class T> static T& makeScheduler() { return root().add<T>(); }

    // The one that all share, made when it is first asked for.
    template <class T> static T& shared() {
        static Ref<T> instance;
        if (!instance) instance = makeScheduler<T>();
        return *instance;
    }

private:
    static SceneObject& root();
};

// A new object for a service that lives as long as the game.
SceneObject& makeServiceObject(std::string name);

}
