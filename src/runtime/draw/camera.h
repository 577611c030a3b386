#pragma once
// Looks straight at the world and shows what it sees on the screen, or in a texture.
//
// Only its object's position counts, so it may ride on a unit that turns, grows or mirrors itself.
#include "runtime/component.h"
#include "runtime/draw/texture.h"
#include "runtime/layers.h"

namespace runtime {

class Camera : public SceneComponent {
public:
    ~Camera() override;
    void fields(FieldList& f);
    void onActivated() override;
    void onDeactivated() override;

    bool isMain = false;
    float orthographicSize = 6.4f;  // half the height of what it sees
    float depth = 0;                // the lowest draws first
    LayerMask cullingMask = ALL_LAYERS;
    bool clears = true;
    Color backgroundColor{0, 0, 0, 1};
    Ptr<Texture> target;  // none: the screen

    Vec2 pixelSize() const;  // of the screen, or of its target
    float pixelsPerUnit() const { return pixelSize().y / (2 * orthographicSize); }
    Rect view() const;  // what it sees of the world

    // Screen points are pixels, viewport points parts of the picture; both from the lower left, with the
    // distance from the camera as z.
    Vec3 worldToScreenPoint(Vec3 world) const;
    Vec3 screenToWorldPoint(Vec3 screen) const;
    Vec3 worldToViewportPoint(Vec3 world) const;
    Vec3 viewportToWorldPoint(Vec3 viewport) const;

    // The active one that is marked so, else the first active one that draws something to the screen.
    static Ref<Camera> main();
    static std::vector<Ref<Camera>> allActive();           // in the order in which they draw
    static void allActive(std::vector<Ref<Camera>>& all);  // the same, into a list that is used again
};

}
