#include "runtime/packages.h"

namespace runtime {

void registerRuntime() {
    registerTrees();
<<<<<<< HEAD
    registerDrawing();
    registerAudio();
    registerInput();
=======
    registerAudio();
    registerInput();
    registerPhysics();
    registerDrawing();
>>>>>>> main
}

}
