/*
 * Ties a scene object to its entry in the one shared Crowd. Activation adds the entry and
 * deactivation removes it; in between, movement goes through the entry by its id. Outside of the
 * crowd, velocities and leaps are dropped. The Stepper advances the whole crowd and then copies
 * the places back to the owners' transforms.
 */
#include "battle/units/crowdbody.h"

#include "battle/battlerow.h"
#include "battle/clock/dungeontime.h"
#include "battle/monsters/crowd.h"
#include "battle/units/gloamrunlayerid.h"
#include "core/time/schedulerfactory.h"

namespace Tavik {

class CrowdBody::Stepper final : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = BattleRow::Crowd;

    void onFrame() override {
        Crowd& crowd = Crowd::get();
        // While battle time stands still, no transform is written.
        if (DungeonTime::deltaTime() <= 0 || crowd.count() == 0) return;
        crowd.step(DungeonTime::deltaTime());
        for (auto& body : crowd.bodies())
            if (body.owner) body.owner->transform().setAt(body.at);
    }
};

void CrowdBody::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("radius", radius);
}

void CrowdBody::onActivated() {
    ZephEngineBridge::SchedulerFactory::shared<Stepper>();
    bool isGhost = object().layer == GloamrunLayerID::LayerID().GhostLayer;
    // Whether it is a ghost is read from the layer at this moment.
    _id = Crowd::get().add({transform().at(), radius, object(), isGhost, _isFixed});
}

void CrowdBody::onDeactivated() {
    if (_id != OUTSIDE) Crowd::get().remove(std::exchange(_id, OUTSIDE));
}

Vec2 CrowdBody::position() const { return _id == OUTSIDE ? transform().at() : Crowd::get()[_id].at; }

void CrowdBody::teleport(Vec2 to) {
    // Both places are written, since the next step copies the crowd's place over the transform.
    transform().setAt(to);
    if (_id != OUTSIDE) Crowd::get().teleport(_id, to);
}

void CrowdBody::movePosition(Vec2 target) {
    // The leap is an offset: from (2, 1) to (5, 1) it is (3, 0).
    if (_id != OUTSIDE) Crowd::get()[_id].leap = target - position();
}

Vec2 CrowdBody::velocity() const { return _id == OUTSIDE ? Vec2() : Crowd::get()[_id].velocity; }

void CrowdBody::setVelocity(Vec2 value) {
    if (_id != OUTSIDE) Crowd::get()[_id].velocity = value;
}

void CrowdBody::setFixed(bool value) {
    // Remembered here too, so a body fixed while outside joins as a fixed one.
    _isFixed = value;
    if (_id != OUTSIDE) Crowd::get()[_id].isFixed = value;
}

Vec2 CrowdBody::freeWay(Vec2 ahead, float distance) const {
    return _id == OUTSIDE ? ahead : Crowd::get().freeWay(_id, ahead, distance);
}

}
