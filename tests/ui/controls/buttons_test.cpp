// Every callback of a button, from raw pointers and keys.
#include "fixture.h"
#include "runtime/canvas/controls/selection.h"
#include "runtime/time/time.h"

using namespace Tavik;
using runtime::PointerButton, runtime::Selection;

namespace {

// Sends pointers and keys to a single button and compares the words its callbacks leave behind, in
// order. The constructor listens to the five click callbacks and a test adds others before it
// shows the binder it is about. Reading heard empties the record, so each check covers just what
// happened since the one before. The button is 400 wide and high around MIDDLE, which leaves the
// point 10, 10 outside it.
struct Buttons : OneControl {
    static constexpr Vec2 MIDDLE{360, 640};
    Buttons() {
        hear({"leftClickCallback", "rightClickCallback", "doubleClickCallback", "leftLongPressCallback",
              "rightLongPressCallback"});
    }
    void button(const std::string& binder) { show(R"("Selectable": {}, )" + binder); }
};

}

TEST_F(Buttons, OnlyTheSecondOfQuickClicksIsADoubleOne) {
    button(R"("ViewButtonBinder": {"useDoubleClick": true})");
    for (int i = 0; i < 3; ++i) driver.tap("View");
    driver.pass(0.5);
    driver.tap("View");
    driver.tap("View", "", PointerButton::Right);
    driver.tap("View", "", PointerButton::Middle);
    // The second tap comes as a double click instead of a left one, and the third begins a new
    // count. The fourth comes half a second later, too late to pair with it. The middle button is
    // not told.
    EXPECT_EQ(heard(), "leftClick doubleClick leftClick leftClick rightClick");
    driver.press(MIDDLE);
    driver.release({10, 10});
    // A press that is let go outside the button is no click.
    EXPECT_EQ(heard(), "");
}

TEST_F(Buttons, OneThatIsOutOfUseTakesNoClickButSubmitAndCancel) {
    hear({"selectCallback", "deselectCallback", "submitCallback", "cancelCallback"});
    button(R"("ViewButtonBinder": {"canChangeInteractable": true})");
    element.setProperty("interactable", false);
    element.setProperty("selectElement", true);
    // Taking the property back does not deselect: "deselect" stands at the end of the record,
    // after the keys, and comes from the tap beside the button.
    element.setProperty("selectElement", false);
    driver.tap("View");
    driver.pressKey("return");
    driver.pressKey("escape");
    driver.pressKey("<Gamepad>/b");
    driver.tapAt({10, 10});
    EXPECT_EQ(heard(), "select submit cancel cancel deselect");
}

TEST_F(Buttons, HoveringIsToldAndMaySelect) {
    hear({"selectCallback"});
    hear<bool>({"hoverCallback"});
    button(R"("ViewButtonBinder": {"selectOnHover": true})");
    for (Vec2 at : {MIDDLE, MIDDLE + Vec2{5, 5}, Vec2{10, 10}, MIDDLE}) driver.move(at);
    // Moving within the button tells nothing new. On the second entry it is still selected, so
    // "select" does not come again.
    EXPECT_EQ(heard(), "select hover=on hover=off hover=on");
}

TEST_F(Buttons, UnderAFingerALongPressIsAHoverAndNoClick) {
    hear<bool>({"longPressHoverCallback"});
    button(R"("ViewButtonBinder": {})");
    driver.hold("View", "", 1.5);
    EXPECT_EQ(heard(), "longPressHover=on longPressHover=off");
    driver.tap("View");
    // Any release tells that the hover is off, even after a tap too short to have turned it on.
    EXPECT_EQ(heard(), "longPressHover=off leftClick");
    // The long press is measured in game time, so while that stands still, even 1.5 seconds count
    // as a tap.
    Time::setTimeScale(0);
    driver.hold("View", "", 1.5);
    EXPECT_EQ(heard(), "longPressHover=off leftClick");
}

TEST_F(Buttons, WithAMouseALongPressIsAClick) {
    runtime::Gestures::isMobile = false;
    button(R"("ViewButtonBinder": {})");
    driver.hold("View", "", 1.5);
    EXPECT_EQ(heard(), "leftClick");
}

TEST_F(Buttons, AHeldOneRepeatsUntilItIsLetGoOrHidden) {
    hear({"submitCallback"});
    button(R"("ViewButtonHoldBinder": {})");
    driver.hold("View", "", 1);
    driver.pass(1);
    // Four clicks within the second of holding, and none in the second after the release.
    EXPECT_EQ(heard(), "leftClick leftClick leftClick leftClick");
    element.setProperty("selectElement", true);
    driver.pressKey("return", 0.4);
    driver.pass(1);
    // The key repeats as well: 0.4 seconds are enough for a second submit.
    EXPECT_EQ(heard(), "submit submit");

    driver.press(MIDDLE);
    // The one click came with the press. Hiding the button must end the repeating for good, or it
    // would go on once the button is back.
    element.setEnabled(false);
    driver.release(MIDDLE);
    element.setEnabled(true);
    driver.pass(1);
    EXPECT_EQ(heard(), "leftClick");
}

TEST_F(Buttons, ALongPressTakesThePlaceOfTheClickUnlessTheListScrolls) {
    show(R"("ScrollView": {"content": "@card"}, "kids": [
        {"name": "card", "box": ["wide top", 0, 0, 0, 2000], "Selectable": {}, "ViewButtonLongPressBinder": {}}])");
    driver.hold("View", "card", 2.5);
    // The drag moves the list, which ends the wait for a long press, so neither this nor a click
    // is told.
    driver.drag("View", "card", {0, 100});
    driver.pass(2);
    driver.tap("View", "card");
    // Pointer -1 stands for the right button here, as the last word of the record shows.
    driver.press(MIDDLE, -1);
    driver.pass(1.1);
    driver.release(MIDDLE, -1);
    EXPECT_EQ(heard(), "leftLongPress leftClick rightLongPress");
}

TEST_F(Buttons, SomeTellOfThePressItself) {
    hear({"leftMouseDownCallback", "leftMouseUpCallback", "rightMouseDownCallback", "rightMouseUpCallback"});
    button(R"("ViewButtonUpDownBinder": {})");
    driver.tap("View");
    driver.tap("View", "", PointerButton::Right);
    EXPECT_EQ(heard(), "leftMouseDown leftMouseUp leftClick rightMouseDown rightMouseUp rightClick");
    button(R"("ViewPointerDownBinder": {})");
    driver.press(MIDDLE);
    // This binder clicks on the press, and the release adds nothing.
    EXPECT_EQ(heard(), "leftClick");
    driver.release(MIDDLE);
    EXPECT_EQ(heard(), "");
}

TEST_F(Buttons, ASwipeCountsInTheDirectionOfItsThreshold) {
    hear({"dragClickCallBack"});
    button(R"("ViewSwipeBinder": {"swipeThreshold": [-100, 0]})");
    // The threshold asks for 100 to the left: the first drag goes the wrong way, the second is 10
    // short and the third has no sideways part.
    for (Vec2 way : {Vec2{150, 0}, Vec2{-90, 0}, Vec2{0, 150}}) driver.drag("View", "", way);
    EXPECT_EQ(heard(), "");
    driver.drag("View", "", {-150, 0});
    // The name is noted whole, because its capital B does not match the ending that hear cuts off.
    EXPECT_EQ(heard(), "dragClickCallBack");
}
