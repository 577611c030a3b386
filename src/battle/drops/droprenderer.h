#pragma once
// Shows a thing on the ground: it hops out of nothing, then hovers, a precious one before turning rays. All
// of that is worked out while it is painted, so the hundreds that lie out of view cost nothing.
//
//   {"DropRenderer": {"sprite": "Atlas/ATLAS_PickUpIcon[magnet]", "halo": "Effects/Lights[rays]"}}
#include "runtime/draw/painter.h"
#include "runtime/draw/renderer.h"
#include "runtime/names.h"

namespace Tavik {

class DropRenderer : public Renderer {
public:
    Asset<Sprite> sprite;
    float size = 0.5f;   // its height, in units
    Asset<Sprite> halo;  // may be none
    Color haloColor;
    void fields(FieldList& f);

    void onActivated() override;
    Rect bounds() const override;
    void paint(runtime::Painter& painter) override;

private:
    double _droppedAt = 0;
};

}
