/*
 * Answers requests for logins, missions and reward previews with the popups of the main menu.
 * installMenuScreens sets one object for each of the two interfaces, and calls through them then
 * open the matching popup. A login or mission request also brings a callback, which runs when its
 * popup hides.
 */
#include "screens/router/menuscreens.h"

#include "gameui/icons/squareiconutil.h"
#include "gameui/notices/mainbasenotices.h"
#include "screens/calendar/loginbonuspopup.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/heroes/cardpopup.h"
#include "screens/missions/newbiemissionpopup.h"
#include "screens/offers/bundlepopup.h"
#include "screens/router/popups.h"

namespace Tavik {

namespace {

class MenuScreens final : public MainBaseNotices {
    void routeToDungeon(Ptr<DungeonPrepareParam> param) override { MainBaseUIRouter::routeToDungeon(param); }

    void showDailyLogin(const LoginCalendar& calendar, Callback<> onHidden) override {
        announce(showUntil<LoginBonusPopup>(onHidden), calendar);
    }
    void showNewbieLogin(const LoginCalendar& calendar, Callback<> onHidden) override {
        announce(showUntil<NewbieLoginBonusPopup>(onHidden), calendar);
    }
    void showNewbieMissionPopup(Callback<> onHidden) override { showUntil<NewbieMissionFSPopup>(onHidden); }

    // Shows the popup first and then listens for its next hide, for one call only, so that a later
    // showing of the same popup doesn't run an old callback.
    template <class Popup> Popup& showUntil(const Callback<>& onHidden) {
        auto& popup = showMenuPopup<Popup>();
        _closing = popup.panelHidEvent().registerOnce(onHidden);
        return popup;
    }
    static void announce(LoginBonusPopupBase& popup, const LoginCalendar& calendar) {
        // The calendar's id must belong to a known reward box, since the result of the lookup is
        // dereferenced at once.
        popup.show(*RewardBoxInfo::manager().get(calendar.rewardBoxId), calendar.progress, true,
                   calendar.rewardCount);
    }

    Registration _closing;  // the popups of a login come one after the other
};

class MenuPreviews final : public RewardPreviews {
    UIPanelElement* showGear(const Info<GearInfo>& gear, int fullGrade) override {
        return &GearInfoPreviewPopup::showGearInfo(gear, fullGrade);
    }
    UIPanelElement* showCharacter(const CharacterRecord& preview) override {
        using Card = CharacterCardInfoFsPopup;
        // The home page is given as the state, whichever page is open.
        auto& card = Card::show(Card::LayoutOption::None, GameStateID::UI_Main_Home);
        card.setInfo(preview);
        return &card;
    }
};

}

void installMenuScreens() {
    MainBaseScreens::setCurrent(makePtr<MenuScreens>());
    PopUpBundlePanelUI::followPromoter();
    RewardPreviews::setCurrent(makePtr<MenuPreviews>());
}

}
