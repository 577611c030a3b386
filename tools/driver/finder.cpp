/*
 * Turns a panel name and a path into a scene object, tells which part of an object can be seen,
 * and finds a point where a gesture gets through to it. A path is followed step by step, and a
 * dead end leads back to the next candidate. Sight rests on Canvas::visitShown, and touch adds a
 * hit test to it. Nothing is kept between calls, so an answer holds only for the scene as it
 * stood.
 */
#include "driver/finder.h"

#include "runtime/canvas/canvas.h"
#include "runtime/canvas/gestures.h"
#include "runtime/canvas/label.h"
#include "runtime/scene.h"
#include "ui/view/scope.h"

namespace Tavik {

using namespace runtime;
using Objects = std::vector<SceneObject*>;

// ---- by name

// Those that fit, of these and all below them: the active ones first, and among equals the nearer.
static Objects searchDown(Objects all, const auto& fits) {
    // The vector grows while it is walked, hence an index and not an iterator. Children go to the
    // end, so the walk runs level by level and nearer objects come first.
    for (std::size_t i = 0; i < all.size(); ++i)
        for (auto* child : all[i]->children()) all.push_back(child);
    std::erase_if(all, [&](auto* object) { return !fits(*object); });
    std::ranges::stable_partition(all, &SceneObject::isActive);
    return all;
}

// An object with a ZephScope ends the descent, so entries nested inside another entry are not
// counted.
static void collectEntries(const SceneObject& object, Objects& entries) {
    for (auto* child : object.children()) {
        if (!child->isActive()) continue;
        child->get<ZephScope>() ? entries.push_back(child) : collectEntries(*child, entries);
    }
}

Objects entriesOf(const SceneObject& list) {
    Objects entries;
    collectEntries(list, entries);
    constexpr float SAME_LINE = 24;  // units by which neighbours may stand higher or lower
    std::ranges::stable_sort(entries, std::greater(), [](auto* entry) { return entry->transform().at().y; });
    for (auto line = entries.begin(); line != entries.end();) {
        // A line is measured from its highest entry: with heights 100, 90 and 70 the limit is 76,
        // so the first two are sorted by x and 70 opens the next line.
        float lowest = (*line)->transform().at().y - SAME_LINE;
        auto end = std::find_if(line, entries.end(),
                                [&](auto* entry) { return entry->transform().at().y < lowest; });
        std::ranges::stable_sort(line, end, {}, [](auto* entry) { return entry->transform().at().x; });
        line = end;
    }
    return entries;
}

static bool answersTo(const SceneObject& object, std::string_view step) {
    if (step.starts_with('='))
        return std::ranges::count(object.getAll<Label>(), step.substr(1),
                                  [](auto& label) { return label->text(); });
    auto scope = object.get<ZephNamespaceScope>();
    return object.name == step || (scope && scope->Namespace == step);
}

static Objects stepFrom(SceneObject& from, std::string_view step) {
    if (auto index = parseNumber<int>(step)) {
        Objects entries = entriesOf(from);
        // An index outside the list falls through to the search by name, so an object named 7 can
        // still be found.
        if (*index >= 0 && *index < int(entries.size())) return {entries[*index]};
    }
    // A label may sit on the object itself, while a name is sought only below it.
    return searchDown(step.starts_with('=') ? Objects{&from} : from.children(),
                      [&](SceneObject& object) { return answersTo(object, step); });
}

// Of several ways the first that ends at something active, else the first that ends at all.
static SceneObject* follow(const Objects& starts, std::string_view path) {
    // A label step takes all that is left of the path, so its text may contain a slash.
    std::string_view step = path.starts_with('=') ? path : path.substr(0, path.find('/'));
    // At the last step the min keeps substr within the path; the empty rest then ends the
    // recursion.
    std::string_view rest = path.substr(std::min(step.size() + 1, path.size()));
    SceneObject* first = nullptr;
    for (auto* start : starts) {
        SceneObject* end = path.empty() ? start : follow(stepFrom(*start, step), rest);
        if (end && end->isActive()) return end;
        if (!first) first = end;
    }
    return first;
}

Ref<SceneObject> findOnPanel(std::string_view panel, std::string_view path) {
    std::string_view name = panel.substr(panel.rfind('/') + 1);
    Objects panels = searchDown(Scene::get().roots(), [&](SceneObject& object) {
        return object.name == name && RectTransform::of(object.transform());
    });
    return follow(panels, path);
}

// ---- by sight

static std::optional<Rect> seenPart(const SceneObject& object, const CanvasLook& look) {
    auto* box = RectTransform::of(object.transform());
    Rect seen = box ? worldRect(*box).common(look.view) : Rect{};
    // A box without width or height still counts as seen, so pointToReach has to check the size
    // itself.
    return seen.width >= 0 && seen.height >= 0 ? std::optional(seen) : std::nullopt;
}

Objects shownIn(const SceneObject& tree) {
    Objects shown;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook& look) {
        if (object.isBelow(tree) && seenPart(object, look)) shown.push_back(&object);
    });
    return shown;
}

std::optional<Rect> seenPartOf(const SceneObject& wanted) {
    std::optional<Rect> seen;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook& look) {
        if (&object == &wanted) seen = seenPart(object, look);
    });
    return seen;
}

// ---- by touch

static Ref<SceneObject> receiverOf(int gestures, const Ref<SceneObject>& hit) {
    return Gestures::objectFor(PointerHandler::Gesture(gestures), hit);
}

Ref<SceneObject> controlFor(SceneObject& object, int gestures) {
    for (auto* shown : shownIn(object))
        if (receiverOf(gestures, shown).orNull() == shown) return shown;
    return receiverOf(gestures, object);
}

std::optional<Vec2> pointToReach(SceneObject& object, int gestures) {
    auto control = controlFor(object, gestures);
    // A control inside the object is aimed at by its own box; one around it only by way of the
    // object, so that the point stays on what was asked for.
    auto seen = control ? seenPartOf(control->isBelow(object) ? *control : object) : std::nullopt;
    if (!seen || seen->width < 1 || seen->height < 1) return {};
    // The middle is tried first, then the quarters, then close to the edges: 50, 25, 75, 4 and 96
    // on a side of 100.
    constexpr float PARTS[] = {0.5f, 0.25f, 0.75f, 0.04f, 0.96f};
    for (float y : PARTS)
        for (float x : PARTS) {
            Vec2 point = seen->min() + seen->size() * Vec2{x, y};
            if (receiverOf(gestures, Gestures::objectAt(point)) == control) return point;
        }
    return {};
}

}
