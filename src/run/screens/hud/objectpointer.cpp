/*
 * Turns two positions into an arrow on the rim of the parent's box. updatePointer asks
 * checkVisibility first, and only a target out of sight gets an angle, from which come both the
 * place of the object and the turn of its arrow. The icon is set apart from this, by name.
 */
#include "run/screens/hud/objectpointer.h"

#include <numbers>

#include "battle/space/fieldofview.h"
#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace Tavik {

void DungeonObjectPointer::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("pointer", pointer)("icon", icon)("sprites", sprites);
}

void DungeonObjectPointer::setup(Ref<SceneObject> target, std::string_view iconName) {
    targetObject = target;
    isTargetSet = bool(target);
    setIcon(iconName);
}

void DungeonObjectPointer::setIcon(std::string_view iconName) {
    auto listed = std::ranges::find(sprites, iconName, &SpriteState::stateName);
    icon->sprite = listed == sprites.end() ? Asset<Sprite>() : listed->sprite;
}

void DungeonObjectPointer::updatePointer(const Transform& player, const Transform& targetTransform) {
    updatePointer(player.at(), targetTransform.at());
}

void DungeonObjectPointer::updatePointer(Vec2 playerPos, Vec2 targetTransformPos) {
    bool isNeeded = !checkVisibility(targetTransformPos);
    object().setActive(isNeeded);
    if (!isNeeded) return;
    Vec2 way = targetTransformPos - playerPos;
    float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    object().rectTransform().setOffset(getPos(angle));
    pointer->setAngle(angle);
}

bool DungeonObjectPointer::checkVisibility(Vec2 targetPos) {
    Rect seen = seenField();
    Vec2 inside = targetPos - seen.min(), left = seen.max() - targetPos;
    // The least of the distances to the four edges, which is zero or below as soon as the target
    // has reached one of them.
    return std::min({inside.x, inside.y, left.x, left.y}) > 0;
}

Vec2 DungeonObjectPointer::getPos(float angle) const {
    Vec2 half = getParentSize() / 2, ray = Vec2::fromAngle(angle);
    // The side is met first when the ray is flatter than the box's diagonal. In a box of 200 by
    // 100 a ray at 45 degrees is steeper, so it is scaled by 50 / 0.71 and ends at (50, 50).
    bool leavesAtSide = std::abs(ray.x) * half.y >= std::abs(ray.y) * half.x;
    return ray * (leavesAtSide ? half.x / std::abs(ray.x) : half.y / std::abs(ray.y));
}

Vec2 DungeonObjectPointer::getParentSize() const { return object().parent()->rectTransform().size(); }

}
