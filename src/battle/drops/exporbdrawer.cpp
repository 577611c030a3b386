/*
 * Moves a fixed set of 1023 matrices in onFrame, lets onLateFrame gather those in view at the
 * front and count them, and paints just that many.
 */
#include "battle/drops/exporbdrawer.h"

#include "battle/space/geometry.h"
#include "runtime/time/time.h"

namespace Tavik {

using runtime::Matrix;

void ExpOrbDrawer::fields(FieldList& f) {
    Renderer::fields(f);
    f("templateRenderer", templateRenderer);
}

bool ExpOrbDrawer::checkPosIsInBound(Vec3 pos, Vec3 boundMin, Vec3 boundMax) {
    return pos.x >= boundMin.x && pos.x <= boundMax.x && pos.y >= boundMin.y && pos.y <= boundMax.y;
}

void ExpOrbDrawer::onCreated() {
    _cam = Camera::main();
    for (std::size_t i = 0; i < _matrices.size(); ++i) _matrices[i].m[0][3] = float(i);
}

void ExpOrbDrawer::onFrame() {
    float time = float(Time::time());
    Matrix turn = Matrix::of({}, {0, 0, 2 * time}, {1, 1, 1});
    for (std::size_t i = 0; i < _matrices.size(); ++i) {
        // Neighbours in the array are 0.1 radians apart, so a wave spans about 63 sprites.
        _matrices[i].m[1][3] = std::sin(0.1f * float(i) + time);
        EngineMatrix4x4Extension::multiply(_matrices[i], turn);
    }
}

void ExpOrbDrawer::onLateFrame() {
    // The zero must come before the early return: paint uses the template without testing it, and
    // only an empty count keeps it from doing so.
    visableCount = 0;
    if (!_cam || !templateRenderer || !templateRenderer->sprite) return;
    Rect view = _cam->view();
    // Half a sprite on each side, so that one whose centre is just out of view is still drawn.
    Vec2 margin = templateRenderer->localBounds().size() / 2;
    visableCount =
        EngineMatrix4x4Extension::sortMatrixByBound(_matrices, view.min() - margin, view.max() + margin);
}

void ExpOrbDrawer::paint(runtime::Painter& painter) {
    for (const Matrix& matrix : std::span(_matrices).first(visableCount))
        painter.sprite(*templateRenderer->sprite, runtime::Frame::of(matrix, templateRenderer->localBounds()),
                       templateRenderer->color);
}

}
