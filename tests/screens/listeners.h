#pragma once
// How many listen to the events that the bars and pages of the main menu live on: the numbers must not grow.
#include "mainbase/energy/energyservice.h"
#include "mainbase/wallet/walletservice.h"
#include "screens/router/router.h"

namespace Tavik {

inline std::vector<int> menuListenerCounts() {
    auto count = []<class... A>(IVoEvent<A...>& event) {
        return dynamic_cast<VoEvent<A...>&>(event).count();
    };
    return {count(MainBaseUIRouter::onPanelShownEvent()),
            count(MainBaseServices::wallet().currencyChangedEvent()),
            count(MainBaseServices::energy().energyChangedEvent())};
}

}
