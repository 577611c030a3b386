#pragma once
// A test picture for drawing orbs by the thousand: copies of one sprite, in a row along the x axis that waves
// and spins. It has nothing to do with the orbs of a battle.
#include <array>

#include "runtime/draw/camera.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/names.h"

namespace Tavik {

class ExpOrbDrawer : public Renderer {
public:
    Ref<SpriteRenderer> templateRenderer;  // without it nothing is drawn
    void fields(FieldList& f);

    int visableCount = 0;
    static bool checkPosIsInBound(Vec3 pos, Vec3 boundMin, Vec3 boundMax);

    void onCreated() override;
    void onFrame() override;
    // Those in view move to the front of the row, over the others.
    void onLateFrame() override;
    Rect bounds() const override { return _cam ? _cam->view() : Rect(); }
    void paint(runtime::Painter& painter) override;

private:
    Ref<Camera> _cam;
    std::array<runtime::Matrix, 1023> _matrices;
};

}
