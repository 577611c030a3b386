/*
 * Connects the home page to the services while its state shows it. Values that change are followed
 * by registrations gathered in currentStateRegs, whereas tap callbacks lie on the page, which
 * drops them when it hides; so all of this is set up anew at each showing. A tick every second
 * renews the flags that would otherwise go stale, and the dots follow through the same
 * registrations.
 */
#include "screens/home/homestate.h"

#include "mainbase/account/playerprogressservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/team/playerteamservice.h"
#include "screens/offers/lifetimeprivilegepopup.h"
#include "screens/offers/monthcardpopup.h"
#include "screens/offers/shopserviceui.h"
#include "screens/parts/everysecond.h"
#include "screens/settings/settingsmenu.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

using Page = MainMenuHomePageUI;

// Offers run out and gold comes and goes, and the services behind these dots hear of neither.
static void renewDots() {
    MainBaseServices::playerProgress().updatedAnyTalentItemAvailable();
    SubscriptionService::updateRewardClaimStatusProp();
    // Expired promotions are resolved only while the flag still claims an active bundle.
    if (ShopService::anyActiveBundleToPurchase().value()) MainBaseServices::shop().resolveExpiredPromotion();
}

void MainMenuHomeUIState::pageUIOnPanelShowing(Page& page, const Ptr<StateParam>&) {
    // Now, and again in each language that is picked in the settings.
    currentStateRegs += LanguageManager::follow([this, &page](const Language&) { _choice.showOn(page); });
    // Reads the choice at the moment of the tap, so it needs no renewal when another stage is
    // picked.
    page.setBattleStartButtonCallback([this] { _choice.goToDungeon(); });
    currentStateRegs += page.menuButtonClickedEvent().register_([](MenuButtonType) { openSettings(); });
    auto& team = MainBaseServices::playerTeam();
    currentStateRegs += team.mainCharacterChangedObservable().register_({&page, &Page::setCurrentCharacter});
    // Set once per showing, unlike the leader above, whose changes are followed.
    page.setSupportCharacters(team.getSupportCharacters());
    followProgress(page);
    followOffers(page);
    currentStateRegs += everySecond(renewDots);
}

void MainMenuHomeUIState::followProgress(Page& page) {
    auto& account = MainBaseServices::playerProgress();
    auto& missions = MainBaseServices::mission();
    currentStateRegs += account.anyTalentItemAvailable().register_({&page, &Page::setTalentTreeRedDot});
    currentStateRegs += missions.anyMissionClaimable().register_({&page, &Page::setDailyMissionButton});
    // The flag only drives the dot; whether the button appears at all is asked of the login
    // service each time the flag reports.
    currentStateRegs += missions.anyNewbieMissionClaimable().register_([&page](bool isClaimable) {
        page.setNewbieMissionButton(
            MainBaseServices::getService<DailyLoginService>().checkNewbieMissionAvailable(), isClaimable);
    });
}

void MainMenuHomeUIState::followOffers(Page& page) {
    page.setBundleButtonCallBack([] { ShopService::UI::showCurrentActivePopUpBundle(); });
    page.setLifetimePrivilegeButtonCallBack(
        [] { LifetimePrivilegeService::UI::showLifetimePrivilegePopup(); });
    // The popup comes back as a reference, and its address is handed to the page so that it can
    // adjust its canvas to the full-screen panel.
    page.setMonthCardButtonCallBack(
        [&page] { page.adjustCanvasForFullScreenPanel(&SubscriptionService::UI::showMonthCardPopUp()); });
    page.setDiscountShopButtonCallBack(
        [&page] { page.adjustCanvasForFullScreenPanel(&ShopService::UI::showDiscountShopFsPopUp()); });

    // Ties one flag to one red-dot setter of the page. It captures by reference, which is fine
    // because it is called only within this function; the registration itself keeps the page's
    // address and the setter.
    auto light = [&](ReactiveProperty<bool>& flag, void (Page::*setRedDot)(bool)) {
        currentStateRegs += flag.register_({&page, setRedDot});
    };
    light(ShopService::anyActiveBundleToPurchase(), &Page::setBundleButtonRedDot);
    light(ShopService::anyFreeDiscountShopClaimable(), &Page::setDiscountShopRedDot);
    light(LifetimePrivilegeService::anyGemClaimable(), &Page::setLifetimePrivilegeRedDot);
    light(SubscriptionService::anySubscriptionRewardClaimable(), &Page::setMonthCardButtonRedDot);
}

}
