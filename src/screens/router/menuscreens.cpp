#include "screens/router/menuscreens.h"

#include "gameui/notices/mainbasenotices.h"
#include "screens/offers/bundlepopup.h"
#include "screens/router/popups.h"

namespace Tavik {

namespace {

class MenuScreens final : public MainBaseNotices {
    void routeToDungeon(Ptr<DungeonPrepareParam> param) override { MainBaseUIRouter::routeToDungeon(param); }

    // ---- The popups of a login. TO COME: until they are there, each counts as closed at once.

    void showDailyLogin(const LoginCalendar&, Callback<> onHidden) override { onHidden(); }
    void showNewbieLogin(const LoginCalendar&, Callback<> onHidden) override { onHidden(); }
    void showNewbieMissionPopup(Callback<> onHidden) override { onHidden(); }
};

}

void installMenuScreens() {
    MainBaseScreens::setCurrent(makePtr<MenuScreens>());
    PopUpBundlePanelUI::followPromoter();
}

}
