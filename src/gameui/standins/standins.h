#pragma once
// This game has neither adverts nor a store. What stands in for them says so to the player: a card that runs
// for three seconds, and a question that charges nothing.
#include <variant>

#include "ui/panel/asyncpopup.h"

namespace Tavik {

// From now on the two outside services show themselves. A test still scripts them by their `behaviour`.
void installStandIns();

class AdvertStandInUI final : public AsyncPopupPanelElement<std::monostate, bool> {
public:
    static constexpr auto PATH = "LocalUI/AdvertStandInUI";
    static constexpr double SECONDS = 3;
    static AdvertStandInUI& instance();

    Future<bool> play() { return enquire({}); }  // false when the player closes it early

private:
    AdvertStandInUI() = default;
    void setData(const std::monostate&) override;
    void onClickClose(const Sender&) override { hideAndResolve(false); }
    void cleanUp() override { _ticks.dispatch(); }
    void showProgress(double secondsPassed);

    SimpleBar _progress{*this, "progress"};
    TaskCancelAction _ticks;
};

}
