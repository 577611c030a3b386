#include "client/catalogue.h"
#include "client/errors/errorconfirmationui.h"
#include "client/updates/appupdateconfirmationui.h"
#include "gameui/loading/miniloadingui.h"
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

    // ---- Team, heroes and inventory

    // ---- Gear

    // ---- Gacha

    // ---- Shop and offers

    // ---- Missions, calendars, patrols and talents
}

}
