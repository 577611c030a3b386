// The states that triggers work out, as sounds and as clips.
#include "fixture.h"
#include "platform/audio/audio.h"
#include "runtime/canvas/controls/selection.h"

using namespace Tavik;
using runtime::PointerButton, runtime::Selection;

namespace {

// Stands in for the audio player and strings the names of one-shot sounds together, so their order
// can be compared as one short text.
struct Ear : SceneComponent, IAudioPlayer {
    std::string sounds;
    void playOneShot(const std::string& name) override { sounds += name; }
    void loadAudio(const std::string&) override {}
    void play(const std::string&, const std::string&) override {}
};

struct Triggers : OneControl {
    static constexpr Vec2 ON{360, 640}, OFF{10, 10};
    Ear& ear = runtime::createObject("ear").add<Ear>();

    // Each state sounds as its first letter, Submitted as "!".
    SceneObject& sounding(const std::string& more) {
        ViewAudio::setAudioManager(ear);
        // Of the three entries for Normal only N is heard: neither x nor the blank name turns up
        // in the expected sounds.
        return show(R"("ViewAudioEventTrigger": {"monitorInteractable": true, "settings": [
            {"state": "Normal", "eventName": "x"}, {"state": "Normal", "eventName": "N"}, {"state": "Normal", "eventName": " "},
            {"state": "Highlighted", "eventName": "H"}, {"state": "Pressed", "eventName": "P"},
            {"state": "Selected", "eventName": "S"}, {"state": "Disabled", "eventName": "D"},
            {"state": "Submitted", "eventName": "!"}])" +
                    more + "}");
    }
    // Empties the record as it reads it, so each check covers just the sounds since the one
    // before.
    std::string sounds() { return std::exchange(ear.sounds, {}); }

    // Each clip turns the control to an angle of its own.
    SceneObject& turning(const std::string& more) {
        // Both keys of a clip hold the same angle, so the angle tells which clip played last at
        // whatever moment it is read. The hop lasts 1 second and the other two 0.1.
        return show(R"("ClipPlayer": {}, "ViewAnimationEventTrigger": {"settings": [
            {"state": "Normal", "clip": {"name": "rest", "tracks": {"turn": [[0, 1], [0.1, 1]]}}},
            {"state": "Highlighted", "clip": {"name": "lit", "tracks": {"turn": [[0, 2], [0.1, 2]]}}},
            {"state": "Submitted", "canInterrupt": false, "clip": {"name": "hop", "tracks": {"turn": [[0, 3], [1, 3]]}}}])" +
                    more + "}");
    }
    // Lets the time pass first and then reads the angle, rounded so that float error cannot spoil
    // an exact comparison.
    float angleAfter(double seconds) {
        driver.pass(seconds);
        return std::round(driver.at("View").transform().angle());
    }
};

}

TEST_F(Triggers, PressingOutranksHovering) {
    sounding("");
    EXPECT_EQ(sounds(), "");
    driver.press(ON);
    // Leaving while the button is held makes no sound, as Pressed still holds. Letting go outside
    // leads straight to Normal and submits nothing, hence H, P, N.
    driver.move(OFF);
    driver.release(OFF);
    EXPECT_EQ(sounds(), "HPN");
    // The right button submits too, and Submitted is the one state heard.
    driver.tap("View", "", PointerButton::Right);
    EXPECT_EQ(sounds(), "!");
    element.setProperty("interactable", false);
    // Tapping a disabled control adds nothing to the single D from the change itself.
    driver.tap("View");
    EXPECT_EQ(sounds(), "D");
}

TEST_F(Triggers, OnlyASelectionByTheLogicShowsOnADisabledControl) {
    // With this select type the selection is heard first, and disabling then takes over from it.
    Selection::select(sounding(R"(, "selectType": "EventSystem")"));
    element.setProperty("interactable", false);
    EXPECT_EQ(sounds(), "SD");
    // The element still holds interactable as false when this second view appears, so the S below
    // comes from a control that is disabled.
    sounding(R"(, "selectType": "Binder")");
    element.setProperty("selectElement", true);
    EXPECT_EQ(sounds(), "S");
}

TEST_F(Triggers, AClipThatCannotBeInterruptedEndsAndThenTheStateCatchesUp) {
    turning("");
    EXPECT_EQ(angleAfter(0.5), 1);
    driver.move(ON);
    EXPECT_EQ(angleAfter(0.5), 2);
    // The tap starts the hop, and leaving asks for Normal at once. After 0.5 seconds the hop of 1
    // second still holds the angle at 3; after 1.2 it has ended and the waiting Normal turns it to
    // 1.
    driver.tap("View");
    driver.move(OFF);
    EXPECT_EQ(angleAfter(0.5), 3);
    EXPECT_EQ(angleAfter(0.7), 1);
}

TEST_F(Triggers, AMutedTransitionLeavesTheLastClip) {
    // The second pair goes from a state to itself, which is refused with a line in the log, while
    // the first pair still takes effect.
    turning(
        R"(, "muteSettings": [{"from": "Highlighted", "to": "Normal"}, {"from": "Normal", "to": "Normal"}])");
    EXPECT_TRUE(driver.log.has("Invalid Mute Setting - Transition to self is not allowed"));
    driver.move(ON);
    driver.move(OFF);
    // The way back to Normal is muted, so the angle stays at the 2 of Highlighted.
    EXPECT_EQ(angleAfter(0.5), 2);
}
