#pragma once
// Leads the player by the spotlight. Between one mark and the next the whole screen takes no taps, so that
// nothing but what is marked can ever be pressed.
//
//   _guide.pointAt([&page] { return page.battleStartButtonRect; });
#include "core/names.h"
#include "core/schedule/cancel.h"
#include "runtime/transform.h"

namespace Tavik {

class GameStateID;
class NavigationTutorialBarElement;

class TutorialGuide {
public:
    enum class Arrow { Above, Below, None };
    using Target = std::function<Ref<RectTransform>()>;

    ~TutorialGuide() { _nextStep.dispatch(); }

    // Covers the screen for so many frames; for a thirtieth of a second where that is 0 or less.
    ZephEngine::TaskCancelAction pause(Callback<> then, int frameCount = 0);
    // After such a pause, or as soon after it as the target has a view. `then` runs at that moment.
    ZephEngine::TaskCancelAction pointAt(Target target, Callback<> then = {}, Arrow arrow = Arrow::Above,
                                         int frameCount = 0);
    // Leaves him a second with what he has just won, in full light, before `then` marks the next thing.
    void letAdmire(Callback<> then);
    void stepAside();  // the player is on his own

    static NavigationTutorialBarElement& showBar(const GameStateID& page);
    static void hideBar();

private:
    ZephEngine::TaskCancelAction _nextStep;
};

}
