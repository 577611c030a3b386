#pragma once
// Shows the particle system of its object on the canvas, between the pictures there, and not in the world.
// Its lengths are then units of the canvas:
//
//   {"box": ["middle"], "CanvasParticles": {}, "ParticleSystem": {"size": [30, 8], "speed": [300, 80], ...}}
#include "runtime/canvas/part.h"

namespace runtime {

class CanvasParticles : public Graphic {
public:
    void paint(Painter& painter, const CanvasLook& look) override;
};

}
