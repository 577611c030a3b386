/*
 * Shows a graphic while its control is selected or hovered over, and can move it to that control.
 * Selection and pointer events lead to enableTarget() and disableTarget(), which subclasses extend
 * with a sound or a condition. The frame methods ask hasMoved() and let the graphic follow, so
 * _lastPosition is shared between showing and following.
 */
#include "ui/widgets/highlights.h"

#include "platform/audio/audio.h"
#include "runtime/canvas/controls/selection.h"
#include "runtime/transform.h"

namespace Tavik::UI {

using runtime::Selection;

void Highlight::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("graphic", graphic)("relocate", relocate);
}

void Highlight::enableTarget() {
    if (!graphic) return;
    graphic->setActive(true);
    if (!relocate) return;
    _lastPosition = transform().position();
    doRelocate();
}

void Highlight::disableTarget() {
    if (graphic) graphic->setActive(false);
}

void Highlight::doRelocate() {
    if (graphic) graphic->transform().setPosition(transform().position());
}

void Highlight::renew() {
    if (_selected) enableTarget();
}

bool Highlight::hasMoved() {
    // A small step leaves _lastPosition alone, so slow drift adds up: with steps of 0.000004 the
    // third one, at 0.000012, counts as a move.
    if (!relocate || !_selected || (transform().position() - _lastPosition).length() < 1e-5f) return false;
    _lastPosition = transform().position();
    return true;
}

void Highlight::onSelected() {
    _selected = true;
    enableTarget();
}

void Highlight::onDeselected() {
    _selected = false;
    disableTarget();
}

void Highlight::onActivated() {
    auto selected = Selection::selected();
    if (selected.orNull() == &object()) return onSelected();
    auto sharesGraphic = [this](const Ref<Highlight>& other) {
        return graphic && other->graphic == graphic && &other->classInfo() == &classInfo();
    };
    // The selected control shows this same graphic through a highlight of the same class, and
    // hiding it here would take it away there.
    if (selected && std::ranges::any_of(selected->getAll<Highlight>(), sharesGraphic)) return;
    // Named with its class to pass by HoverGraphic's override, which does nothing without
    // handleSelect; the graphic is to start hidden then too.
    Highlight::onDeselected();
}

void Highlight::onDeactivated() {
    if (Selection::selected().orNull() == &object()) disableTarget();
}

// ---- hovering

void HoverGraphic::fields(FieldList& f) {
    Highlight::fields(f);
    f("handleSelect", handleSelect)("onSelectSoundEvent", onSelectSoundEvent);
}

void HoverGraphic::enableTarget() {
    Highlight::enableTarget();
    if (!onSelectSoundEvent.empty()) ViewAudio::playOneShot(onSelectSoundEvent);
}

void HoverGraphic::onPointerExited(const runtime::PointerEvent&) {
    if (!handleSelect || !isSelected()) disableTarget();
}

void HoverGraphic::onSelected() {
    if (handleSelect) Highlight::onSelected();
}

void HoverGraphic::onDeselected() {
    if (handleSelect) Highlight::onDeselected();
}

void HoverGraphic::onFrame() {
    // Moves the graphic directly, as enableTarget() would play the sound at each move.
    if (hasMoved()) doRelocate();
}

// ---- the selection alone

void SelectedGraphic::fields(FieldList& f) {
    Highlight::fields(f);
    f("dontDisableOnDeselect", dontDisableOnDeselect);
}

void SelectedGraphic::disableTarget() {
    // With the flag set the graphic stays visible after deselection but no longer follows, since
    // hasMoved() needs the selection.
    if (!dontDisableOnDeselect) Highlight::disableTarget();
}

void SelectedGraphic::onLateFrame() {
    if (hasMoved()) doPositionFix();
}

}
