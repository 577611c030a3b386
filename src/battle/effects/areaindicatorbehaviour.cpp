/*
 * Turns, places, sizes and fills the sprite of a ground mark. The two setters bring an area and a
 * band into one record, the init of a shape passes sprite and duration to the common base and then
 * adds place and size, and update moves the fill on. Everything but the setters works on the
 * sprite that init stores, so init must come first. A band is placed along the sprite's turned
 * axes, so its rotation has to be set before its position.
 */
#include "battle/effects/areaindicatorbehaviour.h"

#include "battle/space/geometry.h"
#include "runtime/transform.h"

namespace Tavik {

static float angleOf(Vec2 direction) { return AngleExtension::angle0360(direction, {0, 1}); }

// The new record takes over the old dir, so a direction that was set beforehand survives and still
// turns the area.
void AreaIndicatorParam::setCenter(float duration, Vec2 pos, Vec2 fromSize, Vec2 toSize, bool autoUpdate) {
    *this = {IndicatorType::Normal, duration, autoUpdate, pos, fromSize, toSize, dir};
}

void AreaIndicatorParam::setForward(float duration, Vec2 fromPos, Vec2 toPos, float width, bool autoUpdate) {
    // From (1, 1) to (4, 5) at width 2 the way is (3, 4), so toSize becomes (2, 5).
    Vec2 way = toPos - fromPos;
    *this = {IndicatorType::Line, duration, autoUpdate, fromPos, {width, 0}, {width, way.length()}, way};
}

float AreaIndicatorParam::getAngle() const { return angleOf(dir); }

void AreaIndicatorBehaviour::init(SpriteRenderer& targetSpriteRenderer, const AreaIndicatorParam& param) {
    _spriteRenderer = targetSpriteRenderer;
    _timer = _duration = param.duration;
    // The sprite may have served an earlier mark, so its fill goes back to 0 at once.
    _spriteRenderer->values.set(runtime::FILL_AMOUNT, 0.0f);
    updateRotation(param.getAngle());
}

bool AreaIndicatorBehaviour::update(float deltaTime) {
    // This also keeps a duration of 0 away from the division. The fill is written before the time
    // is taken off: a duration of 1 in steps of 0.25 draws 0, 0.25, 0.5 and 0.75, and the fourth
    // call returns false.
    if (_timer <= 0) return false;
    _spriteRenderer->values.set(runtime::FILL_AMOUNT, (_duration - _timer) / _duration);
    _timer -= deltaTime;
    return _timer > 0;
}

void AreaIndicatorBehaviour::updateRotation(Vec2 fromPos, Vec2 toPos) {
    updateRotation(angleOf(toPos - fromPos));
}

void AreaIndicatorBehaviour::updateRotation(float angle) { _spriteRenderer->transform().setAngle(angle); }

void AreaIndicatorBehaviour::setSize(Vec2 size, float fillLength) {
    _spriteRenderer->size = size;
    _spriteRenderer->values.set(runtime::FILL_LENGTH, fillLength);
}

void NormalAreaIndicatorBehaviour::init(SpriteRenderer& targetSpriteRenderer,
                                        const AreaIndicatorParam& param) {
    AreaIndicatorBehaviour::init(targetSpriteRenderer, param);
    updatePos(param.pos, param.pos);
    setSize(param.toSize, param.toSize.x);
}

void NormalAreaIndicatorBehaviour::updatePos(Vec2, Vec2 toPos) {
    _spriteRenderer->transform().setPosition(toPos);
}

void LineAreaIndicatorBehaviour::init(SpriteRenderer& targetSpriteRenderer, const AreaIndicatorParam& param) {
    AreaIndicatorBehaviour::init(targetSpriteRenderer, param);
    _width = param.toSize.x;
    // The base has turned the sprite by now, which updatePos relies on. Start plus unit direction
    // times length gives back the end that setForward was given.
    updatePos(param.pos, param.pos + param.dir.normalized() * param.toSize.y);
}

// Wherever the sprite has its pivot, the middle of its lower edge comes to lie on the start.
void LineAreaIndicatorBehaviour::updatePos(Vec2 fromPos, Vec2 toPos) {
    Transform& place = _spriteRenderer->transform();
    Vec2 pivot = _spriteRenderer->sprite->pivot();
    float length = distance(fromPos, toPos);
    // At width 2, length 6 and a pivot of (0, 0.5) the object goes 1 to the left of the start and
    // 3 forward.
    place.setPosition(fromPos + place.right().xy() * (_width * (pivot.x - 0.5f)) +
                      place.up().xy() * (length * pivot.y));
    setSize({_width, length}, length);
}

}
