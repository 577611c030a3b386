#pragma once
// The lantern that greets the player before anything else is loaded.
#include "core/names.h"

namespace Tavik {

class SplashScreenController {
public:
    static constexpr double SECONDS = 2;

    static SplashScreenController& instance();
    // True when it has run to its end, false when a key or a touch has cut it short.
    Future<bool> showSplashScreen(bool allowSkip);
};

}
