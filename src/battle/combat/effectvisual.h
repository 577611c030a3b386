#pragma once
// A pooled picture of an effect that several may show at once. It goes back when the last of them lets go.
#include "core/names.h"
#include "core/scenetools/recyclable.h"

namespace Tavik {

class EffectVisual : public SceneComponent, public ZephEngineBridge::IRecyclable {
public:
    void addReference() { ++_refCount; }
    // Lets go once, or for everybody. True when that sent it back.
    bool recycle(bool forced);
    void recycle() override { recycle(false); }

    void assignPool(std::weak_ptr<IObjectPool> pool) override { _pool = std::move(pool); }
    void start() override {}
    void clear() override { _refCount = 0; }
    bool inPool() const override { return _inPool; }
    void setInPool(bool waits) override { _inPool = waits; }

private:
    int _refCount = 0;
    bool _inPool = false;
    std::weak_ptr<IObjectPool> _pool;
};

// Sends a component back to its pool, and logs an error under the name of its kind when it waits there
// already or has none.
void returnToPool(ZephEngineBridge::IRecyclable& component, SceneObject& object,
                  const std::weak_ptr<IObjectPool>& pool, std::string_view kind);

}
