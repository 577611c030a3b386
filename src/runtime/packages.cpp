/*
 * Calls the eleven package registrations one after another; a new package needs its call added
 * here.
 */
#include "runtime/packages.h"

namespace runtime {

void registerRuntime() {
    registerTrees();
    registerAudio();
    registerInput();
    registerPhysics();
    registerDrawing();
    registerText();
    registerCanvas();
    registerEffects();
    registerAnimation();
    registerFigures();
    registerBehaviour();
}

}
