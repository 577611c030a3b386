/*
 * Shows an instance of the splash template and lets a routine look at it frame by frame until its
 * time is up or, if allowed, something is pressed. If the template cannot be loaded, the future
 * has failed before any routine starts.
 */
#include "client/start/splashscreen.h"

#include "core/time/routineexecutor.h"
#include "runtime/assets/assets.h"
#include "runtime/input/input.h"
#include "runtime/scene.h"
#include "runtime/time/time.h"

namespace Tavik {

constexpr auto SPLASH = "Templates/SplashScreen";

SplashScreenController& SplashScreenController::instance() {
    static SplashScreenController controller;
    return controller;
}

Future<bool> SplashScreenController::showSplashScreen(bool allowSkip) {
    auto look = Assets::get<SceneObject>(SPLASH);
    if (!look) return futures::failure<bool>(formatText("Cannot load \"{0}\"", SPLASH));

    Promise<bool> ended;
    Ref<SceneObject> splash = instantiate(*look);
    RoutineExecutor::instance()->execute([=, end = Time::unscaledTime() + SECONDS] {
        // Worked out before the input is asked, so a press in the very frame in which the time
        // runs out still resolves to true.
        bool isOver = Time::unscaledTime() >= end;
        if (!isOver && !(allowSkip && runtime::Input::anythingPressed())) return Wait::nextFrame();
        destroy(splash);
        ended.resolve(isOver);
        return Wait::done();
    });
    return ended.future();
}

}
