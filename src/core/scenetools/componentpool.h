#pragma once
// A pool of scene components. Those that wait are inactive, below an object with the pool's name; those that
// are handed out stand at the top of the scene, where they were left.
//
// What a component throws on its way in or out is logged, and it goes on its way.
#include "core/scenetools/recyclable.h"
#include "core/time/schedulerfactory.h"
#include "runtime/names.h"
#include "runtime/scene.h"

namespace ZephEngineBridge {

template <class T> class ComponentPool : public ZephEngine::ObjectPool<T, Ref<T>> {
    using Base = ZephEngine::ObjectPool<T, Ref<T>>;

public:
    using Handle = Ref<T>;

    explicit ComponentPool(std::string poolName, typename Base::Create generator = {})
        : root(makeServiceObject(std::move(poolName))) {
        this->createFn = std::move(generator);
        this->deactivateFn = [this](const Handle& component) {
            logThrown([&] {
                component->setInPool(true);
                component->clear();
                hideObject(*component);
            });
        };
        this->activateFn = [this](const Handle& component) {
            logThrown([&] {
                component->setInPool(false);
                unhideObject(*component);
                component->start();
            });
        };
        this->onPoolDispose = [](const Handle& component) {
            if (component) runtime::destroy(component->object());
        };
    }
    ~ComponentPool() override { runtime::destroy(root); }

    void dispose() override {
        runtime::destroy(root);
        Base::dispose();
    }

protected:
    virtual void hideObject(T& component) {
        component.object().setActive(false);
        component.object().setParent(&*root);
    }
    virtual void unhideObject(T& component) { component.object().setParent(nullptr); }

private:
    template <class F> static void logThrown(F action) {
        try {
            action();
        } catch (...) {
            LogUtil::logException(std::current_exception());
        }
    }

    Ref<SceneObject> root;
};

}
