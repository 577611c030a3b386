#include "client/catalogue.h"
#include "client/errors/errorconfirmationui.h"
#include "client/updates/appupdateconfirmationui.h"
#include "gameui/loading/miniloadingui.h"
#include "screens/bars/energyrefillpopup.h"
#include "screens/bars/navigationbar.h"
#include "screens/bars/topbar.h"
#include "screens/debug/debugpage.h"
#include "screens/home/chapterpicker.h"
#include "screens/home/homepage.h"
#include "ui/panel/registry.h"

namespace Tavik {

List<std::pair<std::string, UIPanelElement*>> builtInPanels() {
    return {
        {"LocalUI/AppUpdateConfirmationUI", &AppUpdateConfirmationUI::instance()},
        {ErrorConfirmationUI::PATH, &ErrorConfirmationUI::instance()},
        {"LocalUI/MiniLoadingUI", &MiniLoadingUI::instance()},
    };
}

// Its group is the second part of its path.
template <class Panel> static void add(const std::string& path) {
    UIPanelElementManager::register_<Panel>(splitText(path, '/')[1], path);
}

void registerGamePanels() {
    // ---- What all screens share

    // ---- A run

    // ---- The bars and the home page
    add<TopBarUIElement>("UI/MainBase/Bar/TopBar");
    add<NavigationTutorialBarElement>("UI/MainBase/Bar/NavigationBar");
    add<NavigationBarElement>("UI/MainBase/Bar/NavigationBar");
    add<EnergyRefillPopup>("UI/MainBase/Popup/RechargePopupUI");
    add<MainMenuHomePageUI>("UI/MainBase/HomePage");
    add<ChapterSelectionFSPopUp>("UI/MainBase/Popup/ChapterSelectionFSPopUp");
    add<MainMenuDebugPageUI>("UI/MainBase/DebugPage");

    // ---- Team, heroes and inventory

    // ---- Gear

    // ---- Gacha

    // ---- Shop and offers

    // ---- Missions, calendars, patrols and talents
}

}
