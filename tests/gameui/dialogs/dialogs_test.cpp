// The dialogs that all screens share, worked as a player does.
#include "flow/input/inputsystemmanager.h"
#include "gameui/loading/loadingui.h"
#include "gameui/notices/compactmessagepopup.h"
#include "gameui/rewards/itempopups.h"
#include "gameui/rewards/itemrequestpopup.h"
#include "gameui/sharedscreens.h"
#include "gameui/tooltips/tooltipui.h"
#include "mainbase/services/mainbasescreens.h"
#include "runtime/draw/output/screen.h"
#include "ui/dialogs/choosequalitypopup.h"
#include "ui/dialogs/confirmpopup.h"
#include "ui/dialogs/messagepopupui.h"
#include "ui/dialogs/spotlight.h"
#include "ui/dialogs/toast.h"
#include "ui/panel/registry.h"

namespace Tavik::test {

using testing::ElementsAre, testing::UnorderedElementsAre;
constexpr auto QUESTION = ConfirmPopupPanelUI::PATH, TOAST = QuickShowMessagePopupUI::PATH;
constexpr auto STRIP = CompactMessagePopup::PATH;

struct Dialogs : SharedScreens {
    // A page behind the dialogs, with a button in its middle and one in its upper left corner.
    Dialogs() {
        button.setLeftClick([this] { ++clicks; });
        // Order -1 sorts the page's canvas below canvases of order 0 and above, so a dialog that
        // is still open covers the buttons.
        game.show(
            R"({"use": "UI/Kit/Page", "ZephScope": {}, "Canvas": {"overridesSorting": true, "order": -1}, "kids": [
            {"use": "UI/Kit/BlueButton", "name": "button", "box": ["middle", 0, 0, 200, 100]},
            {"use": "UI/Kit/BlueButton", "name": "corner", "box": [10, 10, 100, 100]}]})",
            page);
    }
    // The awaited panels are bound one by one before the loading panel is hidden, so that the
    // group is usable once the page is free again.
    void loadMainBase() {
        for (auto& panel : await(UIPanelElementManager::preloadUIPanelElementByGroup("MainBase")))
            panel.bind();
        LoadingUI::instance().hidePanel();
    }
    // The wait lets a dialog finish opening. The point is in the middle near the lower edge, as y
    // grows upwards, and lies on the veil beside the dialog's card.
    void tapBeside() {
        game.pass(0.3);
        game.tapAt({360, 40});
    }
    // Taps the page's own button: the count rises only if no dialog catches the tap. It compares
    // with the count before, so a test can call it repeatedly.
    void expectNothingInTheWay() {
        int before = clicks;
        game.tap("View", "button");
        EXPECT_EQ(clicks, before + 1);
    }

    ConfirmPopupPanelUI& questions = ConfirmPopupPanelUI::instance();
    UIElement page;
    // Built from page, so page has to be declared before it.
    ButtonElement button{page, "button"};
    int clicks = 0;
};

TEST_F(Dialogs, StackedQuestionsToastsAndABurstOfMessagesAllEndAlsoAcrossAReloadOfTheirGroup) {
    game.log.allow("Loading_UILoad_UI");
    // Fetched before the group is first loaded and used in both rounds. The check on the address
    // below shows that removing and reloading the group keeps the same panel object.
    auto& strip = UIPanelElementManager::getPopupPanel<CompactMessagePopup>("MainBase");
    for (int round = 0; round < 2; ++round) {
        loadMainBase();
        game.step(2);
        EXPECT_THAT(game.texts(STRIP), ElementsAre());
        auto first = questions.inquire(
            {"What your band has found so far comes home with you. The stage stays unfinished.",
             ConfirmPopupType::normal, "Leave the run?", "Go home", "Stay"});
        // Asked while the first question is open, so it lies on top and has to be answered first.
        // Without arguments it uses the default texts that are checked below.
        auto second = questions.inquire();
        std::vector<std::string> ended;
        // The toasts queue up, so the later two wait for the one before. The text is captured by
        // copy because the callback runs after this loop has ended.
        for (std::string text : {"Not enough gems", "two", "three"})
            QuickShowMessagePopupUI::instance().show(text, 1).onSuccess(
                [&, text](auto&) { ended.push_back(text); });

        game.pass(0.3);
        EXPECT_THAT(game.texts(QUESTION), ElementsAre("Confirm", "Are you sure?", "Cancel", "Confirm"));
        // Cancelling settles only the upper question, with false; the first one then comes back
        // and is still open.
        game.tap(QUESTION, "cancelButton");
        EXPECT_FALSE(second.value());
        EXPECT_FALSE(first.isCompleted());
        game.pass(0.3);
        EXPECT_EQ(game.text(TOAST), "Not enough gems");
        game.tap(QUESTION, "=Go home");
        EXPECT_TRUE(first.value());

        EXPECT_EQ(&CompactMessagePopup::show("MainBase", GameStateID::UI_Main_Home), &strip);
        // The strip holds five messages, so the sixth pushes out the oldest, "1".
        for (auto* text : {"1", "2", "3", "4", "5", "6"}) strip.showMessage(text);
        game.pass(0.4);
        EXPECT_THAT(game.texts(STRIP), ElementsAre("2", "3", "4", "5", "6"));
        expectNothingInTheWay();
        // Waiting for the toast to switch off means the whole queue has run, so the order in which
        // the three ended can be checked.
        game.waitFor([] { return !QuickShowMessagePopupUI::instance().enabled(); });
        EXPECT_THAT(ended, ElementsAre("Not enough gems", "two", "three"));
        EXPECT_THAT(game.texts(STRIP), ElementsAre());
        EXPECT_FALSE(questions.enabled());

        // The message is still on show when its group is removed. Neither the strip nor an
        // unfinished animation may block the page afterwards or disturb the next round.
        strip.showMessage("cut short");
        await(UIPanelElementManager::removeUIPanelElementByGroup("MainBase"));
        expectNothingInTheWay();
    }
}

