/*
 * Keeps a list of activated cameras, works out what part of the world they see, and converts
 * points between world, picture and pixels. The list stands in order of activation, while
 * allActive sorts a copy into drawing order. Conversions rest on view(), and those for screen
 * points go by way of the viewport.
 */
#include "runtime/draw/camera.h"

#include <algorithm>

#include "runtime/draw/output/screen.h"
#include "runtime/transform.h"

namespace runtime {

static std::vector<Camera*>& active() {
    static auto& all = *new std::vector<Camera*>;
    return all;
}

Camera::~Camera() { std::erase(active(), this); }

void Camera::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("isMain", isMain)("orthographicSize", orthographicSize)("depth", depth)("cullingMask", cullingMask);
    f("clears", clears)("backgroundColor", backgroundColor);
}

void Camera::onActivated() {
    std::erase(active(), this);  // never twice
    active().push_back(this);
}
void Camera::onDeactivated() { std::erase(active(), this); }

std::vector<Ref<Camera>> Camera::allActive() {
    std::vector<Ref<Camera>> all;
    allActive(all);
    return all;
}

void Camera::allActive(std::vector<Ref<Camera>>& all) {
    all.assign(active().begin(), active().end());
    std::erase_if(
        all, [](auto& camera) { return !camera || !camera->isActive(); });  // a subclass may not have told
    std::sort(all.begin(), all.end(), [](auto& a, auto& b) {
        // Equal depths fall back to the instance id, so that their order does not change between
        // frames.
        return a->depth != b->depth ? a->depth < b->depth : a->instanceId() < b->instanceId();
    });
}

Ref<Camera> Camera::main() {
    Camera* found = nullptr;
    // A marked camera beats one that draws layers to the screen, and rank 0 is never chosen. Only
    // a higher rank replaces the one found, so the earliest activated wins among equals.
    auto rank = [](Camera* c) { return c->isMain ? 2 : !c->target && c->cullingMask ? 1 : 0; };
    for (auto* camera : active())
        if (rank(camera) > (found ? rank(found) : 0)) found = camera;
    return found;
}

Vec2 Camera::pixelSize() const { return target ? target->size() : Screen::size(); }

Rect Camera::view() const {
    Vec2 pixels = pixelSize();
    // The height is fixed and the width follows the picture's shape: 1920 by 1080 pixels at size
    // 6.4 see about 22.76 by 12.8 units.
    return Rect::around(transform().at(), pixels * (2 * orthographicSize / pixels.y));
}

Vec3 Camera::worldToViewportPoint(Vec3 world) const {
    Rect seen = view();
    return {(world.x - seen.x) / seen.width, (world.y - seen.y) / seen.height,
            world.z - transform().position().z};
}
Vec3 Camera::viewportToWorldPoint(Vec3 viewport) const {
    Rect seen = view();
    return {seen.x + viewport.x * seen.width, seen.y + viewport.y * seen.height,
            transform().position().z + viewport.z};
}
Vec3 Camera::worldToScreenPoint(Vec3 world) const {
    return worldToViewportPoint(world) * Vec3(pixelSize(), 1);
}
Vec3 Camera::screenToWorldPoint(Vec3 screen) const {
    Vec2 pixels = pixelSize();
    return viewportToWorldPoint({screen.x / pixels.x, screen.y / pixels.y, screen.z});
}

}
