/*
 * Swaps the background colour of the parent's camera, or else the main one, for its own, and later
 * restores it unless another colour was set meanwhile.
 */
#include "battle/map/groundrenderer.h"

#include "runtime/sceneobject.h"

namespace Tavik {

void GroundRenderer::onActivated() {
    SpriteRenderer::onActivated();
    _camera = object().parent() ? object().parent()->get<Camera>() : nullptr;
    if (!_camera) _camera = Camera::main();
    if (_camera) _colorBefore = std::exchange(_camera->backgroundColor, color);
}

void GroundRenderer::onDeactivated() {
    SpriteRenderer::onDeactivated();
    if (_camera && _camera->backgroundColor == color) _camera->backgroundColor = _colorBefore;
}

}
