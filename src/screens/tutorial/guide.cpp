/*
 * Runs a lesson one step at a time: cover the screen, wait, then light the next target. _nextStep
 * holds the single step still to come. Pausing, admiring and stepping aside all cancel it first,
 * so an older step cannot break into a newer one.
 */
#include "screens/tutorial/guide.h"

#include "core/time/nextframe.h"
#include "flow/gamestateid.h"
#include "runtime/time/time.h"
#include "screens/bars/navigationbar.h"
#include "ui/dialogs/spotlight.h"
#include "ui/panel/registry.h"

namespace Tavik {

TaskCancelAction TutorialGuide::pause(Callback<> then, int frameCount) {
    _nextStep.dispatch();
    InvertMaskPanel::instance().cover();
    // At a target of 60 frames a second the default wait is 60 / 30 = 2 frames.
    _nextStep =
        NextFrame::execute([then] { then(); }, frameCount > 0 ? frameCount : Time::targetFrameRate() / 30);
    return _nextStep;
}

TaskCancelAction TutorialGuide::pointAt(Target target, Callback<> then, Arrow arrow, int frameCount) {
    auto aim = [=, this] {
        if (Ref<RectTransform> rect = target()) {
            InvertMaskPanel::instance().aimAtTarget(rect, arrow != Arrow::None, arrow == Arrow::Below);
            if (then) then();
        } else {
            // No view yet: go round again with the default wait and ask target() afresh, leaving
            // `then` unrun.
            pointAt(target, then, arrow);
        }
    };
    return pause(aim, frameCount);
}

void TutorialGuide::letAdmire(Callback<> then) {
    constexpr double SECONDS = 1;
    _nextStep.dispatch();
    InvertMaskPanel::instance().coverInFullLight();
    _nextStep = UnscaledFrameTimeScheduler::Shared().addTask(SECONDS, then);
}

void TutorialGuide::stepAside() {
    _nextStep.dispatch();
    if (auto& spotlight = InvertMaskPanel::instance(); spotlight.enabled()) spotlight.hidePanel();
}

NavigationTutorialBarElement& TutorialGuide::showBar(const GameStateID& page) {
    return UIPanelElementManager::showBarPanel<NavigationTutorialBarElement>({}, page);
}

void TutorialGuide::hideBar() { UIPanelElementManager::hideBarPanel<NavigationTutorialBarElement>(); }

}
