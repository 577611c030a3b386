/*
 * Works in the parent's local space to choose a side for the description, then places arrow, text
 * and hole. The binder starts this whenever its target property changes.
 */
#include "gameui/tooltips/compactitemdescription.h"

#include <cmath>

#include "runtime/time/routine.h"

namespace Tavik {

void CompactItemDescription::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("contentTransform", contentTransform)("pointerTransform", pointerTransform);
    f("unmaskTransform", unmaskTransform);
}

// Lets a box stand on a point of its parent, or hang from it.
static void fix(RectTransform& box, Vec2 point, bool hangs) {
    // A pivot of 0 puts the bottom edge on the point, so the box stands; 1 puts the top edge
    // there, so it hangs.
    box.setPivot({box.pivot().x, hangs ? 1.0f : 0.0f});
    box.setLocalPosition({point, 0});
}

void CompactItemDescription::setPosition(const RectTransform& target) {
    const RectTransform& parent = object().parent()->rectTransform();
    Vec3 at = parent.toLocal(target.position());
    Vec2 room = parent.size() / 2, box = contentTransform->size();
    float height = target.size().y, arrow = pointerTransform->size().y;

    // With room.y 500, a target 100 high, a box of 200 and an arrow of 20, a target at 300 gives
    // 510 and goes below; at 280 it gives 490 and stays above.
    bool isBelow = at.y + height + (box.y + arrow) / 2 > room.y;
    float up = isBelow ? -1.0f : 1.0f;
    float overflow = std::max(0.0f, std::abs(at.x) + box.x / 2 - room.x);

    transform().setLocalPosition({at.x, at.y + up * height / 2, at.z});
    fix(*pointerTransform, {}, isBelow);
    // Shifted towards the middle by what would stick out, while the arrow stays on the target. The
    // height of the arrow keeps the text clear of it.
    fix(*contentTransform, {at.x > 0 ? -overflow : overflow, up * arrow}, isBelow);
    unmaskTransform->setPosition(target.position());
    unmaskTransform->setSize(target.size());
}

void CompactItemDescriptionBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("description", description);
}

void CompactItemDescriptionBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("targetTransform", &CompactItemDescriptionBinder::aimAt);
}

void CompactItemDescriptionBinder::aimAt(const Ref<RectTransform>& target) {
    runtime::Routines::start([description = description, target, hasWaited = false]() mutable {
        if (!std::exchange(hasWaited, true)) return Wait::endOfFrame();
        // Checked only after the wait, as either object may be gone by then.
        if (description && target) description->setPosition(*target);
        return Wait::done();
    });
}

}
