/*
 * Fills a page and then announces it through the router, either at once or after a short loading
 * bar has run full.
 */
#include "screens/router/pagestate.h"

#include "gameui/loading/miniloadingui.h"

namespace Tavik {

// Each has its own count, so that two that overlap both come to their end.
static Future<float> runMiniLoadingBar() {
    // After 5 of the 20 steps the bar stands at 5 / 20 = 0.25; at 0.01 seconds a step, the whole
    // takes about 0.2 seconds.
    constexpr int STEPS = 20;
    auto step = makePtr<int>(0);
    Promise<float> full([step] { return float(*step) / STEPS; });
    auto task = LateFrameScheduler::Shared().addRepeatingTask(0, 0.01, [step, full] {
        if (++*step >= STEPS) full.resolve(1);
    });
    full.future().onComplete([task](auto&) mutable { task.dispatch(); });
    MiniLoadingUI::instance().monitorProgress(full.future());
    return full.future();
}

void presentPage(const GameStateID& stateId, const Ptr<StateParam>& param, bool showMiniLoadingUI,
                 const Callback<>& fill) {
    try {
        fill();
    } catch (const std::exception&) {
        if (showMiniLoadingUI) MiniLoadingUI::instance().hidePanel();  // it would keep every tap away
        throw;
    }
    if (!showMiniLoadingUI) return MainBaseUIRouter::onPanelShown(stateId, param);
    // The state id is captured by reference and must outlive the bar, while the parameter is held
    // by the callback itself.
    runMiniLoadingBar().onComplete([&stateId, param](auto&) {
        MiniLoadingUI::instance().hidePanel();
        MainBaseUIRouter::onPanelShown(stateId, param);
    });
}

}
