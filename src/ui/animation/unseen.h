#pragma once
// Nothing moves on an inactive object, so whoever waits for the end of an animation there would wait for
// ever. A panel may look plain, but it may never hang.
#include "core/time/live.h"
#include "runtime/runtime.h"
#include "runtime/sceneobject.h"

namespace Tavik {

// Calls `finish` before the next frame if the component's object is inactive now and then. Not at once: the
// logic often asks for the animation first, and then shows the panel or offers its callback.
template <class Finish> void finishIfUnseen(SceneComponent& animation, Finish finish) {
    if (animation.object().isActive()) return;
    runtime::Runtime::post(ZephEngineBridge::live(&animation, [&animation, finish] {
        if (!animation.object().isActive()) finish();
    }));
}

}
