/*
 * Hooks two dialogs into the outside services: purchases ask through a confirm popup, and adverts
 * play a timed card that resolves to true once its time is up.
 */
#include "gameui/standins/standins.h"

#include <cmath>

#include "platform/services/outside/advertsdk.h"
#include "platform/services/outside/storesdk.h"
#include "runtime/time/time.h"
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

static Future<bool> askToBuy(const StoreProduct& product) {
    auto text = [](const std::string& key) { return LocalizationKey{key}.localized(); };
    auto& offer = product.metadata.value();
    return ConfirmPopupPanelUI::instance().inquire(
        {formatText(text("ui_stand_in_store_text"), text(offer.titleKey), offer.localizedPriceString()),
         ConfirmPopupType::normal, text("ui_stand_in_store_title"), text("ui_stand_in_store_buy"),
         std::nullopt, /*backgroundClickToClose=*/false});
}

void installStandIns() {
    AdvertSdk::instance().showToPlayer = [] { return AdvertStandInUI::instance().play(); };
    StoreSdk::instance().askPlayer = askToBuy;
}

AdvertStandInUI& AdvertStandInUI::instance() {
    // Created at the first call and never deleted, so no destructor runs at exit.
    static auto& panel = *new AdvertStandInUI;
    return panel;
}

// In real time: a run stands still behind it.
void AdvertStandInUI::setData(const std::monostate&) {
    showProgress(0);
    // Ends the task of an earlier showing, or two would drive the same bar.
    _ticks.dispatch();
    _ticks =
        UnscaledFrameTimeScheduler::Shared().addRepeatingTask(0, 0.01f, [this, start = Time::unscaledTime()] {
            // The time is measured from the start, not counted in ticks, so slow frames do not
            // lengthen the card.
            double passed = Time::unscaledTime() - start;
            passed < SECONDS ? showProgress(passed) : hideAndResolve(true);
        });
}

void AdvertStandInUI::showProgress(double secondsPassed) {
    _progress.setFillPercent(float(secondsPassed / SECONDS));
    // Rounded up: the count starts at 3, still says 3 after half a second, and reaches 1 in the
    // last one.
    _progress.setProperty("seconds", toText(int(std::ceil(SECONDS - secondsPassed))));
}

}
