#pragma once
// The page on which heroes are called and gear is drawn. Each visit begins with the heroes.
#include "screens/gacha/characterview.h"
#include "screens/gacha/gearview.h"
#include "ui/choice/tabs.h"
#include "ui/panel/panel.h"

namespace Tavik {

class MainMenuGachaPageUI final : public UIPanelElement {
public:
    MEMBER_ENUM(GachaShop, std::int32_t, character, gear);

    MainMenuGachaPageUI();
    void hidePanel() override;
    void changeShop(GachaShop shop);
    void refreshContent();  // the costs and guarantees of the open tab

    // For a staged draw: shown in place of the table's categories, until the page hides.
    List<CharacterGachaView::Category> stagedCategories;

    TabsGroupElement<GachaShop> tabs{*this, "CommonUITabBar"};
    GachaBackground characterBackgroundAnim{*this, "characterBackgroundAnim"};
    GearGachaView gearGachaView{*this, "gearGachaView"};
    CharacterGachaView characterGachaView{*this, "characterGachaView", characterBackgroundAnim};
    GachaShop curShop{};

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
};

}
