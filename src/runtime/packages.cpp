#include "runtime/packages.h"

namespace runtime {

void registerRuntime() {
    registerTrees();
    registerAudio();
    registerInput();
    registerDrawing();
    registerText();
    registerEffects();
}

}
