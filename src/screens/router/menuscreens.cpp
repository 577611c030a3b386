#include "screens/router/menuscreens.h"

#include "gameui/icons/squareiconutil.h"
#include "gameui/notices/mainbasenotices.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/heroes/cardpopup.h"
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

class MenuPreviews final : public RewardPreviews {
    UIPanelElement* showGear(const Info<GearInfo>& gear, int fullGrade) override {
        return &GearInfoPreviewPopup::showGearInfo(gear, fullGrade);
    }
    UIPanelElement* showCharacter(const CharacterRecord& preview) override {
        using Card = CharacterCardInfoFsPopup;
        auto& card = Card::show(Card::LayoutOption::None, GameStateID::UI_Main_Home);
        card.setInfo(preview);
        return &card;
    }
};

}

void installMenuScreens() {
    MainBaseScreens::setCurrent(makePtr<MenuScreens>());
    RewardPreviews::setCurrent(makePtr<MenuPreviews>());
}

}
