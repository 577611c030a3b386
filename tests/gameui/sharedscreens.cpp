/*
 * Builds the surroundings a screen test needs before its body runs: tables, language, atlases,
 * local panels, then the services on a save. The constructor does this in a fixed order and waits
 * for each asynchronous load with await, so a test starts with everything loaded. Afterwards
 * showPart puts a single element on the screen.
 */
#include "gameui/sharedscreens.h"

#include "client/catalogue.h"
#include "data/table/configdataloader.h"
#include "data/table/sources/binaryrecordserializer.h"
#include "gameui/loading/loadingui.h"
#include "gameui/notices/mainbasenotices.h"
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/services/mainbaseservices.h"
#include "platform/assets/assetmanager.h"
#include "ui/panel/uiroot.h"
#include "ui/text/languagemanager.h"

namespace Tavik::test {

namespace {

struct OnlyNotices : MainBaseNotices {
    // Calling onHidden at once tells the caller that the popup is already closed, so whatever it
    // does next goes on without anybody pressing a button.
    void showDailyLogin(const LoginCalendar&, Callback<> onHidden) override { onHidden(); }
    void showNewbieLogin(const LoginCalendar&, Callback<> onHidden) override { onHidden(); }
    void showNewbieMissionPopup(Callback<> onHidden) override { onHidden(); }
    void routeToDungeon(Ptr<DungeonPrepareParam>) override {}
};

void loadTables() {
    auto files = makePtr<ByteConfigInfoSource>(folderContent(ByteConfigDataHelper::defaultByteRoot()),
                                               makePtr<BinaryRecordSerializer>());
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte, files);
    ConfigDataLoader::instance().loadConfigInfo(sources).value();
}

}

SharedScreens::SharedScreens() {
    game.settings.develop = false;
    AssetManager::initialize();
    loadTables();
    await(*LanguageManager::loadSettingsAsync());
    LanguageManager::setLanguage("English");
    for (auto* atlas : {"ATLAS_CommonIcon", "ATLAS_GearIcon", "ATLAS_GameItemBox", "ATLAS_ShopProductIcon",
                        "ATLAS_MissionUI"})
        await(AssetManager::loadAtlas(atlas));

    auto panels = builtInPanels();
    panels.emplace_back("LocalUI/LoadingUI", &LoadingUI::instance());
    for (auto& [path, panel] : panels) {
        auto view = UIRoot::instance().loadLocalPanel(path, false);
        // The panel is attached before the wait, while its view may still be loading; the wait
        // then finishes one panel before the next begins.
        UIRoot::instance().attachUI(path, *panel, true);
        await(view);
    }
    UIPanelElementManager::setLoadingScreen(&LoadingUI::instance());
    registerGamePanels();

    MainBaseScreens::setCurrent(makePtr<OnlyNotices>());
    auto& gateway = PlayerDataGateway::getOrCreateInstance();
    PersistentServices::initializeServices(gateway);
    MainBaseServices::initializeServices(gateway);
}

// The services are registered globally, not in the fixture, so they have to be taken out before
// the next fixture registers its own.
SharedScreens::~SharedScreens() { MainBaseServices::unregisterServices(); }

void SharedScreens::showPart(const std::string& part, const UIElement& element, const std::string& more) {
    // The pieces join into one JSON object. With the part "Box" and an empty more it ends in
    // "ZephScope": {}}, so more must be empty or begin with a comma, followed by further members.
    game.show(
        R"({"use": "UI/Parts/)" + part + R"(", "ZephNamespaceScope": null, "ZephScope": {})" + more + "}",
        element);
    game.step(3);
}

}
