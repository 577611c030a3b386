// What the driver does with pointers and keys. All of it goes through Input, as from a window.
#include "driver/driver.h"
#include "runtime/canvas/controls/dropdown.h"
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/controls/slider.h"
#include "runtime/input/input.h"
#include "runtime/text/font.h"

namespace Tavik {

using namespace runtime;

// Either gesture will do, so a control that takes only one of them can still be tapped.
constexpr int TAP = PointerHandler::PRESS | PointerHandler::CLICK;

// ---- by points

static Vec2 onScreen(Vec2 onCanvas) { return onCanvas * Canvas::pixelsPerUnit(); }

// Points come in canvas units and are turned into pixels here. The step after each event keeps a
// press, its moves and the release apart.
void Driver::press(Vec2 at, int finger) {
    Input::press(onScreen(at), finger);
    step();
}

void Driver::move(Vec2 to, int finger) {
    Input::move(onScreen(to), finger);
    step();
}

void Driver::release(Vec2 at, int finger) {
    Input::release(onScreen(at), finger);
    step();
}

void Driver::tapAt(Vec2 at) {
    press(at);
    release(at);
    step();
}

// Leaves the finger down, so the caller must release it. The way is cut into equal moves, at least
// one, and the last ends exactly at from + way: four frames over 100 units stop at 25, 50, 75 and
// 100.
void Driver::pull(Vec2 from, Vec2 way, double seconds) {
    press(from);
    int frames = std::max(int(seconds / FRAME), 1);
    for (int i = 1; i <= frames; ++i) move(from + way * (float(i) / float(frames)));
}

// ---- by names

static std::string whyOutOfReach(const Ref<SceneObject>& object, int gestures) {
    // The order matters: the object must exist before it is looked at, and the later answers hold
    // only once the earlier causes are ruled out.
    if (!object) return "there is no such thing";
    auto seen = seenPartOf(*object);
    if (!seen) return object->isActive() ? "it is hidden, cut off or off the screen" : "it is not active";
    if (!controlFor(*object, gestures)) return "nothing there hears this gesture";
    if (seen->width < 1 || seen->height < 1) return "it has no size";
    auto cover = Gestures::objectAt(seen->center());
    return cover ? "it is covered by " + cover->path() : "it lets pointers through";
}

// Looks the object up anew in each round, as it may appear or move while time passes. The first
// try comes before any waiting, and the error only once PATIENCE is used up.
Vec2 Driver::reach(Name panel, Name path, int gestures) {
    for (double waited = 0;; waited += FRAME) {
        auto object = find(panel, path);
        if (auto point = object ? pointToReach(*object, gestures) : std::nullopt) return *point;
        if (waited >= PATIENCE)
            throw DriverError(formatText("Cannot reach {0}: {1}, since {2}. Shown are: {3}", panel, path,
                                         whyOutOfReach(object, gestures), joinText(shownPanels(), ", ")));
        step();
    }
}

bool Driver::canTap(Name panel, Name path) const {
    auto object = find(panel, path);
    if (!object || !pointToReach(*object, TAP)) return false;
    // A point was found, so there is a control to ask. One without a Selectable cannot be disabled
    // and counts as ready.
    auto control = controlFor(*object, TAP)->get<Selectable>();
    return !control || control->interactable;
}

void Driver::tap(Name panel, Name path, PointerButton button) {
    // Indexed by the value of PointerButton, so the order here must match that of the enum.
    constexpr int POINTERS[] = {0, Input::RIGHT_BUTTON, Input::MIDDLE_BUTTON};
    Vec2 point = reach(panel, path, TAP);
    Ref<SceneObject> object = at(panel, path);
    press(point, POINTERS[int(button)]);
    // The finger goes along with a button that is still sliding in.
    auto now = object ? pointToReach(*object, TAP) : std::nullopt;
    // If the press has left no point to reach, the finger lifts where it went down.
    release(now.value_or(point), POINTERS[int(button)]);
    step();
}

void Driver::hold(Name panel, Name path, double seconds) {
    Vec2 point = reach(panel, path, TAP);
    press(point);
    pass(seconds);
    release(point);
    step();
}

void Driver::drag(Name panel, Name path, Vec2 way, double seconds) {
    constexpr double REST = 0.4;
    Vec2 from = reach(panel, path, PointerHandler::DRAG);
    pull(from, way, seconds);
    // The finger rests before it lifts, so the release does not come straight out of the movement
    // as it does in swipe.
    pass(REST);
    release(from + way);
    step();
}

void Driver::swipe(Name panel, Name path, Vec2 way) {
    Vec2 from = reach(panel, path, PointerHandler::DRAG);
    pull(from, way, 0.1);
    release(from + way);
    step();
}

void Driver::hover(Name panel, Name path) { move(reach(panel, path, PointerHandler::HOVER)); }

static void turnWheelAt(Vec2 point, Vec2 notches) {
    // The wheel event carries only its notches, so the pointer must be moved there first. Neither
    // call steps; that is left to the caller.
    Input::move(onScreen(point));
    Input::add({InputEvent::WHEEL, notches});
}

void Driver::turnWheel(Name panel, Name path, float notches) {
    turnWheelAt(reach(panel, path, PointerHandler::WHEEL), {0, notches});
    step(2);
}

void Driver::scrollTo(Name panel, Name path) {
    auto isInView = [&] {
        auto object = find(panel, path);
        auto seen = object ? seenPartOf(*object) : std::nullopt;
        // The middle of the element decides: one that is partly cut off counts as in view once its
        // centre shows.
        return seen && seen->contains(rect(panel, path).center());
    };
    constexpr float NOTCHES = 2;
    waitUntilShown(panel, {}, PATIENCE);
    for (auto& list : at(panel).getAllInChildren<ScrollView>())
        for (float notches : {-NOTCHES, NOTCHES})  // on to its end, then back
            for (std::optional<Vec2> before; list && before != list->normalizedPosition() && !isInView();) {
                auto point = pointToReach(list->object(), PointerHandler::WHEEL);
                // A list that the wheel cannot reach is passed over, and the search goes on with
                // the next.
                if (!point) break;
                before = list->normalizedPosition();
                turnWheelAt(*point, {0, notches});
                step(2);
            }
    if (!isInView()) throw DriverError(formatText("No scrolling brings {0}: {1} into view", panel, path));
}

void Driver::slide(Name panel, Name slider, float part) {
    Vec2 from = reach(panel, slider, PointerHandler::DRAG),
         to = get<HandleControl>(panel, slider).pointAt(part);
    // The handle is pulled by the difference between the two points: from 50 to 80 it goes 30
    // units.
    pull(from, to - from, 0.1);
    release(to);
}

void Driver::choose(Name panel, Name dropdown, Name option) {
    tap(panel, dropdown);
    // The list is asked for only after the tap that opens it. For a dropdown "order" whose list is
    // named "List", the option "By level" gives the path "order/List/=By level"; an empty dropdown
    // name leaves out the first slash.
    Ref<SceneObject> list = get<Dropdown>(panel, dropdown).list;
    tap(panel, formatText("{0}{1}{2}/={3}", dropdown, dropdown.empty() ? "" : "/", list->name, option));
}

// ---- keys

void Driver::pressKey(Name key, double seconds) {
    // A bare name means a key, so "return" becomes "<Keyboard>/return"; a name that begins with <
    // is taken as the whole control.
    std::string control = (key.starts_with('<') ? "" : "<Keyboard>/") + std::string(key);
    Input::set(control, {1, 0});
    step();
    pass(seconds);
    Input::set(control, {});
    step();
}

void Driver::type(Name text) {
    while (!text.empty()) {
        // Takes the character off the front of the text, which is what brings the loop to its end.
        std::string character(Font::takeCharacter(text));
        Input::add({InputEvent::TEXT, {}, 0, character});
        // A line break is sent as text and as the return key too.
        character == "\n" ? pressKey("return") : step();
    }
}

void Driver::type(Name panel, Name field, Name text) {
    // Typed text names no target of its own, so the field must be tapped first.
    tap(panel, field);
    type(text);
}

void Driver::lookAway(double seconds) {
    for (double passed = 0; passed < seconds; passed += FRAME) {
        // Set and cleared before the same step, so the control is never left set; this is repeated
        // for every frame of the time.
        Input::set("<Window>/left", {1, 0});
        Input::set("<Window>/left", {});
        step();
    }
}

}
