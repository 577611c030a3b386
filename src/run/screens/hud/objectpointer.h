#pragma once
// An arrow with an icon at the edge of its parent's box, which shows the way to something off the screen.
#include "runtime/canvas/image.h"
#include "runtime/names.h"

namespace Tavik {

class DungeonObjectPointer : public SceneComponent {
public:
    struct SpriteState {
        std::string stateName;
        Asset<Sprite> sprite;
        void fields(FieldList& f) { f("stateName", stateName)("sprite", sprite); }
    };

    Ref<Transform> pointer;  // points to the right until it is turned
    Ref<runtime::Image> icon;
    List<SpriteState> sprites;
    void fields(FieldList& f);

    Ref<SceneObject> targetObject;
    bool isTargetSet = false;
    void setup(Ref<SceneObject> target, std::string_view iconName);
    void setIcon(std::string_view iconName);  // none for a name that is not among its sprites

    // Hides while the target can be seen.
    void updatePointer(const Transform& player, const Transform& targetTransform);
    void updatePointer(Vec2 playerPos, Vec2 targetTransformPos);

    static bool checkVisibility(Vec2 targetPos);  // the very edge of the screen is outside
    // Where a ray from the middle of its parent leaves that box; the angle is in degrees.
    Vec2 getPos(float angle) const;
    Vec2 getParentSize() const;
};

}
