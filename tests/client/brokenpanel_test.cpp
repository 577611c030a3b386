// A panel of the main menu whose file has a mistake.
#include <gmock/gmock.h>

#include "players/game.h"
#include "runtime/assets/assets.h"
#include "support/gameassets.h"
#include "support/testfolder.h"

namespace Tavik {

// Fixture whose game starts from a copy of the assets in which one panel names an unknown
// component, so each test begins with the error dialog up and its retry button showing.
struct BrokenPanel : testing::Test {
    static constexpr auto FILE = "UI/MainBase/Popup/ChapterSelectionFSPopUp.tree.json";
    static constexpr auto DIALOG = "ErrorConfirmationUI", POPUP = "ChapterSelectionFSPopUp";

    struct Files : TestFolder {
        Files() {
            // The copy keeps the shared assets untouched; the root is switched only once the
            // mistake is in place.
            std::filesystem::copy(gameAssets(), path, std::filesystem::copy_options::recursive);
            write(FILE, R"({"kids": [{"name": "title", "Lable": {}}]})");
            Assets::setRoot(path);
        }
    };

    BrokenPanel() {
        game.log.allow(POPUP);
        game.launch();
        game.waitUntilShown(DIALOG, "retryButton", 20);
    }
    void waitForTheHomePage() {
        game.waitForPage(GameStateID::UI_Main_Home);
        game.closePopups();
    }

    // Must stay above game: the root is then set before the game is built, and the folder outlives
    // it.
    Files files;
    Game game;
};

TEST_F(BrokenPanel, IsNamedAndComesOnceItIsMended) {
    EXPECT_THAT(game.text(DIALOG, "text"), testing::HasSubstr(POPUP));
    EXPECT_TRUE(game.log.has("there is no component Lable"));
    // Mends the file while the game waits. The broken one is still there, so without
    // overwrite_existing the copy would throw.
    std::filesystem::copy(gameAssets() + "/" + FILE, files.path / FILE,
                          std::filesystem::copy_options::overwrite_existing);
    game.tap(DIALOG, "retryButton");
    waitForTheHomePage();
    EXPECT_TRUE(game.find(POPUP));
}

TEST_F(BrokenPanel, MayBeLeftOutWhereTryingAgainHasNotHelped) {
    EXPECT_FALSE(game.isShown(DIALOG, "ignoreButton"));
    // The ignore button is absent at first and comes only after a retry has failed.
    game.tap(DIALOG, "retryButton");
    game.tap(DIALOG, "ignoreButton");
    waitForTheHomePage();
    game.tap("HomePage", "UIE_Button_Chapter");
    EXPECT_FALSE(game.find(POPUP));
    game.openPage("Shop");
    game.openPage("Home");
    EXPECT_TRUE(game.canTap("HomePage", "UIE_Button_Chapter"));
}

}
