/*
 * Notices changes to an object's parent, size and children by comparing what it sees at each
 * tellAll with what it saw the time before. Watchers enter and leave a shared list by themselves.
 */
#include "runtime/canvas/watcher.h"

#include "basics/log.h"
#include "runtime/transform.h"

namespace runtime {

static std::vector<BoxWatcher*>& watchers() {
    // Never freed, so watchers that are destroyed at the program's end still find it.
    static auto& all = *new std::vector<BoxWatcher*>;
    return all;
}

BoxWatcher::BoxWatcher() : _place(watchers().size()) { watchers().push_back(this); }

BoxWatcher::~BoxWatcher() {
    auto& all = watchers();
    // The last watcher moves into the free place, so removal shifts nobody else. For the last one
    // itself this changes nothing.
    all.back()->_place = _place;
    all[_place] = all.back();
    all.pop_back();
}

BoxWatcher::Seen BoxWatcher::lookAt(const SceneObject& object) {
    Seen seen;
    if (auto* box = RectTransform::of(object.transform())) seen.size = box->size();
    if (object.parent()) seen.parent = object.parent()->instanceId();
    for (int i = 0; i < object.childCount(); ++i)
        seen.children = seen.children * 1000003 + std::size_t(object.child(i).instanceId());
    return seen;
}

void BoxWatcher::tell() {
    auto& component = dynamic_cast<SceneComponent&>(*this);
    if (!component.isAlive() || !component.object().isActive()) return;
    // The first look is compared with itself and reports nothing. It is stored before the handlers
    // run, so one that throws is not told the same change again.
    Seen now = lookAt(component.object()), before = std::exchange(_seen, now).value_or(now);
    try {
        if (now.parent != before.parent) onParentChanged();
        if (now.size != before.size) onRectResized();
        if (now.children != before.children) onChildrenChanged();
    } catch (...) {
        Log::caught(component.object().path());
    }
}

void BoxWatcher::tellAll() {
    // Goes by index and asks for the size each time, since a handler may add watchers and so move
    // the list.
    for (std::size_t i = 0; i < watchers().size(); ++i) watchers()[i]->tell();
}

}
