// Carousels and segmented controls under a finger.
#include "ui/choice/viewcarousel.h"
#include "ui/choice/carousel.h"
#include "ui/choice/segments.h"
#include "ui/graphics/looks.h"

namespace Tavik::test {

// Puts carousels and segmented controls on the screen and moves them with fingers, wheel and taps,
// then compares the picture with the elements behind it. showCards fills the sequence, attaches
// the focus callback and shows a view that makes one card for each entry; expectInTheMiddle then
// lets the movement settle before it measures. The callbacks write into calls, so the end of a
// test can check which changes were told and in what order. The last test uses the same fixture
// under another name for segments.
struct CarouselViews : Looks {
    CarouselElement<UIElement> cards{element, "cards", true};

    void showCards(int count) {
        for (int i = 0; i < count; ++i) {
            cards.sequence->add(makePtr<UIElement>());
            // The index fits just as long as the sequence was empty before, which is why the test
            // that adds cards earlier clears them first.
            cards[i]->setProperty("name", toText(i));
        }
        // Set after the cards are added, so the selection that comes with the first card is not
        // noted.
        cards.setSelectionFocusedCallback([this](auto&) { calls.push_back(toText(cards.selectedIndex())); });
        show(R"("kids": [{"name": "cards", "box": "fill", "ZephNamespaceScope": {},
            "ScrollView": {"content": "@all", "horizontal": true, "vertical": false},
            "ViewCarousel": {"scaleElements": true, "scaleCurve_Left": [[0, 1], [1, 0.8]], "scaleCurve_Right": [[0, 1], [1, 0.5]]},
            "kids": [{"name": "all", "box": ["left high"],
              "ViewCarouselBinder": {"subUITemplate": "@card", "axis": "Horizontal", "spacing": 20, "padding": [150, 0, 150, 0]},
              "kids": [{"name": "card", "active": false, "box": [0, 0, 300, 200], "Label": {"text": "{name}"}, "ViewTextBinder": {}}]}]}])");
        driver.pass(1);
    }
    void expectInTheMiddle(int card) {
        driver.pass(1.2);
        // Cards are found by the text on them, which is their number.
        Rect box = driver.rect("View", "=" + toText(card));
        EXPECT_NEAR(box.center().x, 300, 0.5) << card;
        // The curves give scale 1 at distance 0 alone, so the full width of 300 also shows that
        // the card has arrived.
        EXPECT_NEAR(box.width, 300, 0.5) << card;
    }
};

TEST_F(CarouselViews, AFlickGoesOneCardOnAndAfterASlowDragTheNearestSnaps) {
    showCards(12);
    expectInTheMiddle(0);
    // One place to the right the curve gives 0.5, so 150; one to the left, further down, it gives
    // 0.8, so 240.
    EXPECT_NEAR(driver.rect("View", "=1").width, 150, 0.5);
    driver.swipe("View", "cards", {80, 0});
    expectInTheMiddle(0);
    // Cards are 300 + 20 = 320 apart. A flick of 80 is well short of half of that, yet it moves on
    // by one card.
    driver.swipe("View", "cards", {-80, 0});
    expectInTheMiddle(1);
    EXPECT_NEAR(driver.rect("View", "=0").width, 240, 0.5);
    // A slow drag goes by distance: 100 is less than 160, half a step, and falls back, while 220
    // is more and reaches the next card.
    driver.drag("View", "cards", {-100, 0}, 0.4);
    expectInTheMiddle(1);
    driver.drag("View", "cards", {-220, 0}, 0.4);
    expectInTheMiddle(2);

    cards.setSelectionToIndex(11);
    expectInTheMiddle(11);
    // There is no card after the last, so the flick springs back and tells nothing.
    driver.swipe("View", "cards", {-80, 0});
    expectInTheMiddle(11);
    driver.drag("View", "cards", {220, 0}, 0.4);
    expectInTheMiddle(10);
    // The jump to 11 is absent: it came from the logic, and just the moves made in the view are
    // told.
    EXPECT_EQ(calls, (Calls{"1", "2", "10"}));
}

