/*
 * Picks a point to press from what the canvas shows at this moment. Controls that hear the wanted
 * gesture are grouped by path, weighted by how seldom they were chosen, and drawn by the dice
 * until one turns out to be uncovered. The counts in _uses last from call to call; the controls
 * are gathered afresh each time.
 */
#include "players/monkey/aim.h"

#include "basics/text.h"
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/gestures.h"

namespace Tavik {

using namespace runtime;

namespace {

struct Control {
    SceneObject* object;
    Rect seen;
};

bool hears(const SceneObject& object, int gestures) {
    bool doesHear = false;
    object.forEach<PointerHandler>([&](auto& handler) { doesHear |= (handler.gestures() & gestures) != 0; });
    return doesHear;
}

// By their paths, so that the hundred cards of a list count as one thing.
std::map<std::string, std::vector<Control>> shownControls(int gestures) {
    std::map<std::string, std::vector<Control>> controls;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook& look) {
        auto* box = RectTransform::of(object.transform());
        if (!box || !hears(object, gestures)) return;
        Rect seen = worldRect(*box).common(look.view);
        if (seen.width >= 1 && seen.height >= 1) controls[object.path()].push_back({&object, seen});
    });
    return controls;
}

}

Aim::Target Aim::atSomething(int gestures) {
    auto controls = shownControls(gestures);
    // A fresh list of a hundred cards weighs sqrt(9 / 1) = 3, a fresh single button 1, and that
    // button after three uses sqrt(1 / 4) = 0.5.
    std::vector<std::pair<std::string, float>> appeals;
    for (auto& [path, alike] : controls)
        appeals.emplace_back(path,
                             std::sqrt(float(std::min(std::ssize(alike), 9L)) / float(1 + _uses[path])));

    while (!appeals.empty()) {
        // The path is copied, since erase_if below shifts the entries it comes from.
        std::string path = _dice.oneOf(appeals, [](auto& appeal) { return appeal.second; }).first;
        auto& [object, seen] = _dice.oneOf(controls[path]);
        Vec2 at = seen.min() + seen.size() * Vec2{_dice.between(0.2f, 0.8f), _dice.between(0.2f, 0.8f)};
        // Asks who would really get the gesture at this point, as a popup may lie over the
        // control.
        if (Gestures::objectFor(PointerHandler::Gesture(gestures), Gestures::objectAt(at)).orNull() ==
            object) {
            ++_uses[path];
            return {at, path};
        }
        std::erase_if(appeals, [&](auto& appeal) { return appeal.first == path; });  // it is covered
    }
    return atAnyPoint();
}

Aim::Target Aim::atAnyPoint() {
    Vec2 at{_dice.between(0, Canvas::size().x), _dice.between(0, Canvas::size().y)};
    auto hit = Gestures::objectAt(at);
    return {at, formatText("({0:F0}, {1:F0}) {2}", at.x, at.y, hit ? hit->path() : "nothing")};
}

}
