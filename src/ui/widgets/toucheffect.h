#pragma once
// Shows a short effect wherever the screen is touched:  "TouchEffectController": {"effect": "@ripple"}
#include "core/names.h"
#include "core/scenetools/componentpool.h"

namespace Tavik {

class TouchEffect : public SceneComponent, public ZephEngineBridge::IPoolableComponent {
public:
    void fields(FieldList& f);
    float duration = 1;  // seconds of real time
    std::weak_ptr<IObjectPool> pool;

    void recycle();
    void onFrame() override;

    void start() override { _remaining = duration; }
    void clear() override {}
    bool inPool() const override { return _inPool; }
    void setInPool(bool waits) override { _inPool = waits; }

private:
    float _remaining = 0;
    bool _inPool = false;
};

class TouchEffectController : public SceneComponent {
public:
    void fields(FieldList& f);
    Ref<TouchEffect> effect;  // inactive; copies of it are shown

    void spawnEffectAt(Vec2 point);  // in its own space
    void onCreated() override;
    void onFrame() override;
    void onDestroyed() override { _pool = nullptr; }

private:
    std::shared_ptr<ComponentPool<TouchEffect>> _pool;
};

}
