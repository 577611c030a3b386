#pragma once
// The area that a hit reaches, in the units of the tables.
#include "runtime/names.h"

namespace Tavik {

// Units of the world in one unit of the tables. Not quite a third, and the balance rests on that.
constexpr float DUNGEON_SCALE = 0.3333f;

struct ShapeArea {
    MEMBER_ENUM(AreaShapeType, std::uint8_t, None, Circle, Rect, Cone);

    AreaShapeType shapeType{};
    float width = 0, height = 0;  // a rectangle's height runs along its direction
    float radius = 0, angle = 0;
    void fields(FieldList& f);
    bool operator==(const ShapeArea&) const = default;

    static const ShapeArea Empty;
    static ShapeArea makeCircle(float radius) { return {AreaShapeType::Circle, 0, 0, radius, 0}; }
    static ShapeArea makeRect(float width, float height) {
        return {AreaShapeType::Rect, width, height, 0, 0};
    }
    static ShapeArea makeCone(float radius, float angle) {
        return {AreaShapeType::Cone, 0, 0, radius, angle};
    }

    // Its sizes times `exScale`, in units of the world when asked.
    float getRadius(float exScale, bool withDungeonScale) const;
    Vec2 getWidthHeight(float exScale, bool withDungeonScale) const;
    // The middle of a rectangle that begins at `bottomCenter`.
    Vec2 getRectBoundCentre(Vec2 bottomCenter, Vec2 normalizedDirection, float exScale,
                            bool withDungeonScale) const;

    // A copy with all sizes multiplied; a cone also opens wider.
    [[nodiscard]] ShapeArea multiply(float multiplier) const;

    // The scale at which a picture of one unit, drawn along +x, covers the area. A cone is shown as its
    // circle.
    Vec3 getDungeonScaled(float exScale) const;
};

inline constexpr ShapeArea ShapeArea::Empty{};

}
