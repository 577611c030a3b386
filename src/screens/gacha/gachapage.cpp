/*
 * Switches the page between the heroes' view and the gear view, with one background behind both.
 * Switching is done in changeShop, and curShop remembers the open tab so that refreshContent
 * updates that one alone.
 */
#include "screens/gacha/gachapage.h"

namespace Tavik {

static List<CharacterGachaView::Category> openCategories() {
    auto isOffered = [](auto& banner) {
        return banner->isAvailable() && banner->category != "gacha_tutCharacter";
    };
    List<CharacterGachaView::Category> categories;
    // banners[0] exists where it is read, since any_of is false for an empty group. A group takes
    // its name and picture from its first banner, even if another one is what makes it count as
    // open.
    for (auto& banners : VoGachaInfo::manager().getCharacterGachaList())
        if (std::ranges::any_of(banners, isOffered))
            categories.push_back({banners[0]->displayGroup, banners[0]->displayGroupTabImage});
    return categories;
}

MainMenuGachaPageUI::MainMenuGachaPageUI() {
    tabs.setSequence({GachaShop::character, GachaShop::gear});
    tabs.setOnTabClick({this, &MainMenuGachaPageUI::changeShop});
}

void MainMenuGachaPageUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    setCanvasEnable(true);
    UIPanelElement::onPanelShown(stateParam, prevState);
    tabs.select(GachaShop::character);
}

void MainMenuGachaPageUI::hidePanel() {
    UIPanelElement::hidePanel();
    characterGachaView.removeRegisteredEvent();
    stagedCategories.clear();
}

void MainMenuGachaPageUI::changeShop(GachaShop shop) {
    curShop = shop;
    if (shop == GachaShop::gear) {
        characterBackgroundAnim.setCurrentState(GachaBackGroundState::Gear);
        gearGachaView.show();
        characterGachaView.hide();
    } else {
        // The view is filled before it is shown, and each switch back starts again from the first
        // category and banner. It sets the background itself, through setGachaInfo.
        characterGachaView.getCharacterCategoryList(stagedCategories.empty() ? openCategories()
                                                                             : stagedCategories);
        characterGachaView.show();
        gearGachaView.hide();
    }
}

void MainMenuGachaPageUI::refreshContent() {
    if (curShop == GachaShop::gear)
        gearGachaView.refreshGachaItems();
    else
        characterGachaView.refreshDisplay();
}

}
