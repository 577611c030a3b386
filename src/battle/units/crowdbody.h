#pragma once
// A monster's body and collider in one: a circle in the crowd, for as long as it is active and enabled. Once
// a frame, after the monsters have chosen their ways, the crowd takes a step of battle time and the bodies
// move their objects. One on the layer "Ghost" passes through everything.
//
// It does not notice what is written to its transform: use `teleport`, or Unit::setPosition.
#include "runtime/names.h"
#include "runtime/scene.h"

namespace Tavik {

class CrowdBody final : public SceneComponent {
public:
    float radius = 0.3f;  // read when it joins the crowd
    void fields(FieldList& f);
    void onActivated() override;
    void onDeactivated() override;

    Vec2 position() const;
    void teleport(Vec2 to);
    // Goes there in the next step, stopped by walls, on top of its walk.
    void movePosition(Vec2 target);

    // A body outside of the crowd stands still, and it joins without any speed.
    Vec2 velocity() const;
    void setVelocity(Vec2 value);

    // A fixed body is not pushed aside by the others.
    void setFixed(bool value);

    // The first way near `ahead`, a unit vector, on which no other body and no wall stands within the
    // distance; zero when there is none.
    Vec2 freeWay(Vec2 ahead, float distance) const;

private:
    class Stepper;
    static constexpr int OUTSIDE = -1;
    int _id = OUTSIDE;  // in the crowd
    bool _isFixed = false;
};

}
