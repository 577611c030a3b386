// Controls that hold a value, and what comes back from them.
#include "fixture.h"
#include "runtime/canvas/controls/dropdown.h"
#include "runtime/canvas/controls/textfield.h"
#include "runtime/input/input.h"
#include "runtime/scene.h"
#include "ui/controls/lookbinders.h"
#include "ui/element/controls.h"

using namespace Tavik;

namespace {

using Values = OneControl;

constexpr auto SLIDER = R"("Slider": {"handle": "@handle", "fill": "@fill"},
    "ViewSliderBinder": {"canChangeMinMax": true, "canChangeCurrent": true},
    "kids": [{"name": "fill", "box": "fill"}, {"name": "handle", "box": ["high", 0, 0, 20, 0]}])";

}

TEST_F(Values, AToggleReportsItsStartAndEachChange) {
    hear<bool>({"toggle"});
    // The value is there before the view is, so the toggle starts on and reports that once.
    // Setting the same value again below adds no second report.
    element.setProperty("value", true);
    show(R"("Toggle": {"whileOn": "@tick"}, "ViewToggleBinder": {"canChangeValue": true}, "GroupAlpha": {},
            "ViewCanvasGroupBinder": {"canChangeRaycast": false}, "kids": [{"name": "tick", "box": "fill"}])");
    element.setProperty("value", true);
    EXPECT_EQ(heard(), "toggle=on");
    driver.tap("View");
    EXPECT_FALSE(driver.isShown("View", "tick"));
    // A change made by the logic is reported just like a tap by the player.
    element.setProperty("value", true);
    EXPECT_EQ(heard(), "toggle=off toggle=on");
    element.setProperty("interactable", false);  // of the group
    driver.tap("View");
    EXPECT_EQ(heard(), "");
}

TEST_F(Values, ASliderStaysWithinItsLimits) {
    hear<float>({"sliderCallback"});
    // The upper limit is set before the view exists and the lower one after, so both the start and
    // a later change of limits are covered.
    element.setProperty("max", 8.0f);
    show(SLIDER);
    element.setProperty("min", 4.0f);
    element.setProperty("value", 99.0f);
    driver.tapAt({260, 640});
    // The slider starts at 0, is lifted to 4 by the new minimum, and 99 is cut to the maximum of
    // 8. The track runs from 160 to 560, so a tap at 260 is a quarter of the way: 4 + 0.25 * 4 =
    // 5.
    EXPECT_EQ(heard(), "slider=0 slider=4 slider=8 slider=5");
    EXPECT_EQ(driver.rect("View", "fill").width, 100);
    EXPECT_EQ(driver.rect("View", "handle").center().x, 260);
}

TEST_F(Values, AnElementHearsThePlayerButNotItsOwnEcho) {
    // An empty name adds no step to the path, so this element shares the properties of the one the
    // view is bound to.
    SliderElement volume(element, "");
    std::vector<float> told;
    volume.onSliderChanged = [&](float value) { told.push_back(value); };
    show(SLIDER);
    // The control reports this value back, but the element knows it as its own and stays silent.
    volume.setSliderValue(0.5f);
    EXPECT_TRUE(told.empty());
    driver.slide("View", "", 0.8f);
    EXPECT_NEAR(told.back(), 0.8f, 0.001f);
    driver.pressKey("left");  // selects it
    // The second press is the first to move the slider, by 0.1 from 0.8 to 0.7.
    driver.pressKey("left");
    EXPECT_NEAR(told.back(), 0.7f, 0.001f);
}

TEST_F(Values, ADropdownOpensOverEverythingAndClosesWithAnyAnswer) {
    hear<int>({"popupListIndexCallback"});
    // The button behind the list is listened to as well, so that a tap reaching it through the
    // open list would show up in the last check.
    hear({"leftClickCallback"});
    element.setProperty("popupListOptions", std::vector<std::string>{"Low", "High"});
    element.setProperty("popupListIndex", 1);
    show(R"("kids": [
        {"name": "quality", "box": [0, 0, 300, 80], "Dropdown": {"caption": "@.", "list": "@list", "item": "@list/item"},
         "Label": {}, "ViewDropdownBinder": {"canChangeOptions": true, "canSelectOption": true}, "kids": [
            {"name": "list", "active": false, "box": ["wide top", 0, 80], "Column": {}, "kids": [
                {"name": "item", "active": false, "box": [0, 0, 300, 80], "Toggle": {}, "Label": {}}]}]},
        {"name": "later", "box": [0, 80, 400, 320], "Selectable": {}, "ViewButtonBinder": {}}])");
    // With this binder new options go behind the old ones, so Ultra becomes index 2. The text
    // dropdown in the next test replaces them instead.
    element.setProperty("popupListOptions", std::vector<std::string>{"Ultra"});
    driver.tap("View", "quality");
    EXPECT_EQ(driver.text("View", "list"), "Low High Ultra");
    // The view begins at 160, so 540 is 380 units in: past the list's width of 300 but within the
    // button's 400. The tap closes the list and does not click the button.
    driver.tapAt({540, 460});  // on the button, beside the list
    EXPECT_EQ(driver.text("View"), "High");
    // Choosing the option that is already selected closes the list without a report.
    driver.choose("View", "quality", "High");
    driver.choose("View", "quality", "Ultra");
    driver.tap("View", "quality");
    driver.pressKey("escape");
    // Texts are gathered from what is shown, so a single word also proves that the list is closed.
    EXPECT_EQ(driver.text("View"), "Ultra");
    EXPECT_EQ(heard(), "popupListIndex=1 popupListIndex=2");
}

