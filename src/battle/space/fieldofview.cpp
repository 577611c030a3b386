/*
 * Works out which part of the world shows through the free part of the screen.
 */
#include "battle/space/fieldofview.h"

#include "runtime/draw/camera.h"
#include "ui/fitting/screenaspectfitter.h"

namespace Tavik {

Rect seenField() {
    auto camera = Camera::main();
    return camera ? seenField(*camera) : Rect();
}

Rect seenField(const Camera& camera) {
    Rect shown = camera.view(), free = ScreenAspectFitter::freeScreen();
    // World units per pixel: size 5 on 1000 pixels gives 0.01.
    float pixel = 2 * camera.orthographicSize / camera.pixelSize().y;
    return {shown.x + free.x * pixel, shown.y + free.y * pixel, free.width * pixel, free.height * pixel};
}

}
