/*
 * Keeps the one selected object and passes keys on to it. In each step the device is noted first,
 * then arrows move the selection, then shortcuts get their turn, and what they leave goes to the
 * selected object as Submit or Cancel. Two flags are kept apart: byKeys says that the selection is
 * to be marked, playsByKeys that the last input came from keys or a pad, which is what offer waits
 * for. Whether a control can be reached is found out by asking what a press at its middle would
 * hit.
 */
#include "runtime/canvas/controls/selection.h"

#include "runtime/canvas/canvas.h"
#include "runtime/canvas/controls/keys.h"
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/controls/selectable.h"
#include "runtime/input/input.h"

namespace runtime {

namespace {

constexpr std::string_view SUBMIT[] = {"<Keyboard>/return", "<Keyboard>/keypadEnter", "<Gamepad>/a"};
constexpr std::string_view CANCEL[] = {"<Keyboard>/escape", "<Gamepad>/b", "<Gamepad>/back"};
constexpr struct {
    std::string_view controls[2];
    Vec2 direction;
} WAYS[] = {{{"<Keyboard>/left", "<Gamepad>/dpleft"}, {-1, 0}},
            {{"<Keyboard>/right", "<Gamepad>/dpright"}, {1, 0}},
            {{"<Keyboard>/up", "<Gamepad>/dpup"}, {0, 1}},
            {{"<Keyboard>/down", "<Gamepad>/dpdown"}, {0, -1}}};

constinit Ref<SceneObject> current;
constinit bool byKeys = false;
constinit bool playsByKeys = false;  // also with those that steer and select nothing

bool isOnTopAt(const SceneObject& object, Vec2 point) {
    return Gestures::objectFor(PointerHandler::PRESS, Gestures::objectAt(point)).orNull() == &object;
}

// The controls that a finger could press: seen, in use, and not covered by a popup.
std::vector<Ref<SceneObject>> reachable() {
    std::vector<std::pair<SceneObject*, Vec2>> shown;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook& look) {
        auto control = object.get<Selectable>();
        // Takes the middle of the part that is in view, so a control that is partly scrolled out
        // can still count.
        if (control && control->isActive() && control->isNavigable && control->isUsable())
            shown.push_back({&object, worldRect(object.rectTransform()).common(look.view).center()});
    });
    std::vector<Ref<SceneObject>> all;
    for (auto [object, middle] : shown)
        if (isOnTopAt(*object, middle)) all.push_back(object);
    return all;
}

Vec2 middleOf(const Ref<SceneObject>& object) { return worldRect(object->rectTransform()).center(); }

// The nearest one that way, where a step aside counts thrice. Without a direction, the nearest of all.
Ref<SceneObject> nearest(const std::vector<Ref<SceneObject>>& controls, Vec2 from, Vec2 direction) {
    Ref<SceneObject> best;
    float least = INFINITY;
    for (auto& control : controls) {
        Vec2 way = middleOf(control) - from;
        // Going right, a control at (100, 20) costs 100 + 3 * 20 = 160, so one straight ahead at
        // 120 wins. Without a direction `ahead` is 0, and the cost is three times the plain
        // distance.
        float ahead = dot(way, direction), cost = ahead + 3 * distance(way, direction * ahead);
        // More than 1 ahead is asked for, which also keeps the present control from finding
        // itself.
        if ((ahead > 1 || direction == Vec2{}) && cost < least) best = control, least = cost;
    }
    return best;
}

void navigate(Vec2 direction) {
    auto controls = reachable();
    bool goesOn = std::ranges::count(controls, current), isKept = false;
    // The selected control may use the step itself, as a slider does along its track; then the
    // selection stays.
    if (goesOn)
        PointerHandler::tellAll(current, [&](PointerHandler& h) { isKept |= h.onNavigated(direction); });
    if (isKept) return;
    auto next =
        goesOn ? nearest(controls, middleOf(current), direction) : nearest(controls, Canvas::size() / 2, {});
    byKeys = true;
    if (!next) return;
    // Scrolls before the selection changes, so the control is already in view when its handlers
    // hear of it.
    if (auto list = next->getInParents<ScrollView>()) list->reveal(next->rectTransform());
    Selection::select(next);
}

bool isWithinReach(const Ref<SceneObject>& object) {
    auto control = object ? object->get<Selectable>() : nullptr;
    // Unlike reachable, this does not ask for isNavigable, so a shortcut also works on a button
    // that arrows pass over.
    return control && control->isActive() && control->isUsable() && isOnTopAt(*object, middleOf(object));
}

