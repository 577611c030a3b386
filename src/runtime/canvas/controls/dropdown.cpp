/*
 * Lets one of several options be chosen from a list that opens over everything else. open() lays a
 * catcher for outside presses beneath the list and copies the item once for each option; close()
 * destroys both again. A choice runs through close() and then setValue(), so those who listen to
 * changed find the list shut.
 */
#include "runtime/canvas/controls/dropdown.h"

#include "runtime/canvas/canvas.h"
#include "runtime/canvas/controls/selection.h"
#include "runtime/scene.h"

namespace runtime {

namespace {

constexpr int ON_TOP = 30000;

// Keeps presses from what lies behind. Clicks go on upwards to the drop-down, which closes.
struct Outside : SceneComponent, PointerHandler {
    int gestures() const override { return PRESS; }
};

void lift(SceneObject& object, int order) {
    Ref<Canvas> canvas = object.get<Canvas>();
    if (!canvas) canvas = object.add<Canvas>();
    // Takes over the highest sorting layer among the canvases above, so that the object does not
    // fall behind them by its own.
    for (auto& above : object.parent()->getAllInParents<Canvas>())
        if (sortingLayerOf(above->sortingLayer.name) > sortingLayerOf(canvas->sortingLayer.name))
            canvas->sortingLayer = above->sortingLayer;
    canvas->overridesSorting = true;
    canvas->order = order;
}

}

void Dropdown::fields(FieldList& f) {
    Selectable::fields(f);
    f("options", options)("value", _value)("caption", caption)("placeholder", placeholder);
    f("list", list)("item", item);
}

void Dropdown::addOptions(const std::vector<std::string>& more) {
    options.insert(options.end(), more.begin(), more.end());
}

void Dropdown::clearOptions() {
    // Open entries hold indexes into the old options, so they go first. The value is then set
    // without firing changed.
    close();
    options.clear();
    _value = lowestValue();
}

void Dropdown::setValue(int index) {
    if (options.empty()) return;
    index = std::clamp(index, lowestValue(), int(options.size()) - 1);
    // Fires only for a real change, and after _value holds the new index. With three options, 7
    // counts as 2.
    if (std::exchange(_value, index) != index) changed.fire(index);
}

void Dropdown::arrange() {
    // The options may change without the value, so it can point past their end; then the
    // placeholder shows.
    bool isChosen = _value >= 0 && _value < int(options.size());
    std::string_view shown = isChosen ? std::string_view(options[_value]) : "";
    if (caption && caption->text() != shown) caption->setText(std::string(shown));
    if (placeholder) placeholder->setEnabled(!isChosen);
    if (isOpen() && Selection::wasCancelPressed()) close();
}

// ---- the list

void Dropdown::open() {
    if (isOpen() || !isUsable() || !list || !item) return;
    _outside = createObject("outside", &object());
    // Far larger than the canvas, because it hangs on the drop-down, which may stand near any
    // edge.
    _outside->useRect().setSizeDelta(Canvas::size() * 4);
    _outside->add<Outside>();
    // One below the list, so that the entries still get their own presses.
    lift(*_outside, ON_TOP - 1);
    lift(*list, ON_TOP);
    list->setActive(true);
    for (int i = 0; i < int(options.size()); ++i) addEntry(i);
}

void Dropdown::addEntry(int index) {
    Toggle& entry = instantiate(*item, item->object().parent());
    _entries.push_back(entry.object());
    entry.object().setActive(true);
    if (auto label = entry.object().getInChildren<Label>()) label->setText(options[index]);
    // Set before anyone listens, so that marking the present value is not taken for a choice.
    entry.setOn(index == _value);
    if (index == _value && Selection::isByKeys()) entry.select();
    // The new state is ignored: an entry that was already on is switched off by the click, yet is
    // still the one chosen.
    entry.listening += entry.changed.listen([this, index](bool) {
        close();
        setValue(index);
    });
}

void Dropdown::close() {
    if (!isOpen()) return;
    destroy(_outside);
    for (auto& entry : std::exchange(_entries, {})) destroy(entry);
    if (list) list->setActive(false);
    // The entry that held the selection is gone, so those who steer by keys go on from the
    // drop-down itself.
    if (isActive() && Selection::isByKeys()) select();
}

void Dropdown::onPointerClicked(const PointerEvent& event) {
    if (event.button == PointerButton::Left) onSubmitted();
}

void Dropdown::onDeactivated() {
    Selectable::onDeactivated();
    close();
}

}
