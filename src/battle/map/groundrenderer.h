#pragma once
// The plain colour of a land, behind all chunks. To stretch a picture over the screen in every frame is dear,
// so it paints nothing: it lends its `color` to the camera on which it rides, which clears
// the screen anyway.
#include "runtime/draw/camera.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/names.h"

namespace Tavik {

class GroundRenderer final : public SpriteRenderer {
public:
    void onActivated() override;
    void onDeactivated() override;
    void paint(runtime::Painter&) override {}

private:
    Ref<Camera> _camera;
    Color _colorBefore;
};

}
