#pragma once
// The two shapes in which the ground warns of an attack: an area around a point, and a band from one point to
// another. Both fill up while the attack is wound up. Angles are degrees from straight up, anticlockwise.
#include "runtime/draw/spriterenderer.h"
#include "runtime/names.h"

namespace Tavik {

NAMED_ENUM(IndicatorType, std::int32_t, Normal, Line);

struct AreaIndicatorParam {
    IndicatorType type = IndicatorType::Normal;
    float duration = 0;
    bool autoUpdate = false;  // else its caller steps it and ends it
    Vec2 pos;                 // the middle of an area, the start of a band
    Vec2 fromSize, toSize;    // the second is drawn; of a band, width and length
    Vec2 dir;

    void setCenter(float duration, Vec2 pos, Vec2 fromSize, Vec2 toSize, bool autoUpdate);
    void setForward(float duration, Vec2 fromPos, Vec2 toPos, float width, bool autoUpdate);
    float getAngle() const;
};

class IAreaIndicatorBehaviour {
public:
    virtual ~IAreaIndicatorBehaviour() = default;
    virtual void init(SpriteRenderer& targetSpriteRenderer, const AreaIndicatorParam& param) = 0;
    virtual bool update(float deltaTime) = 0;  // whether there is time left
    virtual void updatePos(Vec2 fromPos, Vec2 toPos) = 0;
    virtual void updateRotation(Vec2 fromPos, Vec2 toPos) = 0;
};

class AreaIndicatorBehaviour : public IAreaIndicatorBehaviour {
public:
    void init(SpriteRenderer& targetSpriteRenderer, const AreaIndicatorParam& param) override;
    bool update(float deltaTime) override;
    void updateRotation(Vec2 fromPos, Vec2 toPos) override;
    void updateRotation(float angle);

protected:
    void setSize(Vec2 size, float fillLength);
    Ref<SpriteRenderer> _spriteRenderer;

private:
    float _timer = 0, _duration = 0;
};

class NormalAreaIndicatorBehaviour final : public AreaIndicatorBehaviour {
public:
    void init(SpriteRenderer& targetSpriteRenderer, const AreaIndicatorParam& param) override;
    void updatePos(Vec2 fromPos, Vec2 toPos) override;  // it lies at the second
};

class LineAreaIndicatorBehaviour final : public AreaIndicatorBehaviour {
public:
    void init(SpriteRenderer& targetSpriteRenderer, const AreaIndicatorParam& param) override;
    // Along the direction that it has; turning is a step of its own.
    void updatePos(Vec2 fromPos, Vec2 toPos) override;

private:
    float _width = 0;
};

}