TEST_F(CarouselViews, ANotchOfTheWheelGoesOneCardOn) {
    showCards(3);
    driver.turnWheel("View", "cards", 1);
    expectInTheMiddle(0);
    // The third notch finds no further card and is dropped.
    for (int i = 0; i < 3; ++i) driver.turnWheel("View", "cards", -1);
    expectInTheMiddle(2);
    // Small turns add up: four of 0.25 make one notch and move one card, and the fifth is not
    // enough for another.
    for (int i = 0; i < 5; ++i) driver.turnWheel("View", "cards", 0.25f);  // a touchpad
    expectInTheMiddle(1);
    EXPECT_EQ(calls, (Calls{"1", "2", "1"}));
}

TEST_F(CarouselViews, ANewViewOpensAtTheCardThatThePlayerHadDraggedTo) {
    for (int i = 0; i < 4; ++i) cards.sequence->add(makePtr<UIElement>());
    cards.onBinderSelectionChanged({}, 2);
    // The index that the view reported outlives the emptying of the sequence, so the new view
    // opens at card 2 and not at 0.
    cards.sequence->clear();
    showCards(4);
    expectInTheMiddle(2);
}

TEST_F(CarouselViews, OneWithCardsOfItsOwnSnapsThemAndRaisesTheOneInFocus) {
    show(
        R"("ScrollView": {"content": "@all", "horizontal": true, "vertical": false}, "ViewCarousel": {"orderElements": true},
        "kids": [{"name": "all", "box": ["left high", 0, 0, 1080, 0], "kids": [
          {"name": "a", "box": [200, 0, 200, 200]}, {"name": "b", "box": [440, 0, 200, 200]}, {"name": "c", "box": [680, 0, 200, 200]}]}])");
    driver.step(2);
    // The centres lie at 300, 540 and 780. After 170 to the left, b is 70 from the middle and a is
    // 170, so b snaps.
    driver.drag("View", "", {-170, 0});
    driver.pass(1.2);
    EXPECT_NEAR(driver.rect("View", "b").center().x, 300, 0.5);
    // The last of three siblings is drawn over the others.
    EXPECT_EQ(driver.at("View", "b").siblingIndex(), 2);
}

using Segments = Looks;

TEST_F(Segments, OneIsOnAndADisabledOneTakesNoClick) {
    StatefulSegmentElement kinds{element, "kinds", 3};
    auto handle = kinds.valueChangedEvent().register_([&](int value) { calls.push_back(toText(value)); });
    std::string button = R"({"box": [0, 0, 100, 100], "Selectable": {}, "ViewButtonBinder": {},
        "ViewStatefulSegmentButtonBinder": {}, "kids": [{"name": "on", "box": "fill", "Label": {"text": "on"}},
          {"name": "off", "box": "fill", "Label": {"text": "off"}}, {"name": "disabled"}, {"name": "On"}]})";
    // Announced before the view is shown, since the faulty child "On" is reported while the view
    // is set up.
    driver.log.expect("ViewStatefulSegmentButtonBinder: On is not a valid state (on, off, disabled)");
    show(R"("kids": [{"name": "kinds", "box": [0, 0, 300, 100], "ZephNamespaceScope": {}, "Row": {},
        "ViewStatefulSegmentBinder": {}, "kids": [)" +
         button + "," + button + "," + button + "]}]");
    kinds[2].setCurrentState("disabled");
    driver.step(3);
    // The first is on already and the last is disabled, so neither tap changes the value or is
    // told.
    for (auto* segment : {"kinds/0", "kinds/2"}) driver.tap("View", segment);
    // The third segment shows its "disabled" child, which has no label, so two words remain.
    EXPECT_EQ(driver.text("View"), "on off");
    driver.tap("View", "kinds/1");
    // A new value sets every segment afresh, so the disabled one turns to off.
    EXPECT_EQ(driver.text("View"), "off on off");
    // No segment has index 7, so none is on, but the value is taken and told.
    kinds.setValue(7);
    EXPECT_EQ(driver.text("View"), "off off off");
    EXPECT_EQ(calls, (Calls{"1", "7"}));
}

}
