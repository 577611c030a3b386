/*
 * Holds what controls share: whether they can be used, how they look while idle, the mark for
 * players with keys, and the change of scale while held. The selection itself lives in Selection;
 * here it is only asked for and compared.
 */
#include "runtime/canvas/controls/selectable.h"

#include "runtime/canvas/canvas.h"
#include "runtime/canvas/controls/selection.h"
#include "runtime/canvas/image.h"

namespace runtime {

void Selectable::fields(FieldList& f) {
    CanvasPart::fields(f);
    f("interactable", interactable)("isNavigable", isNavigable)("heldScale", heldScale)("idleTint", idleTint);
    f("mark", mark);
}

bool Selectable::isUsable() const {
    // A group that is switched off forbids nothing; one enabled group that is not interactable is
    // enough to block the control.
    auto forbids = [](const Ref<GroupAlpha>& group) { return group->enabled() && !group->interactable; };
    return interactable && std::ranges::none_of(object().getAllInParents<GroupAlpha>(), forbids);
}

void Selectable::select() { Selection::select(object()); }
bool Selectable::isSelected() const { return Selection::selected().orNull() == &object(); }

void Selectable::change(CanvasLook& look) const {
    // Looks at its own switch alone, while isUsable also asks the groups above.
    if (interactable) return;
    look.tint = look.tint * idleTint;
    look.isIdle = true;
}

void Selectable::paint(Painter& painter, const CanvasLook& look) {
    if (!Selection::isByKeys() || !isSelected() || !isNavigable) return;
    constexpr Insets AROUND{-8, -8, -8, -8};
    if (mark) return Image::paintFrame(painter, *mark, transform().matrix(), AROUND.within(box()), look.tint);
    constexpr float WIDTH = 5;
    constexpr Color MARK{1, 0.55f, 0.1f};  // stands out on paper and on the night sky
    Rect in = worldRect(rectTransform());
    // The four bars lie outside the box and leave the corners open.
    for (float x : {in.x - WIDTH, in.max().x}) painter.box({x, in.y, WIDTH, in.height}, MARK * look.tint);
    for (float y : {in.y - WIDTH, in.max().y}) painter.box({in.x, y, in.width, WIDTH}, MARK * look.tint);
}

void Selectable::onPointerPressed(const PointerEvent& event) {
    // A scale already remembered means it is held. A second press would otherwise store the
    // changed scale as the original: with 0.9, it would go to 0.81 and come back only to 0.9.
    if (event.button != PointerButton::Left || !interactable || _scale || heldScale == 1) return;
    _scale = transform().localScale();
    transform().setLocalScale(*_scale * heldScale);
}

void Selectable::letGo() {
    // Without a remembered scale this does nothing, so it may be called more than once.
    if (_scale) transform().setLocalScale(*_scale);
    _scale.reset();
}

}
