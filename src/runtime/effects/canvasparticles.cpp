/*
 * Paints the particle systems of its object as a canvas graphic, in the look's ink.
 */
#include "runtime/effects/canvasparticles.h"

#include "runtime/effects/particlesystem.h"

namespace runtime {

void CanvasParticles::paint(Painter& painter, const CanvasLook& look) {
    object().forEach<ParticleSystem>(
        [&](ParticleSystem& system) { system.paintTinted(painter, inkFor(look)); });
}

}