// A stick that is drawn on the screen sends what a pad does, but with a finger on it.
void noteDevice() {
    for (const InputEvent& event : Input::events()) {
        bool isKey = event.text.starts_with("<Keyboard>") || event.text.starts_with("<Gamepad>");
        if (event.kind == InputEvent::PRESS || event.kind == InputEvent::RELEASE) playsByKeys = false;
        // Half of the full deflection is needed (0.5 squared is 0.25), so a stick near its rest or
        // a key let go changes nothing.
        if (event.kind == InputEvent::CONTROL && isKey && event.value.lengthSquared() >= 0.25f)
            playsByKeys = !Input::pointer().isDown;
    }
}

bool wasCalledBy(const std::string& key) {
    // While the keys have a selection within reach, Submit belongs to that and not to a shortcut.
    if (key == "Submit") return Selection::wasSubmitPressed() && !(byKeys && isWithinReach(current));
    return key == "Cancel" ? Selection::wasCancelPressed() : Input::wasPressed(key);
}

// False where no key of this frame is the shortcut of a button.
bool pressShortcut() {
    std::vector<Ref<SceneObject>> called;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook&) {
        if (object.get<Shortcut>()) called.push_back(&object);
    });
    std::erase_if(called, [](const Ref<SceneObject>& button) {
        // The cheap question about keys comes first; where the button lies is looked up only for
        // those that were called.
        return std::ranges::none_of(button->get<Shortcut>()->keys, wasCalledBy) || !isWithinReach(button);
    });
    if (called.empty()) return false;
    PointerEvent tap;
    tap.clicks = 1;
    for (auto phase : {&PointerHandler::onPointerPressed, &PointerHandler::onPointerReleased,
                       &PointerHandler::onPointerClicked})
        PointerHandler::tellAll(called.back(), [&](PointerHandler& handler) { (handler.*phase)(tap); });
    return true;
}

}

Ref<SceneObject> Selection::selected() { return current; }
bool Selection::isByKeys() { return byKeys; }

void Selection::select(const Ref<SceneObject>& object) {
    if (object == current) return;
    // A copy, because the handlers below may change the very reference that was passed in.
    Ref<SceneObject> next = object;
    // The new object is in place before the old one hears of it, so a handler that asks already
    // finds itself deselected.
    PointerHandler::tellAll(std::exchange(current, next), &PointerHandler::onDeselected);
    // A handler of the old one may have selected something else meanwhile; then this one is no
    // longer told.
    if (current == next) PointerHandler::tellAll(next, &PointerHandler::onSelected);
}

void Selection::offer(SceneObject& control) {
    // A selection within reach that was made by keys is left alone, so an offer repeated in each
    // frame does not pull the player back.
    if (!playsByKeys || (byKeys && isWithinReach(current)) || !isWithinReach(&control)) return;
    byKeys = true;
    select(&control);
}

bool Selection::isSubmitHeld() { return std::ranges::any_of(SUBMIT, Input::isDown); }
bool Selection::wasSubmitPressed() { return std::ranges::any_of(SUBMIT, Input::wasPressed); }
bool Selection::wasCancelPressed() { return std::ranges::any_of(CANCEL, Input::wasPressed); }

void Selection::onPressed(const Ref<SceneObject>& hit) {
    byKeys = false;
    // A press inside the selected object keeps it selected, though byKeys is off and the mark
    // goes.
    if (current && !(hit && hit->isBelow(*current))) select({});
}

void Selection::step() {
    // Comes before the early return, since it must also see pointer events in frames where no key
    // went down.
    noteDevice();
    if (!Input::anythingPressed()) return;
    for (auto& way : WAYS)
        if (std::ranges::any_of(way.controls, Input::wasPressed)) navigate(way.direction);
    bool areTaken = false;
    PointerHandler::tellAll(current, [&](PointerHandler& handler) { areTaken |= handler.takesKeys(); });
    // Someone who takes the keys, or a shortcut that was pressed, uses up Submit and Cancel for
    // this frame.
    if (areTaken || pressShortcut()) return;
    if (wasSubmitPressed()) {
        // A popup may have come over what the keys had chosen.
        if (byKeys && current && !std::ranges::count(reachable(), current)) select({});
        PointerHandler::tellAll(current, &PointerHandler::onSubmitted);
    }
    if (wasCancelPressed()) PointerHandler::tellAll(current, &PointerHandler::onCancelled);
}

}
