#include "screens/tutorial/guide.h"

#include "core/time/nextframe.h"
#include "flow/gamestateid.h"
#include "runtime/time.h"
#include "screens/bars/navigationbar.h"
#include "ui/dialogs/spotlight.h"
#include "ui/panel/registry.h"

namespace Tavik {

void TutorialGuide::cover() {
    _nextStep.dispatch();
    InvertMaskPanel::instance().cover();
}

void TutorialGuide::pointAt(Target target, Callback<> then, Arrow arrow) {
    cover();
    auto aim = [=, this] {
        Ref<RectTransform> rect = target();
        if (!rect) return pointAt(target, then, arrow);
        InvertMaskPanel::instance().aimAtTarget(rect, arrow != Arrow::None, arrow == Arrow::Below);
        if (then) then();
    };
    _nextStep = NextFrame::execute(aim, Time::targetFrameRate() / 30);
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
