#include "runtime/packages.h"

namespace runtime {

void registerRuntime() {
    registerTrees();
    registerDrawing();
    registerAudio();
    registerInput();
}

}
