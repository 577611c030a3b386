/*
 * Sets a picture's place, scale, opacity and angle from curves over the age of the projectile
 * above it. Each show() works the values out afresh from that age, so nothing adds up from frame
 * to frame.
 */
#include "battle/projectiles/overlife.h"

#include "battle/projectiles/projectile.h"
#include "runtime/draw/spriterenderer.h"

namespace Tavik {

void OverLife::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("seconds", seconds);
    f("x", x)("y", y)("scale", scale)("angle", angle)("opacity", opacity)("spin", spin)("upright", upright);
}

void OverLife::onCreated() {
    _projectile = object().getInParents<Projectile>();
    _sprite = object().get<SpriteRenderer>();
    // Kept from the start, since show() overwrites the scale and has to multiply the original one.
    _ownScale = transform().localScale();
}

void OverLife::show() {
    // With seconds at 2, an age of 1 gives 0.5.
    float time = seconds > 0 ? _projectile->age() / seconds : _projectile->normalizedAge();
    Transform& own = transform();
    if (!x.empty() || !y.empty()) own.setLocalPosition({x.evaluate(time), y.evaluate(time)});
    if (!scale.empty()) own.setLocalScale(_ownScale * scale.evaluate(time));
    if (!opacity.empty()) _sprite->color.a = opacity.evaluate(time);

    float turn = angle.evaluate(time) + spin * _projectile->age();
    if (upright)
        own.setAngle(turn);
    else if (!angle.empty() || spin != 0)
        own.setLocalRotation({0, 0, turn});
}

}
