/*
 * Shows areas on the ground with pooled indicators. quickShow() takes an instance from the pool or
 * loads the template first, ties it to a unit if there is one, and calls show(), which picks the
 * shape by type. From then on onFrame() moves it along if autoUpdate is set, until recycle()
 * returns it to the pool and wipes what the next use must not inherit.
 */
#include "battle/effects/areaindicator.h"

#include "platform/assets/templatepoolmanager.h"

namespace Tavik {

static const std::string DEFAULT_PATH = AreaIndicator::DefaultPath;

Future<Ref<AreaIndicator>> AreaIndicator::quickShow(const std::string& templatePath,
                                                    const AreaIndicatorParam& param,
                                                    Ref<DamageableUnit> damageableUnit) {
    // Captures copies, because a load may end long after the caller's arguments are gone. The unit
    // is tested only when the indicator is shown.
    auto shown = [param, damageableUnit](Ref<AreaIndicator> indicator) {
        if (damageableUnit) indicator->registerUnit(*damageableUnit);
        indicator->show(param);
        return indicator;
    };
    if (Ref<AreaIndicator> ready; Pool::TemplatePoolManager::tryGetTemplateInstance(templatePath, ready))
        return futures::success(shown(ready));
    auto pool = Pool::TemplatePoolManager::preloadAsset<AreaIndicator>(templatePath, 2, true, false);
    return futures::tryMap(pool, [shown](auto& loaded) { return shown(loaded->getTemplateInstance()); });
}

Future<Ref<AreaIndicator>> AreaIndicator::quickShow(const AreaIndicatorParam& param,
                                                    Ref<DamageableUnit> damageableUnit) {
    return quickShow(DEFAULT_PATH, param, damageableUnit);
}

bool AreaIndicator::tryShowAtOnce(const AreaIndicatorParam& param, DamageableUnit& damageableUnit) {
    Ref<AreaIndicator> indicator;
    // Starts no load: on false nothing is shown, and the unit is not registered.
    if (!Pool::TemplatePoolManager::tryGetTemplateInstance(DEFAULT_PATH, indicator)) return false;
    indicator->registerUnit(damageableUnit);
    indicator->show(param);
    return true;
}

void AreaIndicator::recycleAll() {
    for (auto& indicator : runtime::Scene::get().findAllActive<AreaIndicator>()) indicator->recycle();
}

void AreaIndicator::registerUnit(DamageableUnit& damageableUnit) {
    // Adds to the registrations already held; recycle() drops them together.
    listening += damageableUnit.onDieStartEvent.registerOnce(_vanish);
}

IAreaIndicatorBehaviour* AreaIndicator::getIndicatorBehaviour(const AreaIndicatorParam& param) {
    // The result points into _shape, and the next emplace destroys what it points to, so no one
    // may keep it beyond the next show().
    if (param.type == IndicatorType::Normal) return &_shape.emplace<NormalAreaIndicatorBehaviour>();
    if (param.type == IndicatorType::Line) return &_shape.emplace<LineAreaIndicatorBehaviour>();
    return nullptr;
}

void AreaIndicator::show(const AreaIndicatorParam& param) {
    indicatorBehaviour = getIndicatorBehaviour(param);
    if (!indicatorBehaviour) throw ArgumentOutOfRangeException("type");
    indicatorBehaviour->init(*object().get<SpriteRenderer>(), param);
    // Without autoUpdate the indicator does not end by itself in onFrame(); whoever shows it has
    // to drive and recycle it.
    _autoUpdate = param.autoUpdate;
}

void AreaIndicator::updateStartPosAndDir(Vec2 fromPos, Vec2 toPos) {
    // Null before show() and after recycle(), so a late call does nothing.
    if (!indicatorBehaviour) return;
    indicatorBehaviour->updatePos(fromPos, toPos);
    indicatorBehaviour->updateRotation(fromPos, toPos);
}

void AreaIndicator::onFrame() {
    // A false from update() means that the indicator is done.
    if (_autoUpdate && !update(DungeonTime::deltaTime())) recycle();
}

void AreaIndicator::recycle() {
    SimpleRecyclable::recycle();
    // The object will be used again; a registration left here would let the former unit's death
    // reach the next use.
    listening.unregister();
    indicatorBehaviour = nullptr;
    _autoUpdate = false;
}

void AreaIndicatorManager::onFrame() {
    for (auto& behaviour : areaIndicators)
        if (behaviour) behaviour->update(DungeonTime::deltaTime());
}

}
