/*
 * Backs the holders, the pooled roots of effects and the pools of ActionEvents. An effect's root
 * stops its particles before it goes back, and the end of the battle sends it back too. The pools
 * are kept by the template's id, and each request for an instance goes through initialize first.
 */
#include "battle/projectiles/actionevent.h"

#include "battle/clock/dungeontime.h"

namespace Tavik {

void ActionEventHolder::fields(FieldList& f) {
    f("eventType", eventType)("template", template_)("offset", offset)("rotation", rotation);
    f("stringData", stringData)("id", id);
}

void ActionEventHolderDelayed::fields(FieldList& f) {
    ActionEventHolder::fields(f);
    f("delay", delay);
}

void ActionEventVisual::onCreated() {
    _particles = object().getAllInChildren<ParticleSystem>();
    DungeonTime::onDungeonDisable().AddListener({this, &ActionEventVisual::recycle}, true);
}

void ActionEventVisual::onDestroyed() {
    DungeonTime::onDungeonDisable().RemoveListener({this, &ActionEventVisual::recycle});
}

void ActionEventVisual::recycle() {
    if (!isAlive()) return;
    for (auto& system : _particles) system->stop(true);
    SimpleRecyclable::recycle();
}

ActionEventPool& ActionEventPool::instance() {
    // Made on the heap and never freed, so no destructor of it runs at exit.
    static auto& pool = *new ActionEventPool;
    return pool;
}

Ptr<TemplatePool<ActionEvent>> ActionEventPool::initialize(const Ptr<ActionEvent>& template_) {
    constexpr int COPIES = 3;
    return pools.initialize(template_->instanceId(), template_, COPIES, true);
}

Ref<ActionEvent> ActionEventPool::getTemplateInstance(const Ptr<ActionEvent>& template_) {
    return initialize(template_)->getTemplateInstance();
}

}
