// The driver's start, its eyes and its time. Its hands are in hands.cpp.
#include "driver/driver.h"

#include <nlohmann/json.hpp>

#include "runtime/assets/tree.h"
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/image.h"
#include "runtime/canvas/label.h"
#include "runtime/device/workers.h"
#include "runtime/draw/output/screen.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time/clock.h"
#include "ui/element/element.h"
#include "ui/packages.h"
#include "ui/text/effects/countingnumbers.h"
#include "ui/view/scope.h"

namespace Tavik {

using namespace runtime;

Driver::Driver(int width, int height) : _now(DateTime(2026, 6, 1) + TimeSpan::fromHours(12)) {
    registerRuntime();
    registerUI();
    Screen::openHidden(width, height);
    Screen::rendersSpritesAhead = false;  // most tests draw none, and it is half of what a start costs
    // The clock reads _now whenever it is asked, so step, skip and setClock take effect at once.
    // It holds a pointer to this driver, which is why the destructor must replace it.
    DeviceClock::replace([this] { return _now; }, [](DateTime) { return TimeSpan(); });
}

Driver::~Driver() {
    destroy(_canvas);
    DeviceClock::replace({});
}

// The canvas is made at the first call and shared by later ones, so a second view joins the first
// on it.
static SceneObject& makeView(std::string_view tree, Ref<SceneObject>& canvas) {
    if (!canvas) {
        canvas = createObject("Canvas");
        canvas->add<Canvas>();
        Canvas::arrangeAll();
    }
    return instantiate(*readTree(parseJson(tree, "View"), "View", "View"), &*canvas);
}

SceneObject& Driver::show(std::string_view tree) {
    SceneObject& view = makeView(tree, _canvas);
    step(2);
    return view;
}

SceneObject& Driver::show(std::string_view tree, const UIElement& element) {
    SceneObject& view = makeView(tree, _canvas);
    // The root of the tree must have a scope. It gets the element before the first frame, so no
    // frame shows the view without its values.
    view.get<ZephScope>()->setPropertyMap(element.map());
    step(2);
    return view;
}

// ---- what is there

SceneObject& Driver::at(Name panel, Name path) const {
    if (auto found = find(panel, path)) return *found;
    throw DriverError(
        formatText("There is no {0}: {1}. Shown are: {2}", panel, path, joinText(shownPanels(), ", ")));
}

// A missing place is simply not shown, where at would throw. This lets the waits ask for things
// that do not exist yet.
bool Driver::isShown(Name panel, Name path) const {
    auto found = find(panel, path);
    return found && seenPartOf(*found);
}

template <class Part> static std::vector<Ref<Part>> shownParts(const SceneObject& tree) {
    std::vector<Ref<Part>> parts;
    for (auto* object : shownIn(tree))
        for (auto& part : object->getAll<Part>())
            if (part->isActive()) parts.push_back(part);
    return parts;
}

// Throws when the place is missing, but returns an empty list when it has no text. Labels that are
// empty or inactive are left out.
std::vector<std::string> Driver::texts(Name panel, Name path) const {
    std::vector<std::string> all;
    for (auto& label : shownParts<Label>(at(panel, path))) {
        // A player too reads a number when it has come to rest.
        auto counter = label->object().get<CountingNumbers>();
        auto& text = counter && counter->isCounting() ? counter->finalText() : label->text();
        if (!text.empty()) all.push_back(text);
    }
    return all;
}

std::string Driver::text(Name panel, Name path) const { return joinText(texts(panel, path), " "); }

// Returns an empty name if no shown image has a sprite, whereas fill throws when there is no
// image.
std::string Driver::sprite(Name panel, Name path) const {
    for (auto& image : shownParts<Image>(at(panel, path)))
        if (image->sprite) return image->sprite->name();
    return {};
}

float Driver::fill(Name panel, Name path) const {
    auto images = shownParts<Image>(at(panel, path));
    if (images.empty()) throw DriverError(formatText("No image is shown at {0}: {1}", panel, path));
    // A bar often lies on a full background: of 1, 1 and 0.4 the answer is 0.4.
    return std::ranges::min(images, {}, [](auto& image) { return image->fillAmount; })->fillAmount;
}

int Driver::count(Name panel, Name list) const { return int(entriesOf(at(panel, list)).size()); }
Rect Driver::rect(Name panel, Name path) const { return worldRect(at(panel, path).rectTransform()); }

std::vector<std::string> Driver::shownPanels() const {
    std::vector<std::string> names;
    Canvas::visitShown([&](SceneObject& object, const CanvasLook&) {
        // The search through the parents includes the object itself, so exactly one scope means an
        // outermost one. Scopes inside a panel are not listed.
        if (object.get<ZephScope>() && object.getAllInParents<ZephScope>().size() == 1)
            names.push_back(object.name);
    });
    return names;
}

void Driver::savePicture(const std::string& file) const { Screen::savePicture(file); }

// ---- time

void Driver::step(int frames, double secondsEach) {
    while (frames-- > 0) {
        _now = _now + TimeSpan{std::llround(secondsEach * double(TimeSpan::SECOND))};
        Assets::finishLoading();
        Workers::finishAll();
        Runtime::step(secondsEach);
        log.check();
        if (afterEachFrame) afterEachFrame();
    }
}

// Rounds to whole frames: 0.25 seconds are 15 of them, and less than half a frame is none.
void Driver::pass(double seconds, double secondsEach) {
    step(int(std::lround(seconds / secondsEach)), secondsEach);
}

// No frame runs during the jump. The game meets the new time in the 60 frames that follow.
void Driver::skip(TimeSpan span) {
    _now = _now + span;
    pass(1);
}

// Asks before it steps: what is already true costs no frame, and a limit of 0 allows only that
// first look. The condition is asked once more after the last frame, before the wait is given up.
void Driver::waitFor(const std::function<bool()>& condition, double limit, Name what) {
    for (double waited = 0; !condition(); waited += FRAME) {
        if (waited >= limit)
            throw DriverError(formatText("Waited {0} seconds in vain for {1}. Shown are: {2}", limit, what,
                                         joinText(shownPanels(), ", ")));
        step();
    }
}

void Driver::waitUntilShown(Name panel, Name path, double limit) {
    waitFor([&] { return isShown(panel, path); }, limit, formatText("{0}: {1} to be shown", panel, path));
}

void Driver::waitUntilGone(Name panel, Name path, double limit) {
    waitFor([&] { return !isShown(panel, path); }, limit, formatText("{0}: {1} to go", panel, path));
}

}
