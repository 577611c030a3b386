/*
 * Makes the components of the effects known to ComponentTypes; a new one must join the list.
 */
#include "runtime/assets/componenttypes.h"
#include "runtime/effects/canvasparticles.h"
#include "runtime/effects/particlesystem.h"
#include "runtime/effects/trail.h"
#include "runtime/packages.h"

namespace runtime {

void registerEffects() { ComponentTypes::add<ParticleSystem, CanvasParticles, Trail>(); }

}