TEST_F(Dialogs, AWarningHasOneAnswerAndTheVeilAnswersOnlyWhereItMay) {
    // The empty last text leaves out the cancel button. Nothing forbids an answer through the veil
    // here, so a tap beside the card counts as false.
    auto usual = questions.inquire({"Sell it?", ConfirmPopupType::normal, {}, {}, ""});
    // A warning has no cancel button even though "No" is given, and the final false keeps the veil
    // from answering. It lies on top of the usual question, which returns once the warning is
    // confirmed.
    auto warning =
        questions.inquire({"Your bag is full.", ConfirmPopupType::warning, "Careful", {}, "No", false});
    tapBeside();
    EXPECT_FALSE(warning.isCompleted());
    EXPECT_TRUE(game.isShown(QUESTION, "warningPart") && !game.isShown(QUESTION, "cancelButton"));
    game.tap(QUESTION, "confirmButton");
    EXPECT_FALSE(game.isShown(QUESTION, "warningPart") || game.isShown(QUESTION, "cancelButton"));
    tapBeside();
    EXPECT_FALSE(usual.value());
}

TEST_F(Dialogs, ServicesSpeakThroughTheStripAndTheToast) {
    MainBaseScreens::current().showSystemMessage(VoPurchase::MessageType::OutOfStamina);
    // None must add no line, so the strip below holds just the text for the missing stamina.
    MainBaseScreens::current().showSystemMessage(VoPurchase::MessageType::None);
    MainBaseScreens::current().showToast("Hello", 0.5f);
    game.pass(0.5);
    EXPECT_THAT(game.texts(STRIP), ElementsAre(LocalizationKey{"msg_OutOfStamina"}.localized()));
    EXPECT_EQ(game.text(TOAST), "Hello");

    // A group name made of a space counts as blank: the call logs this and returns false instead
    // of showing the message.
    game.log.expect("StateGroup Name is not assigned null or empty");
    EXPECT_FALSE(CompactMessagePopup::showSystemMessage(VoPurchase::MessageType::OutOfStamina, " "));
}

TEST_F(Dialogs, TheSpotlightLetsOnlyItsTargetBeTapped) {
    auto answer = questions.inquire();
    game.pass(0.3);
    auto& spotlight = InvertMaskPanel::instance();
    // The hole is over the page's corner button, so the question's own button is out of reach
    // although the question is open. With true as the last argument the arrow stands below the
    // target, with false above it.
    spotlight.aimAtTarget(game.at("View", "corner").rectTransform(), true, true);
    game.pass(0.3);
    EXPECT_FALSE(game.canTap(QUESTION, "confirmButton"));
    EXPECT_LT(game.rect(InvertMaskPanel::PATH, "arrow").center().y, game.rect("View", "corner").y);

    spotlight.aimAtTarget(questions.confirmButton.rectTransform, true, false);
    game.pass(0.3);
    EXPECT_GT(game.rect(InvertMaskPanel::PATH, "arrow").y, game.rect(QUESTION, "confirmButton").center().y);
    EXPECT_FALSE(game.canTap(QUESTION, "cancelButton"));
    game.tap(QUESTION, "confirmButton");
    EXPECT_TRUE(answer.value());
    // The mask lets through nothing but its target, so it has to go before the page's button can
    // be tapped.
    spotlight.hidePanel();
    expectNothingInTheWay();
}

