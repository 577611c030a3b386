#pragma once
// Works the game, or a single panel, as a player does, without a window. For tests and tools:
//
//   Driver driver;
//   shop.showPanel();
//   driver.tap("Shop", "cards/2/buy");
//   EXPECT_EQ(driver.text("Shop", "gold"), "1,250");
//   driver.passDays(1);
//   driver.savePicture("shop.png");
//
// Places are named by panel and path, see finder.h. Taps and drags are real pointer events where the thing is
// drawn, so what is covered, off the screen or without a size cannot be pressed. Time is the driver's own,
// and what is being loaded is there in the next frame.
//
// What cannot be done throws a DriverError that says why. So does the first frame after an error or exception
// in the log that nobody has expected.
#include <functional>

#include "basics/datetime.h"
#include "driver/finder.h"
#include "driver/logwatch.h"
#include "runtime/canvas/gestures.h"
#include "runtime/scene.h"

namespace Tavik {

class UIElement;

class Driver {
public:
    using Name = std::string_view;
    static constexpr double FRAME = 1.0 / 60;
    static constexpr double PATIENCE = 3;  // seconds that it waits for something to come within reach

    // Opens a hidden screen of so many pixels. The device's clock begins at noon on Monday, 1 June 2026, UTC.
    explicit Driver(int width = 720, int height = 1280);
    ~Driver();

    // Puts a view that is written here on a canvas, as the panel "View"; its scope shows the element.
    SceneObject& show(std::string_view tree);
    SceneObject& show(std::string_view tree, const UIElement& element);

    // ---- What is there. Only `find`, `isShown` and `canTap` answer for what is not.

    Ref<SceneObject> find(Name panel, Name path = {}) const { return findOnPanel(panel, path); }
    SceneObject& at(Name panel, Name path = {}) const;
    template <class T> T& get(Name panel, Name path = {}) const {
        return *at(panel, path).getInChildren<T>(true);
    }

    bool isShown(Name panel, Name path = {}) const;  // drawn on the screen, though maybe behind something
    bool canTap(Name panel, Name path = {}) const;   // within a finger's reach, and interactable
    std::vector<std::string> texts(Name panel, Name path = {}) const;  // all that are shown there and below
    std::string text(Name panel, Name path = {}) const;                // the same, with blanks between
    std::string sprite(Name panel, Name path = {}) const;  // the name of the first one that is shown there
    float fill(Name panel, Name path = {}) const;          // of the emptiest image there
    int count(Name panel, Name list) const;                // of the entries that have a view
    Rect rect(Name panel, Name path = {}) const;           // on the canvas
    std::vector<std::string> shownPanels() const;          // from the back to the front

    // ---- Fingers. Each waits until it can reach the place, and ends a frame after letting go.

    void tap(Name panel, Name path = {}, runtime::PointerButton button = runtime::PointerButton::Left);
    void hold(Name panel, Name path, double seconds);
    void drag(Name panel, Name path, Vec2 way,
              double seconds = 0.25);             // up is positive; it rests before it lets go
    void swipe(Name panel, Name path, Vec2 way);  // quickly, so that a list glides on
    void hover(Name panel, Name path = {});
    void turnWheel(Name panel, Name path, float notches);  // below 0 a list goes on to its end
    // Turns the wheel over the lists of the panel until the thing is there, and in view.
    void scrollTo(Name panel, Name path);
    void slide(Name panel, Name slider, float part);      // from 0 to 1
    void choose(Name panel, Name dropdown, Name option);  // by its text

    // The same by points of the canvas, from its lower left corner. Each takes one frame.
    void press(Vec2 at, int finger = 0);
    void move(Vec2 to, int finger = 0);
    void release(Vec2 at, int finger = 0);
    void tapAt(Vec2 at);

    // ---- Keys: "return", "escape", "left", or a whole path such as "<Gamepad>/a".

    void pressKey(Name key, double seconds = 0);
    void type(Name text);  // into the selected field; "\b" deletes, "\n" is the Return key
    void type(Name panel, Name field, Name text);
    void lookAway(double seconds);  // at another window

    // ---- Time

    void step(int frames = 1, double secondsEach = FRAME);
    void pass(double seconds, double secondsEach = FRAME);  // frame by frame
    void skip(TimeSpan span);                               // the device's clock jumps, then a second passes
    void passDays(double days) { skip(TimeSpan::fromDays(days)); }
    void setClock(DateTime utc) { _now = utc; }
    void waitFor(const std::function<bool()>& condition, double limit = 10, Name what = "a condition");
    void waitUntilShown(Name panel, Name path = {}, double limit = 10);
    void waitUntilGone(Name panel, Name path = {}, double limit = 10);

    // ---- The rest

    void savePicture(const std::string& file) const;
    std::function<void()> afterEachFrame;
    LogWatch log;  // driver.log.expect("no such table")

private:
    Vec2 reach(Name panel, Name path, int gestures);
    void pull(Vec2 from, Vec2 way, double seconds);

    DateTime _now;
    Ref<SceneObject> _canvas;  // for views that are shown by themselves
};

}
