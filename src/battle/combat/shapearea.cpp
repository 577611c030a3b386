/*
 * Works out the sizes, centre and picture scale of a hit area, with one shared helper for the step
 * from table units to world units.
 */
#include "battle/combat/shapearea.h"

namespace Tavik {

static float scaleOf(float exScale, bool withDungeonScale) {
    return withDungeonScale ? exScale * DUNGEON_SCALE : exScale;
}

void ShapeArea::fields(FieldList& f) {
    f("shapeType", shapeType)("width", width)("height", height)("radius", radius)("angle", angle);
}

float ShapeArea::getRadius(float exScale, bool withDungeonScale) const {
    return scaleOf(exScale, withDungeonScale) * radius;
}

Vec2 ShapeArea::getWidthHeight(float exScale, bool withDungeonScale) const {
    return Vec2{width, height} * scaleOf(exScale, withDungeonScale);
}

Vec2 ShapeArea::getRectBoundCentre(Vec2 bottomCenter, Vec2 normalizedDirection, float exScale,
                                   bool withDungeonScale) const {
    // Half the height along the direction, which must have length 1: a height of 6 in world units
    // is 1.9998, so the centre lies 0.9999 ahead.
    return bottomCenter + normalizedDirection * (getWidthHeight(exScale, withDungeonScale).y / 2);
}

ShapeArea ShapeArea::multiply(float multiplier) const {
    switch (shapeType) {
        case AreaShapeType::Circle:
            return makeCircle(radius * multiplier);
        case AreaShapeType::Rect:
            return makeRect(width * multiplier, height * multiplier);
        case AreaShapeType::Cone:
            // The angle grows without a limit here: radius 4 and angle 30 times 2 give 8 and 60.
            return makeCone(radius * multiplier, angle * multiplier);
        default:
            return *this;
    }
}

Vec3 ShapeArea::getDungeonScaled(float exScale) const {
    if (shapeType == AreaShapeType::None) return {1, 1, 1};
    if (shapeType == AreaShapeType::Rect) {
        Vec2 size = getWidthHeight(exScale, true);
        // The sides are swapped because the picture runs along +x, while the height runs along the
        // direction.
        return {size.y, size.x, 1};
    }
    float diameter = 2 * getRadius(exScale, true);
    return {diameter, diameter, 1};
}

}
