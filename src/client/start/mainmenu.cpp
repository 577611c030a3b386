#include "client/start/mainmenu.h"

#include "client/start/startupflowstate.h"
#include "flow/options.h"
#include "flow/panelflowstate.h"
#include "gameui/loading/loadingui.h"
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/services/mainbaseservices.h"
#include "platform/assets/assetmanager.h"

namespace Tavik {

static auto preloadAtlas() {
    OptionsController::instance().refreshQuality();
    std::vector<Future<Ptr<SpriteAtlas>>> atlases;
    for (auto* name : {"ATLAS_ChapterIcon", "ATLAS_CharacterIcon", "ATLAS_CharacterIcon_square",
                       "ATLAS_CommonIcon", "ATLAS_GearIcon", "ATLAS_GameItemBox", "ATLAS_PickUpIcon",
                       "ATLAS_MissionUI", "ATLAS_ShopProductIcon", "ATLAS_SkillIcon", "ATLAS_TeamUI"})
        atlases.push_back(AssetManager::loadAtlas(name));
    return futures::sequence(atlases);
}

void MainMenuGameFlowState::onEnter() {
    try {
        enter();
    } catch (const std::exception&) {
        giveUp(std::current_exception());
    }
}

void MainMenuGameFlowState::enter() {
    auto& gateway = PlayerDataGateway::getOrCreateInstance();
    PersistentServices::initializeServices(gateway);
    MainBaseServices::initializeServices(gateway);

    auto atlases = LoadingUI::instance().showWith("Loading_UILoad_SpriteAtlas", preloadAtlas());
    tryGetSharedDataAs("showTutorials", isShowTutorials);
    UIPanelController::instance().disallowBack = isShowTutorials;
    atlases.onFailure(giveUp);
}

}
