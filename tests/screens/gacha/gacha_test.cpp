/*
 * Plays the draw page from the first tap to the last card: question, payment, chest, greeting of
 * the heroes and the list of results, for heroes and for gear. Most tests tap through the real
 * screens and then compare gems and draw counts with the service, with expected prices and
 * guarantees read from the banner data rather than written down here. Others skip the payment:
 * they put a made-up result on the popup or show a single button alone. Many taps are made
 * impatiently, so that a doubled draw or payment would show up in the totals.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/rewards/rewardboxinfo.h"
#include "flow/gamestatemachine.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/banners.h"
#include "players/game.h"
#include "players/riches.h"
#include "runtime/audio/audio.h"
#include "runtime/canvas/label.h"
#include "runtime/time/clock.h"
#include "screens/gacha/gachastate.h"
#include "screens/gacha/resultpopup.h"
#include "screens/impatience.h"

namespace Tavik {

using testing::ElementsAre, testing::HasSubstr;

// Starts a game and opens the draw page with the hero banners in front. The constants are the
// names under which screens and their parts are looked up.
struct GachaScreens : testing::Test {
    static constexpr auto PAGE = "GachaPage", RATES = "GachaDetailPopUI",
                          RESULT = "GachaCharacterResultPopup", QUESTION = "ConfirmPopupUI",
                          REWARDS = "RewardsConfirmPopup", ADVERT = "AdvertStandInUI";
    static constexpr auto HEROES = "gacha_character_1", GEAR = "gacha_gear_1";
    static constexpr auto ONE = "gachaPurchaseButton_0", TEN = "gachaPurchaseButton_1",
                          AGAIN = "UI_common_popup_button";
    Game game;
    GachaScreens() {
        game.start();
        game.openPage("Gacha");
    }

    static const VoGachaInfo& banner(const std::string& id) { return *VoGachaInfo::manager().get(id); }
    static GachaRecord record(const std::string& id) {
        return MainBaseServices::getService<GachaService>().getGachaRecord(id);
    }
    // In gems, which are the last cost of each way to draw.
    static int price(const std::string& id, int option) {
        // Option 0 is the single draw and option 1 the draw of ten, in the order of the banner's
        // data and of the page's buttons.
        return banner(id).gachaCostInfos[option].gachaProductCostInfos().back().priceAsInt();
    }
    // The full number of draws of a guarantee, as a player sees it who has not drawn yet.
    static int sureIn(const std::string& id, int pool) {
        return banner(id).guaranteePools[pool].triggerDrawCount;
    }
    static int draws(const std::string& id) { return record(id).totalDrawCount; }
    static std::int64_t gems() { return MainBaseServices::wallet().getTotalDiamondCurrency(); }
    // Riches::gems takes a change, so the target is turned into a difference from the present
    // amount, which may be negative.
    static void haveGems(int amount) { Riches::gems(amount - int(gems())); }
    static GachaCharacterResultPopup& result() { return menuPopup<GachaCharacterResultPopup>(); }

    void waitForAdvert() { game.pass(2); }  // each takes a moment to load
    // Waits until the question has gone, so that the next tap cannot land on it.
    void answer(const char* button) {
        tapImpatiently(game, QUESTION, button);
        game.waitUntilGone(QUESTION);
    }
    // The names of those who step out of the light, a rare one with an "S".
    List<std::string> greetHeroes() {
        List<std::string> names;
        game.waitUntilGone(RESULT, "GachaAnimUI");
        // Needs a result that is already on its way. Each turn handles one hero, and confirming
        // leads on to the next or ends the revealing; a draw without heroes gives an empty list.
        while (result().isRevealing()) {
            // Rare and common heroes have scenes of their own, and the enabled one tells which
            // name and which button to use.
            bool isRare = result().newGachaSpecialCharacter.enabled();
            std::string scene = isRare ? "GachaNewSpecialCharacter" : "GachaNewNormalCharacter";
            game.waitUntilShown(RESULT, scene + "/name");
            // While heroes are still being greeted, there must be no way to close the popup past
            // them.
            EXPECT_FALSE(game.isShown(RESULT, "button_close"));
            names.push_back(game.text(RESULT, scene + "/name"));
            game.tap(RESULT, scene + "/UIE_Button_Confirm");
        }
        return names;
    }
    // Hands a result straight to the popup without asking the service for a draw, so tests can
    // choose the rewards. The request tells the popup which banner and cost the offer to draw
    // again belongs to.
    void stageDraw(const List<std::string>& rewards, const GachaPurchaseRequest& request) {
        GachaService::GachaResult drawn;
        for (auto& reward : rewards)
            drawn.rewards.push_back(makePtr<RewardInfo>(*RewardInfo::fromText(reward)));
        GachaCharacterResultPopup::show(MAIN_BASE, GameStateID::UI_Main_Gacha).showResult(drawn, request);
    }
};

TEST_F(GachaScreens, TenHeroesArePaidOnceGreetedOneByOneAndCanBeDrawnAgain) {
    // Enough for two draws of ten with 20 gems over, so a third one must be refused.
    const int cost = price(HEROES, 1), purse = 2 * cost + 20;
    haveGems(purse);
    EXPECT_EQ(game.text(PAGE, TEN), formatText("OPEN X10 {0}", cost));
    EXPECT_THAT(game.text(PAGE, "gachaGuaranteeCounts"),
                HasSubstr(formatText("friend: {0}", sureIn(HEROES, 0))));
    // First the way back: cancelling the question must leave the purse untouched, however often
    // the button was tapped.
    tapImpatiently(game, PAGE, TEN);
    answer("cancelButton");
    EXPECT_EQ(gems(), purse);

    int endings = 0;
    auto counting = result().cutsceneFinishEvent().register_([&] { ++endings; });
    for (int round = 1; round <= 2; ++round) {
        // The first round starts from the page and the second from the button on the result, so
        // both ways are checked against the same totals.
        round == 1 ? tapImpatiently(game, PAGE, TEN) : tapImpatiently(game, RESULT, AGAIN);
        answer("confirmButton");
        auto names = greetHeroes();
        ASSERT_EQ(names.size(), 10);
        game.pass(1);
        // The cards must stand in the order of the greetings. A greeted name may carry an extra
        // "S", so the card's name has to be contained in it, not equal to it.
        for (int i = 0; i < 10; ++i)
            EXPECT_THAT(names[i], HasSubstr(game.text(RESULT, formatText("10draw/{0}/card/name", i))));
        // After round 1 there are cost + 20 gems left, after round 2 just 20. A tap that counted
        // twice would break this and the draw count below.
        EXPECT_EQ(gems(), purse - cost * round);
        EXPECT_EQ(draws(HEROES), 10 * round);
        // The end of the scene is told once for each draw, also when the same popup plays again.
        EXPECT_EQ(endings, round);
        EXPECT_TRUE(result().resultCloseBtnTransform());
    }

    // A refusal leaves the button alive.
    for (int attempt = 0; attempt < 2; ++attempt) {
        // With 20 gems left the question still comes, and the refusal follows after confirming.
        // The second attempt shows that the button works again after the first.
        game.tap(RESULT, AGAIN);
        answer("confirmButton");
        EXPECT_THAT(game.text("CompactMessagePopup"), HasSubstr("gems"));
    }
    EXPECT_EQ(draws(HEROES), 20);

    game.tap(RESULT, "button_close");
    // Closing must take the popup off the stack and not just hide it.
    EXPECT_EQ(std::ranges::count(PopupPanelElement::popupUIStack(), &result()), 0);
    // Asks the banner's own rule how many draws remain for this record, so the page must have
    // counted the twenty draws and not show its first number.
    int left = banner(HEROES).guaranteePools[0].getGuaranteeTriggerStep(record(HEROES), 0);
    EXPECT_THAT(game.text(PAGE, "gachaGuaranteeCounts"), HasSubstr(formatText("friend: {0}", left)));
    EXPECT_EQ(game.text(PAGE, "gachaCurrencyList"), "20 20");
}

TEST_F(GachaScreens, ARestartTakesAQuestionAlongThatHasOnlyJustCome) {
    Riches::gems(100'000);
    game.tap(PAGE, TEN);
    // Restarts right after the tap, while the question is still arriving. If it outlived the
    // restart, it would lie over the new home page.
    GameStateMachine::instance().restartGame();
    game.waitForPage(GameStateID::UI_Main_Home);
    game.waitUntilGone(QUESTION);
}

TEST_F(GachaScreens, TheChestIsHeardToBurstOnlyWhenItDoesAlsoTheSecondTime) {
    haveGems(1100);
    for (int round = 1; round <= 2; ++round) {
        round == 1 ? tapImpatiently(game, PAGE, TEN) : tapImpatiently(game, RESULT, AGAIN);
        std::vector<std::string> heard;
        // From here on the names of played sounds are added to this list. Recording is switched
        // off again before the list goes out of scope, as the recorder holds a pointer to it.
        runtime::Audio::record(&heard);
        answer("confirmButton");
        game.pass(0.5);
        runtime::Audio::record(nullptr);
        // Drops the sounds of buttons and pages, so that just those of the draw are compared.
        std::erase_if(heard, [](auto& name) { return !name.starts_with("Sounds/Gacha/"); });
        // Half a second after confirming, the chest may only rattle; a burst that came too early
        // would be a second entry. Round 2 checks that nothing of the first opening is left
        // behind.
        EXPECT_THAT(heard, testing::ElementsAre("Sounds/Gacha/Rattle")) << round;
        greetHeroes();
        game.pass(1);
    }
}

TEST_F(GachaScreens, EachAdvertGivesOneHeroUnaskedAndTheDotsGoWithTheLast) {
    // Looks at both red dots together, on the advert button and on the navigation bar, since they
    // must come and go as one.
    auto hasDots = [&] {
        return std::pair(game.isShown(PAGE, "adButton/dotIconRed"),
                         game.isShown("NavigationBar", "UIE_Button_ToGacha/dotIconRed"));
    };
    auto before = gems();
    waitForAdvert();
    game.tap(PAGE, "adButton");
    game.tap(ADVERT, "closeButton");  // too early: it costs and gives nothing
    game.waitUntilGone(ADVERT);
    // Starts at 3 although one advert has already been opened, because that one was closed early.
    // The label then goes from "Free (3/3)" to "Free (1/3)".
    for (int left = 3; left > 0; --left) {
        EXPECT_EQ(game.text(PAGE, "adButton"), formatText("Free ({0}/3)", left));
        EXPECT_EQ(hasDots(), std::pair(true, true));
        waitForAdvert();
        tapImpatiently(game, PAGE, "adButton");
        // No question is answered before the result: an advert costs no gems, so the draw starts
        // unasked.
        game.waitUntilShown(RESULT);
        EXPECT_EQ(greetHeroes().size(), 1);
        game.waitUntilShown(RESULT, AGAIN);
        EXPECT_TRUE(game.isShown(RESULT, "1draw"));
        // The button on the result offers a draw for gems, even while free ones are left on the
        // page.
        EXPECT_EQ(game.text(RESULT, AGAIN), formatText("OPEN X1 {0}", price(HEROES, 0)));
        EXPECT_EQ(game.sprite(RESULT, "gem/icon"), "Common-icon-gem");
        game.tap(RESULT, "button_close");
    }
    EXPECT_EQ(draws(HEROES), 3);
    EXPECT_EQ(gems(), before);
    EXPECT_EQ(hasDots(), std::pair(false, false));
    EXPECT_FALSE(game.canTap(PAGE, "adButton"));

    // Goes past the disabled button and asks the page's state directly, which must refuse a fourth
    // free draw by itself.
    auto fourth =
        MainMenuGachaUIState::instance().onGachaPurchase({HEROES, banner(HEROES).gachaCostInfos[0], 0});
    EXPECT_TRUE(fourth.isFailure());

    // The page is left open over midnight.
    game.passDays(1);
    // The page has to notice the new day without being opened again: all three adverts are back,
    // and both dots with them.
    EXPECT_EQ(game.text(PAGE, "adButton"), "Free (3/3)");
    EXPECT_EQ(hasDots(), std::pair(true, true));
}

TEST_F(GachaScreens, GearComesOutOfTheChestAsAListAndItsGuaranteeCountsDown) {
    // Pays for ten pieces and leaves 40 gems, which the check near the end expects.
    haveGems(price(GEAR, 1) + 40);
    game.tap(PAGE, "CommonUITabBar/gear");
    EXPECT_THAT(game.texts(PAGE, "gearGachaView/gachaGuaranteeCounts"),
                ElementsAre(HasSubstr(formatText("Good: {0}", sureIn(GEAR, 0))),
                            HasSubstr(formatText("gear: {0}", sureIn(GEAR, 1)))));
    // The single draw offers its three adverts first, while ten can be had for gems alone.
    EXPECT_EQ(game.text(PAGE, "gearGachaView/gachaPruchaseButtons"),
              formatText("OPEN X1 3/3 OPEN X10 {0}", price(GEAR, 1)));

    waitForAdvert();
    // Paid by an advert, so the chest comes without a question; the ten below do ask first.
    tapImpatiently(game, PAGE, "gearGachaView/gachaPruchaseButtons/0");
    game.waitUntilShown(RESULT, "GachaAnimUI");
    // While the chest is on screen, the page behind it is hidden.
    EXPECT_FALSE(game.isShown(PAGE));
    game.takeRewards();
    tapImpatiently(game, PAGE, "gearGachaView/gachaPruchaseButtons/1");
    answer("confirmButton");
    game.waitUntilShown(REWARDS, "headerElement/result");
    // Gear ends in the common rewards list instead of cards, and the draw popup must be gone by
    // then.
    EXPECT_FALSE(game.isShown(RESULT));
    EXPECT_EQ(game.count(REWARDS, "rewardList"), 10);
    game.takeRewards();

    // One by advert and ten for gems make 11, and both count towards the guarantee below.
    EXPECT_EQ(draws(GEAR), 11);
    EXPECT_EQ(gems(), 40);
    EXPECT_EQ(game.text(PAGE, "gearGachaView/gachaPruchaseButtons/0"), "OPEN X1 2/3");
    int left = banner(GEAR).guaranteePools[1].getGuaranteeTriggerStep(record(GEAR), 1);
    EXPECT_THAT(game.text(PAGE, "gearGachaView/gachaGuaranteeCounts/1"),
                HasSubstr(formatText("gear: {0}", left)));

    // The next visit begins with the heroes, and the spotlight finds their first button again.
    game.openPage("Home");
    game.openPage("Gacha");
    EXPECT_TRUE(game.isShown(PAGE, ONE));
    // The handle belongs to a button that was built anew on this visit; an empty one would leave
    // the spotlight without a target.
    EXPECT_TRUE(MainMenuGachaUIState::instance().panel().characterGachaView.gachaPurchaseButton_0.rectHandle);
}

TEST_F(GachaScreens, RatesAreShownAsTheyAreAndLeadToPreviews) {
    auto closePreview = [&](const char* preview) {
        game.tap(preview, "closeButton");
        game.waitUntilGone(preview);
    };
    // Builds the tab's title from the banner's data, so a changed guarantee needs no change here.
    auto tabOf = [](const char* id, int pool) { return formatText("Sure in {0}", sureIn(id, pool)); };
    // Walks the grades and their items in the data and compares each rate with the row at the same
    // place on screen. The popup must therefore keep the order of the data, and its rates must
    // equal the ones used for drawing up that data.
    auto expectRatesOf = [&](const char* id) {
        auto grades =
            RewardGroupInfo::manager().get(banner(id).rewardGroupId)->getRewardItemDropRateGroupByGrade();
        auto percent = [](float rate) { return formatNumber(rate, "P2"); };
        for (int i = 0; i < std::ssize(grades); ++i) {
            auto grade = formatText("content/{0}/", i);
            EXPECT_EQ(game.get<runtime::Label>(RATES, grade + "heading/rate").text(),
                      percent(grades[i].groupRate));
            // Counts the items within one grade, as the rows are numbered from 0 again under each
            // heading.
            int place = 0;
            for (auto [item, share] : grades[i].name_Rate_Dict)
                EXPECT_EQ(
                    game.get<runtime::Label>(RATES, formatText("{0}rewards/{1}/rate", grade, place++)).text(),
                    percent(share.rate));
        }
    };
    game.tap(PAGE, "characterGachaItemList/gachaItemInfoButton");
    closePreview("CharacterInfoPopup");
    game.tap(PAGE, "characterGachaItemList/infoButton");
    game.waitUntilShown(RATES);
    // One tab for any draw and one more for each guarantee: two for the heroes and three for the
    // gear below.
    EXPECT_THAT(game.texts(RATES, "CommonUITabBar"), ElementsAre("Any draw", tabOf(HEROES, 0)));
    expectRatesOf(HEROES);
    EXPECT_EQ(game.text(RATES, "content/0/heading/name"), "Fine · Scout");
    game.tap(RATES, "CommonUITabBar/1");
    // The second tab shows what the guarantee's own reward box holds, not what the banner holds as
    // a whole.
    auto sureOnes =
        RewardBoxInfo::manager().get(banner(HEROES).guaranteePools[0].rewardBoxId)->getDropRateGroups();
    EXPECT_EQ(game.count(RATES, "content/0/rewards"), int(sureOnes[0].name_Rate_Dict.size()));
    game.tap(RATES, "content/0/rewards/0/selectButton");
    closePreview("CharacterInfoPopup");
    game.tap(RATES, "closeButton");

    game.tap(PAGE, "CommonUITabBar/gear");
    game.tap(PAGE, "gearGachaView/gachaItemInfoButton");
    closePreview("GearInfoPreviewPopup");
    game.tap(PAGE, "gearGachaView/infoButton");
    game.pass(0.3);
    EXPECT_THAT(game.texts(RATES, "CommonUITabBar"), ElementsAre("Any draw", tabOf(GEAR, 0), tabOf(GEAR, 1)));
    EXPECT_EQ(game.text(RATES, "content/0/heading/name"), "Good");  // gear has no ranks
    expectRatesOf(GEAR);
    game.tap(RATES, "content/0/rewards/0/selectButton");
    closePreview("GearInfoPreviewPopup");
}

TEST_F(GachaScreens, BannersTellTheirEndAndGiveNothingAfterIt) {
    haveGems(price(HEROES, 1));
    // The page shows local time while the end is kept in UTC, so the offset is taken off first.
    // Two hours ahead of UTC, 21:07 becomes 19:07 here and is shown as 9:07PM again. The offset is
    // asked for that same date, as summer time can change it.
    DateTime end = DateTime(2026, 6, 1, 21, 7) - runtime::DeviceClock::zoneOffset(DateTime(2026, 6, 1));
    Banners::limit(banner(HEROES), end);
    // Puts a second banner next to the first that has no conditions, guarantees or featured
    // heroes, and a single way to draw: five at once for one gem.
    Banners::addBeside(banner(HEROES), [](VoGachaInfo& plain) {
        plain.conditions = "";
        plain.guaranteePools.clear();
        plain.pickupsId.clear();
        plain.gachaCostInfos = {{"x5", 5, {"HardCurrency(1)"}}};
    });
    game.openPage("Home");
    game.openPage("Gacha");
    // One step back leads to the banner that ends, and two steps forward to the plain one.
    game.tap(PAGE, "btnPrevGacha");
    EXPECT_EQ(game.text(PAGE, "characterGachaView/gachaEndDate"), "Until 01/06/2026 (9:07PM)");
    for (int i = 0; i < 2; ++i) game.tap(PAGE, "btnNextGacha");
    EXPECT_EQ(game.text(PAGE, ONE), "OPEN X5");
    // What the plain banner does not have must disappear, and not keep the contents of the banner
    // shown before.
    for (auto* part : {TEN, "adButton", "gachaGuaranteeCounts", "gachaEndDate"})
        EXPECT_FALSE(game.isShown(PAGE, part)) << part;
    game.pass(0.5);
    // A swipe to the right turns the page back to a banner that offers ten.
    game.swipe(PAGE, "characterGachaItemList", {300, 0});
    game.waitUntilShown(PAGE, TEN);

    game.tap(PAGE, TEN);
    // The banner ends while the question is open. Confirming must check again: no gems are taken,
    // no draw is counted, and a message names the banner as the reason.
    game.skip(TimeSpan::fromHours(11));
    answer("confirmButton");
    EXPECT_EQ(gems(), price(HEROES, 1));
    EXPECT_EQ(draws(HEROES), 0);
    EXPECT_THAT(game.text("CompactMessagePopup"), HasSubstr("banner"));

    // With no banner left, both tabs are empty.
    for (auto& open : VoGachaInfo::manager().getGachaListByDisplayGroup("gacha_normalCharacter"))
        Banners::limit(*open, end);
    Banners::limit(banner(GEAR), end);
    // Visiting gear first and then the heroes makes both tabs draw their empty state.
    game.tap(PAGE, "CommonUITabBar/gear");
    EXPECT_EQ(game.count(PAGE, "gearGachaView/content"), 0);
    game.tap(PAGE, "CommonUITabBar/character");
    EXPECT_EQ(game.text(PAGE, "characterGachaView"), "");
}

TEST_F(GachaScreens, AButtonWithoutACostTakesNoTapsAndComesBackWithOne) {
    GachaPurchaseButton button;
    // Collects which of the offered costs a tap would pay with, as an index into the list given to
    // the button.
    List<int> tappedCosts;
    auto listening = button.onPurchaseClicked().register_(
        [&](const GachaPurchaseRequest& request) { tappedCosts.push_back(request.costIndex); });
    game.show(
        R"({"use": "UI/MainBase/Gacha/DrawButton", "box": [200, 500, 320, 120], "ZephNamespaceScope": null, "ZephScope": {}})",
        button);
    // Returns what the button shows, or "hidden" when it switched itself off for lack of a cost.
    auto offer = [&](List<std::string> costs, bool showAds) {
        button.setGachaInfo({"x1", 1, std::move(costs)}, showAds);
        bool isOffered = button.enabled();
        // Switches the button on by force before tapping, so that the tap reaches it even without
        // a cost; it must then report nothing.
        button.setEnabled(true);
        game.tap("View");
        return isOffered ? game.text("View") : "hidden";
    };
    constexpr auto WATCH = "Ads(Gacha_Character_Ad)", PAY = "HardCurrency(99999)";
    // With adverts allowed the first cost is offered, without them the next one that can be paid
    // with gems. With an advert alone and none allowed, nothing is left to offer.
    EXPECT_EQ(offer({WATCH, PAY}, true), "OPEN X1 3/3");
    EXPECT_EQ(offer({WATCH, PAY}, false), "OPEN X1 99999");
    EXPECT_EQ(offer({WATCH}, false), "hidden");
    // Three taps but two entries: the advert at index 0 and the gems at index 1. The tap on the
    // button without a cost is not among them.
    EXPECT_THAT(tappedCosts, ElementsAre(0, 1));

    // Off before the new offer, so being shown below means that the offer itself switched the
    // button on. A price of one is written without a number.
    button.setEnabled(false);
    EXPECT_EQ(offer({"HardCurrency(1)"}, false), "OPEN X1");
}

TEST_F(GachaScreens, TheLightTellsWhatComesAndNoResultBlocksTheWayOut) {
    constexpr auto PLAIN = "GiveCharacter(character_22, grade=10, quantity=1)",
                   RARE = "GiveCharacter(character_9, grade=30, quantity=1)";
    // The index of -1 points to no cost, as nothing was paid for these results.
    GachaPurchaseRequest request{HEROES, banner(HEROES).gachaCostInfos[1], -1};
    // Lets the light come up for a second before looking for the stars of a rare result.
    auto isGolden = [&] {
        game.pass(1);
        return game.isShown(RESULT, "GachaAnimUI/rareLight/stars");
    };

    // One rare hero among the rewards is enough for golden light. The currency is no hero, so it
    // is neither greeted nor given a card: cards 0 and 1 are there, card 2 is not.
    stageDraw({PLAIN, RARE, "GiveCurrency(SoftCurrency, quantity=5)"}, request);
    EXPECT_TRUE(isGolden());
    EXPECT_EQ(result().openGachaAnim.getProperty<std::string>("state"), "3");
    EXPECT_THAT(greetHeroes(), ElementsAre("Wren", "Isolde S"));
    game.pass(1);
    EXPECT_TRUE(game.isShown(RESULT, "10draw/1"));
    EXPECT_FALSE(game.isShown(RESULT, "10draw/2"));

    // A portrait that cannot be loaded, from a way to draw that the banner does not have.
    auto& faceless = const_cast<CharacterCardInfo&>(*CharacterCardInfo::manager().get("character_13"));
    // Changes the shared card in place, so the popup finds a path with no portrait behind it.
    faceless.characterConfigPath = "Character/Nobody";
    game.log.allow("Nobody");
    request.costInfo.id = "x3";
    stageDraw({"GiveCharacter(character_13, grade=10, quantity=1)"}, request);
    game.step();
    // The hero is greeted all the same, with the portrait switched off, so a failed load cannot
    // hold up the scene.
    EXPECT_EQ(greetHeroes().size(), 1);
    EXPECT_FALSE(result().newGachaSpecialCharacter.character.enabled());
    game.pass(1);
    // The cost "x3" is not among the banner's ways to draw, so there is nothing to repeat and the
    // button stays away.
    EXPECT_FALSE(game.isShown(RESULT, AGAIN));

    // A result without any rewards shows no golden light and has nobody to greet, yet it must
    // still let the player close it.
    stageDraw({}, request);
    EXPECT_FALSE(isGolden());
    game.tap(RESULT, "button_close");
    EXPECT_FALSE(game.isShown(RESULT));
}

}