TEST_F(Dialogs, TheQualityPopupAnswersWithTheChosenOption) {
    auto& popup = ChooseQualityPopupUI::instance();
    auto chosen = popup.enquire({{"Low", "Middle", "High"}, "OK"});
    // Without the third field set to true the veil gives no answer, and the popup stays open for
    // the choice.
    tapBeside();
    game.choose(popup.PATH, "dropdown", "High");
    game.tap(popup.PATH, "=OK");
    // The answer is the index of the option counted from 0, so "High" is 2. The next popup begins
    // at 0 again and does not keep this choice.
    EXPECT_EQ(chosen.value(), 2);

    chosen = popup.enquire({{"Only"}, "OK"});
    game.tap(popup.PATH, "=OK");
    EXPECT_EQ(chosen.value(), 0);
    // Here the veil may close the popup; -1 tells that apart from a real choice.
    chosen = popup.enquire({{"Only"}, "OK", true});
    tapBeside();
    EXPECT_EQ(chosen.value(), -1);
}

TEST_F(Dialogs, InAWideWindowATapBesideTheGameIsOneOnTheShade) {
    Screen::openHidden(1920, 1040);
    auto& popup = ChooseQualityPopupUI::instance();
    // Aims at the margin to the left of the upright game picture, which must behave like the shade
    // inside it: no answer at first, then -1 once the veil may close the popup.
    auto tapFarAside = [&] {
        game.pass(0.3);
        game.tapAt({100, 600});
    };
    auto chosen = popup.enquire({{"Only"}, "OK"});
    tapFarAside();
    EXPECT_FALSE(chosen.isCompleted());
    game.tap(popup.PATH, "=OK");
    chosen = popup.enquire({{"Only"}, "OK", true});
    tapFarAside();
    EXPECT_EQ(chosen.value(), -1);
}

TEST_F(Dialogs, AMessageAnswersWithTheResultOfItsButton) {
    using Color = ConfirmButtonElement::ColorState;
    auto& popup = MessagePopupUI::instance();
    auto answer = popup.enquire({.heading = "Go on?",
                                 .message = "A second life costs a gem.",
                                 .showCloseButton = true,
                                 .buttonSettings = {{.text = "No", .color = Color::gray},
                                                    {"1", "Common-icon-gem", {}, Color::purple, 7}},
                                 .theme = MessagePopupTheme::gold});
    // Closing by a tap outside is not allowed for this message, so the answer is still open for
    // the second button, whose settings carry the result 7.
    tapBeside();
    game.tap(popup.PATH, "buttons/1");
    EXPECT_EQ(answer.value().result, 7);

    // With allowTabToClose a tap on the veil answers too, with result 2. The close button is
    // hidden because showCloseButton was not set.
    answer = popup.enquire(
        {.heading = "", .message = "Done.", .allowTabToClose = true, .buttonSettings = {{"OK"}}});
    game.pass(0.3);
    EXPECT_EQ(game.count(popup.PATH, "buttons"), 1);
    EXPECT_FALSE(game.isShown(popup.PATH, "closeButton"));
    tapBeside();
    EXPECT_EQ(answer.value().result, 2);
}

TEST_F(Dialogs, AnItemRequestShowsItemsThenGear) {
    auto& popup = UIPanelElementManager::getPopupPanel<ItemRequestPopupUI>("Common");
    ItemRequestData request{"Hand over?",
                            "The smith asks for these.",
                            {"blueprint_chip", "ticket_gear"},
                            {{"a", "Core2", 7, 32}},
                            "Keep",
                            "keep",
                            "Give",
                            "give"};
    auto answer = popup.enquire(request);
    game.pass(0.4);
    // Items take the first places and gear follows: 0 is the chip, 1 the ticket and 2 the gear,
    // whose grade 32 gives a blue frame and whose level 7 is written with two digits.
    EXPECT_EQ(game.sprite(popup.PATH, "icons/1/itemIcon"), "ticket_gear");
    EXPECT_EQ(game.sprite(popup.PATH, "icons/2/gearFrame"), "box_Blue");
    EXPECT_EQ(game.text(popup.PATH, "icons/2/level"), "07 Lv");
    game.tap(popup.PATH, "=Give");
    EXPECT_EQ(answer.value(), "give");

    // An empty text removes that button. The close button answers "cancel", which is neither of
    // the two answers named in the request.
    request.rightButtonText = "";
    answer = popup.enquire(request);
    game.pass(0.3);
    EXPECT_EQ(game.count(popup.PATH, "buttons"), 1);
    game.tap(popup.PATH, "closeButton");
    EXPECT_EQ(answer.value(), "cancel");
}

