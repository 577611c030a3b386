// The loops once more, compiled with the option that CMakeLists.txt gives this file.
#include "runtime/draw/output/layers/lanelayers.h"

namespace runtime {

Layers& avx512Layers() { return LaneLayers::ofThisThread(); }

}
