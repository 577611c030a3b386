// The panel of docs/screens.md. Its view is read from that page, and its code must stand there as it does
// here.
#include <gmock/gmock.h>

#include "platform/assets/assetmanager.h"
#include "support/gameassets.h"
#include "support/testfolder.h"
#include "tour/tour.h"
#include "ui/element/sequence.h"
#include "ui/panel/animatedpopup.h"
#include "ui/panel/registry.h"
#include "ui/panel/uiroot.h"

namespace Tavik::example {

// Fill it with addGift, then show it. Both buttons hide it, but only `claim` tells the listeners
// of `claimed`, so closing it is not taken for a claim.
struct GiftPopup : AnimatedPopupPanelElement {
    // The state of a card is its grade, such as "Green", by which the view chooses its look.
    struct Card : StateControlElement<std::string> {
        SpriteElement icon{*this, "icon"};
    };
    // The names in quotes are those by which the view finds its elements, so a change here needs
    // the same change in the page's tree.
    StaticUISequence<Card> gifts{*this, "gifts"};
    ButtonElement claim{*this, "claim"}, close{*this, "closeButton"};
    VoEvent<> claimed;

    GiftPopup() {
        close.setLeftClick([this] { hidePanel(); });
        claim.setLeftClick([this] {
            // Hiding comes first, so a listener that opens something else finds this popup already
            // on its way out.
            hidePanel();
            claimed.fire();
        });
    }

    // Adds one card behind those that are there. Nothing here takes the earlier ones away.
    void addGift(const std::string& sprite, const std::string& grade, int count) {
        Card& card = gifts.addElement();
        card.icon.setSpriteName(sprite);
        card.setCurrentState(grade);
        card.setProperty("count", toText(count));
    }
};

static void gifts(Tour& tour) {
    tour.start();
    auto& popup = UIPanelElementManager::getPopupPanel<GiftPopup>("Common");
    popup.addGift("Atlas/ATLAS_CommonIcon[Common-icon-coin]", "Green", 500);
    popup.addGift("Atlas/ATLAS_CommonIcon[Common-icon-gem]", "Purple", 20);
    popup.showPanel();
    tour.look("two");

    // The popup leaves with an animation, so the stop waits for its end instead of expecting it
    // gone after the tap.
    tour.tap("GiftPopup", "claim");
    tour.waitUntilGone("GiftPopup");
}

// Reads from the folder above the game's own assets and not from the current root, which NewPanel
// moves to a copy.
static std::string projectFile(const std::string& path) {
    return runtime::AssetFile{{}, {}, gameAssets() + "/../" + path}.text();
}

// Returns the text between each "```language" line and the next fence, in the order of the page.
// `at` is moved behind the opening before the text is cut, so the next search cannot find the same
// block again. A language that the page does not use gives an empty list.
static std::vector<std::string> blocksOfThePage(const std::string& language) {
    std::string page = projectFile("docs/screens.md"), opening = "```" + language + "\n";
    std::vector<std::string> blocks;
    for (auto at = page.find(opening); at != page.npos; at = page.find(opening, at)) {
        at += opening.size();
        blocks.push_back(page.substr(at, page.find("```", at) - at));
    }
    return blocks;
}

// The game's files, and the new panel among them.
struct NewPanel : testing::Test {
    // The copy comes first and the new tree is written into it, so the game's own folder stays as
    // it is. The tree is the first json block of the page; without one, `at(0)` throws and the
    // tests fail here. The root is set when the files are in place.
    NewPanel() {
        std::filesystem::copy(gameAssets(), assets.path, std::filesystem::copy_options::recursive);
        assets.write("UI/Common/GiftPopup.tree.json", blocksOfThePage("json").at(0));
        Assets::setRoot(assets.path);
        UIPanelElementManager::register_<GiftPopup>("Common", "UI/Common/GiftPopup");
    }
    TestFolder assets;
};

TEST_F(NewPanel, PassesItsStop) {
    EXPECT_THAT(Tour::visit({"gifts", gifts, {"GiftPopup"}}, "German"), testing::IsEmpty());
}

TEST_F(NewPanel, TellsThatItsGiftsAreClaimed) {
    Game game;
    game.start();
    auto& popup = UIPanelElementManager::getPopupPanel<GiftPopup>("Common");
    int claims = 0;
    Registration listening = popup.claimed.register_([&] { ++claims; });
    popup.addGift("Atlas/ATLAS_CommonIcon[Common-icon-coin]", "Green", 500);
    popup.showPanel();
    // Gives the popup time to open before its text is read and its button tapped.
    game.pass(1);
    EXPECT_EQ(game.text("GiftPopup", "gifts/0"), "500");
    game.tap("GiftPopup", "claim");
    EXPECT_EQ(claims, 1);
}

TEST_F(NewPanel, WithAMistakeItIsRefusedAndTheGameGoesOn) {
    // Each pair is what goes wrong in the child "kid" and what the log must say about it. The last
    // one names its own file, "UI/Bad4", so it has to stay at index 4.
    const std::pair<const char*, const char*> mistakes[] = {
        {R"("Lable": {})", "there is no component Lable"},
        {R"("Label": {"txet": ""})", R"(no field "txet")"},
        {R"("Image": {"sprite": "UI/Kit[dusc]"})", "UI/Kit[dusc]"},
        {R"("use": "UI/Kit/GoldButon")", R"(there is no tree "UI/Kit/GoldButon")"},
        {R"("use": "UI/Bad4")", "is part of itself"},
    };
    auto pathOf = [](int i) { return "UI/Bad" + toText(i); };
    // The first round writes UI/Bad0.tree.json with {"kids": [{"name": "kid", "Lable": {}}]}.
    for (int i = 0; i < std::ssize(mistakes); ++i)
        assets.write(pathOf(i) + ".tree.json",
                     std::string(R"({"kids": [{"name": "kid", )") + mistakes[i].first + "}]}");
    Assets::setRoot(assets.path);
    Game game;
    AssetManager::initialize();

    // The refusals are logged as errors that this test wants. Each of them names its file and so
    // contains this text.
    game.log.allow("UI/Bad");
    for (int i = 0; i < std::ssize(mistakes); ++i) {
        auto view = UIRoot::instance().getPanelFuture(pathOf(i), true);
        game.step(3);
        EXPECT_TRUE(view.isFailure());
        // The line must lead to the spot: first the file, then the path of the node in it, as in
        // "UI/Bad0.tree.json: Bad0/kid: ".
        EXPECT_TRUE(game.log.has(formatText("UI/Bad{0}.tree.json: Bad{0}/kid: ", i))) << i;
        EXPECT_TRUE(game.log.has(mistakes[i].second)) << i;
    }
    // After five refusals a panel of the kit must still open.
    UIRoot::instance().getPanelFuture("UI/Kit/Popup", true);
    game.waitUntilShown("Popup", "closeButton");
}

// Blanks and line breaks are left out on both sides, as the page may indent and wrap differently.
// Apart from them each cpp block must stand in this file letter by letter, comments included, so a
// change to the quoted code belongs in both places.
TEST(ScreensPage, ShowsTheCodeThatIsTested) {
    auto withoutBlanks = [](std::string text) {
        // isspace is undefined for negative values, which a plain char may give for letters beyond
        // ASCII.
        std::erase_if(text, [](unsigned char letter) { return std::isspace(letter); });
        return text;
    };
    std::string tested = withoutBlanks(projectFile("tests/tools/newpanel_test.cpp"));
    for (auto& block : blocksOfThePage("cpp"))
        EXPECT_NE(tested.find(withoutBlanks(block)), tested.npos) << block;
}

}