TEST_F(Dialogs, ADescriptionStandsAboveItsThingOrBelowAndStaysOnTheScreen) {
    auto& popup =
        UIPanelElementManager::showPopupPanel<CompactItemDetailPopup>("MainBase", GameStateID::UI_Main_Home);
    popup.desc.setProperty("name", "Gloves plan");
    popup.desc.setProperty("description", "Raises the level of any gloves.");
    auto describe = [&](const char* thing) {
        // Setting the target again moves the open card; the five steps give the layout time to
        // settle before the card is measured.
        popup.desc.setProperty("targetTransform", Ref<RectTransform>(game.at("View", thing).rectTransform()));
        game.step(5);
        return game.rect(popup.PATH, "card");
    };
    // The screen is 720 by 1280. The button's top is at 640 + 50 = 690, and a gap of 24 puts the
    // card at 714. Its width of 440 centres it at x = 360 - 220 = 140.
    EXPECT_EQ(describe("button"), (Rect{140, 714, 440, 170}));
    // Above the corner button the card would start at 1270 + 24 = 1294, off the screen, so it goes
    // below: 1170 - 24 - 170 = 976. Centred it would start at 60 - 220 = -160, which is held at 0.
    EXPECT_EQ(describe("corner"), (Rect{0, 976, 440, 170}));
    EXPECT_EQ(game.rect(popup.PATH, "hole"), game.rect("View", "corner"));
    tapBeside();
    EXPECT_FALSE(popup.enabled());
}

TEST_F(Dialogs, AnyPressTakesTheTooltipAway) {
    // The manager reports plain presses in the menu state and not in a battle, so this has to be
    // set before a press can close the tooltip.
    InputSystemManager::instance().setInputSystemState(InputSystemState::MainMenu);
    // Replaced at once by the next call, which must also switch off the Detail element and not
    // leave two tooltips open.
    ToolTipUI::show({"Old", "", "", "", ToolTipStyle::Detail}, {});
    ToolTipUI::show({"Essence", "Lets a hero reach the next level. It is found in every run."},
                    {360, 700, 0});
    game.pass(0.4);
    EXPECT_FALSE(ToolTipUI::instance().UIE_RewardToolTip_Detail.enabled());
    EXPECT_EQ(game.text(ToolTipUI::PATH, "heading"), "Essence");
    EXPECT_NEAR(game.rect(ToolTipUI::PATH, "card").y, 724, 1);

    game.log.expect("Unable to find ToolTipElement of 5");
    // A style without an element is logged, and the tooltip already on show stays as it is.
    ToolTipUI::show({"", "", "", "", ToolTipStyle(5)}, {});
    EXPECT_EQ(game.text(ToolTipUI::PATH, "heading"), "Essence");
    // The press that closes the tooltip also reaches the button beneath it, so the player needs no
    // second tap.
    expectNothingInTheWay();
    EXPECT_FALSE(ToolTipUI::instance().enabled());
}

TEST_F(Dialogs, AnAnchorOpensTheTooltipAtItsPlaceEachTimeItIsAsked) {
    InputSystemManager::instance().setInputSystemState(InputSystemState::MainMenu);
    UIElement card;
    ToolTipAnchorElement anchor{card, "anchor"};
    game.show(R"({"box": "fill", "ZephScope": {}, "kids": [
        {"name": "anchor", "box": ["bottom", 40, 500], "ZephNamespaceScope": {}, "ViewToolTipAnchorBinder": {}}]})",
              card);
    // The second turn shows that the same anchor works again after its tooltip was closed.
    for (auto* heading : {"Gold", "Gems"}) {
        EXPECT_FALSE(game.isShown(ToolTipUI::PATH, "card"));
        anchor.setProperty("toolTipShow", ToolTipRequest{heading, "Buys things."});
        game.pass(0.4);
        EXPECT_EQ(game.text(ToolTipUI::PATH, "heading"), heading);
        Rect tip = game.rect(ToolTipUI::PATH, "card");
        // The anchor is 40 right of the middle, so the centre is 360 + 40 = 400, and the card
        // stands 24 above it: 500 + 24 = 524.
        EXPECT_NEAR(tip.center().x, 400, 1);
        EXPECT_NEAR(tip.y, 524, 1);
        // Pressing an empty spot closes the tip, which the first check of the next turn relies on.
        game.tapAt({700, 10});
    }
}

}
