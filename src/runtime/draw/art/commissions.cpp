#include "runtime/draw/art/commissions.h"

#include <map>

#include "runtime/device/workers.h"
#include "runtime/draw/art/art.h"
#include "runtime/runtime.h"

namespace runtime {

void commission(const Art& art, float scale, std::function<void(Pixels)> deliver) {
    // The main thread's alone, so that what a delivery keeps alive also ends there.
    static auto& underWay = *new std::map<const Art*, std::function<void(Pixels)>>;
    if (!underWay.try_emplace(&art, std::move(deliver)).second) return;
    Workers::run([&art, scale] {
        Runtime::post([&art, pixels = renderArt(art, scale)]() mutable {
            underWay.extract(&art).mapped()(std::move(pixels));
        });
    });
}

}