TEST_F(Values, ATextDropdownSwapsItsOptionsAndBeginsAtItsPlaceholderOrTheFirst) {
    hear<int>({"popupListIndexCallback"});
    // Without a placeholder the lowest value is 0, the first option; with one it is -1, which
    // stands for no choice.
    for (auto [placeholder, lowest] : {std::pair<std::string, int>{"", 0}, {R"("placeholder": "@.")", -1}}) {
        auto& view = show(
            R"("Label": {}, "ViewTextDropdownBinder": {"canChangeOptions": true, "canSelectOption": true},
                             "Dropdown": {)" +
            placeholder + "}");
        auto& dropdown = *view.get<runtime::Dropdown>();
        element.setProperty("popupListOptions", std::vector<std::string>{"Low", "High"});
        // Drops whatever the start and the new options reported, so the next check sees the index
        // alone.
        heard();
        element.setProperty("popupListIndex", 1);
        EXPECT_EQ(heard(), "popupListIndex=1");
        // Index 1 no longer exists among one option, so the value falls back to the lowest.
        element.setProperty("popupListOptions", std::vector<std::string>{"Ultra"});
        EXPECT_EQ(dropdown.options, std::vector<std::string>{"Ultra"});
        EXPECT_EQ(dropdown.value(), lowest);
        // The next round binds another view to the same element, so this one has to go or two
        // dropdowns would answer.
        runtime::destroy(view);
    }
}

TEST_F(Values, AFieldReportsEachEditAndHowItEnds) {
    hear<std::string>({"inputCallback"});
    hear({"submitCallback", "cancelCallback"});
    show(R"("Label": {}, "TextField": {"label": "@.", "characterLimit": 3},
            "ViewInputFieldBinder": {"canChangeValue": true, "canChangeCharacterLimit": true})");
    driver.type("x");  // it is not selected yet
    // The backspace takes away one whole letter, and the limit counts letters rather than bytes:
    // "Jür" is full at three although it needs four bytes in UTF-8. The g is therefore refused,
    // and the line break submits.
    driver.type("View", "", "Jö\bürg\n");
    EXPECT_EQ(heard(), "input=J input=Jö input=J input=Jü input=Jür submit");
    EXPECT_EQ(driver.text("View"), "Jür");

    // Three edits end here but only two are reported: Escape cancels, a tap elsewhere ends the
    // edit silently, and a line break that arrives as text submits.
    driver.tap("View");
    driver.pressKey("escape");
    driver.tap("View");
    driver.tapAt({10, 10});
    driver.tap("View");
    runtime::Input::add({runtime::InputEvent::TEXT, {}, 0, "\n"});  // a keyboard on the screen
    driver.step();
    EXPECT_EQ(heard(), "cancel submit");

    // A tighter limit cuts the text that is already there, from "Jür" to "Jü". A limit of 0 means
    // none, so all seven letters then fit. Disabling the element empties the field, and that is
    // reported too.
    element.setProperty("characterLimit", 2);
    element.setProperty("characterLimit", 0);
    element.setProperty("inputValue", "abcdefg");
    element.setEnabled(false);
    EXPECT_EQ(heard(), "input=Jü input=abcdefg input=");
}

TEST_F(Values, GraphicsFollowColourAndInteractable) {
    // The error has to be announced before the view appears, because the binder on "lost" finds no
    // group beside it as it starts.
    driver.log.expect("CanvasGroup is Null at SceneObject: lost");
    show(R"("kids": [
        {"name": "a", "box": [], "Image": {"color": "#ffffff00"}, "ViewGraphicColorBinder": {"applyAlpha": false}},
        {"name": "b", "box": [], "Image": {}, "ViewGraphicInteractableBinder": {"canChangeRaycast": true},
         "ViewImageInteractableBinder": {"activeSprite": "UI/Kit[white]"}},
        {"name": "lost", "box": [], "ViewCanvasGroupBinder": {}}])");
    auto &a = driver.get<runtime::Image>("View", "a"), &b = driver.get<runtime::Image>("View", "b");
    element.setProperty("color", Color{1, 0, 0, 1});
    // The new colour has full alpha, but with applyAlpha off the image keeps the alpha of 0 it was
    // given in the tree.
    EXPECT_EQ(a.color, (Color{1, 0, 0, 0}));
    // Two binders act on this image from one property: one dims it and switches its raycast, the
    // other gives it a sprite only while it is interactable.
    for (bool value : {true, false}) {
        element.setProperty("interactable", value);
        EXPECT_EQ(b.color.r, value ? 1 : 0.5f);
        EXPECT_EQ(b.raycastTarget, value);
        EXPECT_EQ(bool(b.sprite), value);
    }
}
