/*
 * Shows damage numbers from a pool and moves them until their time is over. initialize starts two
 * loads that may end in either order: the template builds the pool, the config brings the curves,
 * and nothing is emitted until both are there. A hit takes a view from the pool, and each frame
 * moves the active views and recycles the old ones. _activeCount is kept by activate and
 * deactivate, and both the upper limit and the early way out of updatePopUps depend on it.
 */
#include "battle/effects/damagepopupsystem.h"

#include "battle/clock/dungeontime.h"
#include "battle/space/geometry.h"
#include "platform/assets/assetmanager.h"
#include "runtime/draw/camera.h"
#include "runtime/random.h"
#include "runtime/scene.h"

namespace Tavik {

void DamagePopUpSystemConfig_Legacy::fields(FieldList& f) {
    f("offsetRadius", offsetRadius)("speedCurve", speedCurve)("scaleCurve", scaleCurve)("velocity", velocity);
    f("lifeTime", lifeTime)("damageTextGradient", damageTextGradient);
    f("criticalMultiplier", criticalMultiplier)("criticalSize", criticalSize)("leastPixels", leastPixels);
}

template <class T> static Future<Ptr<T>> load(const std::string& path) {
    return AssetManager::assetLoader().loadAssetAsync<T>(path, AssetLoadOption::TrackAssetExist);
}

DamagePopUpSystem_Legacy& DamagePopUpSystem_Legacy::create() {
    return runtime::createObject("DamagePopUpSystem_Legacy").add<DamagePopUpSystem_Legacy>();
}

void DamagePopUpSystem_Legacy::initialize() {
    initPool();
    initCurve();
}

void DamagePopUpSystem_Legacy::initPool() {
    if (_damagePopUpPool) return;
    load<View>(TEMPLATE_PATH).onSuccess(live(this, [this](const Ptr<View>& template_) {
        _damagePopUpTemplate = template_;
        buildPool();
    }));
}

void DamagePopUpSystem_Legacy::initCurve() {
    using Config = DamagePopUpSystemConfig_Legacy;
    load<Config>(CONFIG_FILE).onSuccess(live(this, [this](const Ptr<Config>& config) {
        constexpr int SAMPLES = 256;
        _speedCurve.allocSample(config->speedCurve, SAMPLES);
        _scaleCurve.allocSample(config->scaleCurve, SAMPLES);
        // Set last, because the other methods take a present config as the sign that the curves
        // are sampled.
        _config = config;
    }));
}

void DamagePopUpSystem_Legacy::buildPool() {
    if (!_damagePopUpTemplate) return LogUtil::logError("DamagePopUpPrefab is null!");
    constexpr int AT_FIRST = 50;
    _views.reserve(MAX_POPUP_COUNT);
    _damagePopUpPool.emplace([this] { return createView(); }, [this](auto& view) { deactivate(*view); },
                             [this](auto& view) { activate(*view); }, nullptr, AT_FIRST);
}

Ref<DamagePopUpView_Legacy> DamagePopUpSystem_Legacy::createView() {
    // Each copy becomes a child of this object, so clear destroys the copies along with it.
    View& view = runtime::instantiate(*_damagePopUpTemplate, &object());
    view.clear();
    return _views.emplace_back(view);
}

void DamagePopUpSystem_Legacy::activate(View& view) {
    view.pool = &*_damagePopUpPool;
    // Leaving here keeps a view from being counted twice.
    if (view.isActivated) return LogUtil::logWarning("DamagePopUpView_Legacy is already activated!");
    view.isActivated = true;
    view.setInPool(false);
    ++_activeCount;
}

void DamagePopUpSystem_Legacy::deactivate(View& view) {
    view.setInPool(true);
    // The count falls only for a view that was active, so one that enters the pool unused does not
    // push it below zero.
    if (std::exchange(view.isActivated, false)) --_activeCount;
}

void DamagePopUpSystem_Legacy::emitDamagePopUp(float damage, Vec3 position, float totalMultiplier) {
    if (!_damagePopUpPool || !_config || !enabled() || _activeCount >= MAX_POPUP_COUNT) return;
    Vec2 way = Vec2::fromAngle(Random::range(0.0f, 180.0f));
    // The square root spreads the numbers evenly over the area. A random value of 0.25 gives half
    // the radius, and the inner half of the radius holds just a quarter of the area; without the
    // root, half of all numbers would crowd in there.
    Vec2 aside = way * (std::sqrt(Random::value()) * _config->offsetRadius);
    auto view = _damagePopUpPool->pop();
    // The gradient starts at a plain hit: a multiplier of 1.5 reads it at 0.5.
    view->setColor(_config->damageTextGradient.evaluate(totalMultiplier - 1));
    view->emit(damage, position + aside);
    // Comes after emit, since readableSize measures the text that emit has just set.
    view->setEmphasis(totalMultiplier >= _config->criticalMultiplier ? _config->criticalSize : 1,
                      readableSize(*view));
    // A step of 0 does not age the number, but gives it the curve's first scale in place of the 1
    // that clear left.
    move(*view, 0);
}

float DamagePopUpSystem_Legacy::readableSize(const View& view) const {
    auto camera = Camera::main();
    // A text 0.5 high at 40 pixels a unit covers 20 pixels; with leastPixels at 30 it is enlarged
    // 1.5 times. Without a camera or a height the factor stays 1, and it never shrinks a number.
    float pixels = camera ? view.height() * camera->pixelsPerUnit() : 0;
    return pixels > 0 ? std::max(_config->leastPixels / pixels, 1.0f) : 1;
}

void DamagePopUpSystem_Legacy::onFrame() { updatePopUps(DungeonTime::deltaTime()); }

void DamagePopUpSystem_Legacy::updatePopUps(float dt) {
    if (!_config || _activeCount == 0) return;
    for (auto& view : _views) {
        if (!view || !view->isActivated) continue;
        move(*view, dt);
        if (view->age > _config->lifeTime) view->recycle();
    }
}

void DamagePopUpSystem_Legacy::move(View& view, float dt) const {
    // At a lifeTime of 0.5 and an age of 0.25 this is 0.5, the peak of both default curves. The
    // age grows at the end, so a frame uses the age at its start.
    float lived = VoMath::safeDivide(view.age, _config->lifeTime), scale = _scaleCurve.evaluateLerp(lived);
    Transform& place = view.transform();
    place.setLocalPosition(place.localPosition() +
                           _config->velocity * (_speedCurve.evaluateLerp(lived) * dt));
    place.setLocalScale({scale, scale, scale});
    view.age += dt;
}

void DamagePopUpSystem_Legacy::clear() {
    _activeCount = 0;
    runtime::destroy(object());
}

}
