/*
 * Derives hop, hover and halo from one number, the age since onActivated. Nothing is carried from
 * one paint to the next, so skipped paints do no harm, and an object that is activated again hops
 * afresh.
 */
#include "battle/drops/droprenderer.h"

#include "runtime/sceneobject.h"
#include "runtime/time/time.h"
#include "runtime/transform.h"

namespace Tavik {

using runtime::Frame;

constexpr float HOP_SECONDS = 0.3f, HOP_HEIGHT = 0.45f;
constexpr float HOVER_SPEED = 3.5f, HOVER_HEIGHT = 0.05f;
constexpr float HALO_SIZE = 2.3f, HALO_DEGREES_A_SECOND = 40;

static Frame frameAround(Vec2 center, Vec2 right, Vec2 up) { return {center - (right + up) / 2, right, up}; }

void DropRenderer::fields(FieldList& f) {
    Renderer::fields(f);
    f("sprite", sprite)("size", size)("halo", halo)("haloColor", haloColor);
}

void DropRenderer::onActivated() {
    Renderer::onActivated();
    _droppedAt = Time::time();
}

Rect DropRenderer::bounds() const {
    float reach = size * HALO_SIZE + HOP_HEIGHT;
    return Rect::around(transform().at(), {reach, reach});
}

void DropRenderer::paint(runtime::Painter& painter) {
    if (!sprite) return;
    float age = float(Time::time() - _droppedAt);
    float hop = std::min(age / HOP_SECONDS, 1.0f);
    // The parabola is 0 at both ends and 1 in the middle, so the hop peaks at 0.45 units after
    // 0.15 seconds; the small sine goes on for good.
    float lift = HOP_HEIGHT * 4 * hop * (1 - hop) + HOVER_HEIGHT * std::sin(age * HOVER_SPEED);
    Vec2 center = transform().at() + Vec2{0, lift};

    if (halo) {
        // The second axis is the ray turned by a quarter, which keeps the halo square while it
        // turns once in 9 seconds.
        Vec2 ray = Vec2::fromAngle(age * HALO_DEGREES_A_SECOND) * (size * HALO_SIZE);
        painter.sprite(*halo, frameAround(center, ray, {-ray.y, ray.x}),
                       haloColor.withAlpha(haloColor.a * hop));
    }
    // Grows from 0.4 of its size and is full at hop 0.4, after 0.12 seconds.
    float height = size * std::min(0.4f + 1.5f * hop, 1.0f);
    float width = height * sprite->bounds().width / sprite->bounds().height;
    painter.sprite(*sprite, frameAround(center, {width, 0}, {0, height}), Color());
}

}
