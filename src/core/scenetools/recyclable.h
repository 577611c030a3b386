#pragma once
// Components that wait in a pool between their uses, and go back there by themselves.
#include "core/pools/objectpool.h"
#include "runtime/effects/particlesystem.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace ZephEngineBridge {

using ZephEngine::IObjectPool;

class IPoolableComponent : public ZephEngine::IMonitoredPoolObject {
public:
    // The pool hands it out: makes it ready, and its object active.
    virtual void start() = 0;
};

class IRecyclable : public IPoolableComponent {
public:
    virtual void assignPool(std::weak_ptr<IObjectPool> pool) = 0;
    // Back into its pool; nothing for one that waits there already.
    virtual void recycle() = 0;
};

// The usual base of pooled components. One without a pool is switched off instead.
class SimpleRecyclable : public SceneComponent, public IRecyclable {
public:
    void assignPool(std::weak_ptr<IObjectPool> pool) override { _pool = std::move(pool); }
    void recycle() override;
    void start() override { object().setActive(true); }
    void clear() override {}
    bool inPool() const override { return _inPool; }
    void setInPool(bool waits) override { _inPool = waits; }

private:
    std::weak_ptr<IObjectPool> _pool;
    bool _inPool = false;
};

// A particle effect that goes back when its last particle is gone.
class ParticleSystemCallbackRecyclable : public SimpleRecyclable, public runtime::ParticleListener {
public:
    void onParticlesStopped() override { recycle(); }
};

// Marks an object as pooled where nothing else does.
class PooledObjectMarker : public SceneComponent, public ZephEngine::IPoolObject {
public:
    void clear() override {}
};

}
