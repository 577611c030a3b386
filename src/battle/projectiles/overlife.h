#pragma once
// Changes a picture below a projectile as that grows older: a bomb falls, a cut sweeps, a glow fades.
//
//   {"OverLife": {"y": [[0, 3], [1, 0]], "scale": [[0, 0.5], [1, 1]], "opacity": [[0.8, 1], [1, 0]]}}
//
// Time runs from 0 to 1 over the projectile's lifetime. A curve without keys leaves its value alone.
#include "runtime/curve.h"
#include "runtime/names.h"
#include "runtime/scene.h"

namespace Tavik {

class Projectile;

class OverLife final : public SceneComponent {
public:
    float seconds = 0;  // in which its time runs out, where that is not the lifetime
    Curve x, y;
    Curve scale;           // times its own
    Curve angle;           // degrees
    Curve opacity;         // of the sprite on this object
    float spin = 0;        // degrees a second, on top of the angle
    bool upright = false;  // does not turn with the projectile: flames rise, wherever it was aimed
    void fields(FieldList& f);

    void onCreated() override;
    void onActivated() override { show(); }
    void onLateFrame() override { show(); }

private:
    void show();

    Ref<Projectile> _projectile;
    Ref<SpriteRenderer> _sprite;
    Vec3 _ownScale;
};

}
