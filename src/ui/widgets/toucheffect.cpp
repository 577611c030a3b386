/*
 * Takes an effect from a pool at each press, places it under the pointer and lets it run. Each
 * effect counts down its own time and then returns itself to the pool, which it knows only by a
 * weak pointer, so that effects do not keep the pool alive once the controller has dropped it.
 */
#include "ui/widgets/toucheffect.h"

#include "runtime/canvas/canvas.h"
#include "runtime/input/input.h"
#include "runtime/time/time.h"

namespace Tavik {

void TouchEffect::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("duration", duration);
}

void TouchEffect::onFrame() {
    if (_remaining > 0) _remaining -= Time::unscaledDeltaTime();
    if (_remaining <= 0) recycle();
}

void TouchEffect::recycle() {
    if (_inPool) return LogUtil::logError("Error: Trying to recycle an already recycled TouchEffect");
    if (auto home = pool.lock()) return home->pushUnsafe(this);
    object().setActive(false);
    LogUtil::logError("Error: Trying to recycle TouchEffect into null pool");
}

void TouchEffectController::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("effect", effect);
}

void TouchEffectController::onCreated() {
    constexpr int READY = 5;
    _pool = std::make_shared<ComponentPool<TouchEffect>>("TouchEffectPool", [this] {
        Ref<TouchEffect> copy = runtime::instantiate(*effect);
        copy->pool = _pool;
        return copy;
    });
    // Must follow the assignment above: the maker copies _pool into each effect, and while that is
    // null an effect would have no home to return to.
    _pool->preload(READY);
}

void TouchEffectController::onFrame() {
    using runtime::Input;
    if (!Input::wasPressed("<Pointer>/press")) return;
    if (auto point = runtime::pointIn(rectTransform(), runtime::Canvas::toCanvas(Input::pointer().position)))
        spawnEffectAt(*point);
}

void TouchEffectController::spawnEffectAt(Vec2 point) {
    SceneObject& shown = _pool->pop()->object();
    shown.setParent(&object(), false);
    // A reused effect still has its last place, so position and scale are set anew before it is
    // shown.
    shown.transform().setLocalPosition({point, 0});
    shown.transform().setLocalScale({1, 1, 1});
    shown.setActive(true);
}

}
