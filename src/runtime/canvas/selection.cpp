/*
 * Keeps the one selected object of the canvas and moves it by keyboard, gamepad or press. In each
 * step directions come first, then submit and cancel go to whatever is selected by then, unless it
 * takes the keys for itself. Handlers may change the selection while they are being told, so the
 * code reads it again after such calls.
 */
#include "runtime/canvas/selection.h"

#include "runtime/canvas/canvas.h"
#include "runtime/canvas/scrollview.h"
#include "runtime/canvas/selectable.h"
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
// Whether keys were the last to steer the selection; a press clears it.
constinit bool byKeys = false;

// The controls that a finger could press: seen, in use, and not covered by a popup.
std::vector<Ref<SceneObject>> reachable() {
    std::vector<std::pair<SceneObject*, Vec2>> shown;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook& look) {
        auto control = object.get<Selectable>();
        // The middle of the visible part counts, so a control that is half scrolled out is tested
        // where it still shows.
        if (control && control->isActive() && control->isNavigable && control->isUsable())
            shown.push_back({&object, worldRect(object.rectTransform()).common(look.view).center()});
    });
    std::vector<Ref<SceneObject>> all;
    // A control stays in only if a press at that point would go to it and not to something above
    // it.
    for (auto [object, middle] : shown)
        if (Gestures::objectFor(PointerHandler::PRESS, Gestures::objectAt(middle)).orNull() == object)
            all.push_back(object);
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
        // 150 wins. With no direction, ahead is 0 and the cost is three times the distance.
        float ahead = dot(way, direction), cost = ahead + 3 * distance(way, direction * ahead);
        // More than 1 ahead is required, which rules out the control that the search starts from.
        if ((ahead > 1 || direction == Vec2{}) && cost < least) best = control, least = cost;
    }
    return best;
}

void navigate(Vec2 direction) {
    auto controls = reachable();
    // If the selected object is gone or covered, the search starts anew from the middle of the
    // canvas.
    bool goesOn = std::ranges::count(controls, current), isKept = false;
    // A handler that answers true has used the direction itself, and the selection stays.
    if (goesOn)
        PointerHandler::tellAll(current, [&](PointerHandler& h) { isKept |= h.onNavigated(direction); });
    if (isKept) return;
    auto next =
        goesOn ? nearest(controls, middleOf(current), direction) : nearest(controls, Canvas::size() / 2, {});
    byKeys = true;
    if (!next) return;
    if (auto list = next->getInParents<ScrollView>()) list->reveal(next->rectTransform());
    Selection::select(next);
}

}

Ref<SceneObject> Selection::selected() { return current; }
bool Selection::isByKeys() { return byKeys; }

void Selection::select(const Ref<SceneObject>& object) {
    if (object == current) return;
    // A copy, since the handlers below may change what the caller's reference points to.
    Ref<SceneObject> next = object;
    // The new selection stands before the old one is told, so a handler that asks sees the new
    // one.
    PointerHandler::tellAll(std::exchange(current, next), &PointerHandler::onDeselected);
    // If onDeselected has selected something else, that call has told its own object, and this one
    // must stay silent.
    if (current == next) PointerHandler::tellAll(next, &PointerHandler::onSelected);
}

bool Selection::isSubmitHeld() { return std::ranges::any_of(SUBMIT, Input::isDown); }
bool Selection::wasSubmitPressed() { return std::ranges::any_of(SUBMIT, Input::wasPressed); }
bool Selection::wasCancelPressed() { return std::ranges::any_of(CANCEL, Input::wasPressed); }

void Selection::onPressed(const Ref<SceneObject>& hit) {
    byKeys = false;
    // A press on something below the selected object keeps it; a press on nothing clears it.
    if (current && !(hit && hit->isBelow(*current))) select({});
}

void Selection::step() {
    if (!Input::anythingPressed()) return;
    for (auto& way : WAYS)
        if (std::ranges::any_of(way.controls, Input::wasPressed)) navigate(way.direction);
    bool areTaken = false;
    // Asked after navigating, so the answer comes from the control just reached. A text field thus
    // gets Return and Escape for itself.
    PointerHandler::tellAll(current, [&](PointerHandler& handler) { areTaken |= handler.takesKeys(); });
    if (areTaken) return;
    if (wasSubmitPressed()) {
        // A popup may have come over what the keys had chosen.
        if (byKeys && current && !std::ranges::count(reachable(), current)) select({});
        PointerHandler::tellAll(current, &PointerHandler::onSubmitted);
    }
    if (wasCancelPressed()) PointerHandler::tellAll(current, &PointerHandler::onCancelled);
}

}
