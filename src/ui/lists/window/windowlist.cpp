/*
 * Gives a scrolling list a box as long as all its entries need, while a limited number of copies
 * follows the view. The late frame keeps a fixed order: measure, size the box, make or remove
 * copies, then find the batch at the view's edge, which depends on the box just sized. From that
 * batch follows a window of entries, and the copies are shared out anew when its start has moved
 * or a flag asks for it. Changes of the list's entries merely set those flags.
 */
#include "ui/lists/window/windowlist.h"

#include <algorithm>
#include <cmath>

#include "runtime/canvas/layout/sizes.h"
#include "ui/lists/appearing/activation.h"

namespace Tavik::UI::Binder {

using runtime::along;

constexpr int NONE = -1;
constexpr float NEARLY = 0.001f;  // of a batch: what rounding has added is not seen

// Forgives rounding: 3.0005 gives 3 and 3.01 gives 4, while roundDown turns 2.9995 into 3. The
// clamp keeps a huge quotient within what an int can hold.
static int roundUp(float batches) {
    return static_cast<int>(std::ceil(std::clamp(batches - NEARLY, -1e6f, 1e6f)));
}
static int roundDown(float batches) { return -roundUp(-batches); }

void ViewInfiniteListBinderBase::fields(FieldList& f) {
    ViewListBinder::fields(f);
    f("scrollRect", scrollRect)("axis", axis)("padding", padding);
}

// Only now does a list inside of a copy stand where it belongs.
void ViewInfiniteListBinderBase::onStarted() {
    if (!scrollRect) scrollRect = object().getInParents<runtime::ScrollView>();
    if (!scrollRect) throw InvalidOperationException("There is no scroll view above this list.");
    ViewListBinder::onStarted();
}

void ViewInfiniteListBinderBase::onLateFrame() {
    if (!scrollRect || !subUITemplate) return;
    recalculateViewRect();
    applyHorizontalLayout();
    applyVerticalLayout();
    ensureSubUICount();
    if (itemCount() == 0) return;
    _firstVisible = firstVisibleBatch();
    if (_recalculate || _layoutDirty || windowStart(_firstVisible) != _windowStart)
        onCalculateContent(_firstVisible);
}

// ---- measures

bool ViewInfiniteListBinderBase::recalculateViewRect() {
    if (!scrollRect || !subUITemplate) return false;
    Vec2 room = scrollRect->view().size() - padding.total();
    Measures now = measure(room);
    // A room of 600 at a step of 152 is 3.95 batches, so 4. The least is 1, even where the padding
    // leaves no room; 0 stands for a step that is not positive.
    now.visibleBatches = now.step() > 0 ? std::max(1, roundUp(along(room, axis) / now.step())) : 0;
    Measures before = std::exchange(_measures, now);
    if (now != before) setLayoutDirty();
    return now.batchSize != before.batchSize || now.visibleBatches != before.visibleBatches;
}

int ViewInfiniteListBinderBase::batchCount() const {
    return batchSize() > 0 ? (entryCount() + batchSize() - 1) / batchSize() : 0;
}

// At most, with those that are seen in part, and through the padding.
int ViewInfiniteListBinderBase::batchesInSight() const {
    // A view that begins within a batch cuts one at either end, hence one more: 600 at a step of
    // 152 gives 4 + 1 = 5.
    return roundUp(along(scrollRect->view().size(), axis) / _measures.step()) + 1;
}

float ViewInfiniteListBinderBase::length() const {
    // Spacing stands between batches, not after the last: 10 batches of 140 with spacing 12 take
    // 10 * 152 - 12 = 1508.
    float batches = batchCount() > 0 ? float(batchCount()) * _measures.step() - _measures.spacing : 0;
    return batches + along(padding.total(), axis);
}

void ViewInfiniteListBinderBase::applyHorizontalLayout() {
    if (axis == Axis::Horizontal) runtime::resize(rectTransform(), axis, onSetHorizontalSize());
}

void ViewInfiniteListBinderBase::applyVerticalLayout() {
    if (axis == Axis::Vertical) runtime::resize(rectTransform(), axis, onSetVerticalSize());
}

float ViewInfiniteListBinderBase::firstVisibleBatch() const {
    // Entries begin at the top or at the left; backwards, at the other end.
    bool beginsHigh = (axis == Axis::Vertical) != runsBackwards();
    const RectTransform& view = scrollRect->view();
    Rect window = view.rect(), entries = padding.within(rectTransform().rect());
    auto edge =
        runtime::pointIn(rectTransform(), view.toWorld({beginsHigh ? window.max() : window.min(), 0}).xy());
    if (!edge) return _firstVisible;  // pressed flat, as a popup that is about to grow
    // With 380 scrolled past the first entry and a step of 152 this is 2.5, so half of the third
    // batch is out of view. It is negative while the entries begin after the view's edge.
    return along(beginsHigh ? entries.max() - *edge : *edge - entries.min(), axis) / _measures.step();
}

// Half a view before what is seen, as far as the copies reach.
int ViewInfiniteListBinderBase::windowStart(float firstVisible) const {
    int batches = itemCount() / batchSize();
    // With 8 batches of copies, 4 visible, 5 in sight and 10.5 as the first of 100, this gives 11
    // - 2 = 9, so copies cover batches 9 to 16. The next line moves the start on when few copies
    // exist, so that they reach the far end of the view. The one after it wins over both: the
    // first batch in sight stays covered. Near the end, 96 + 8 would pass 100, so the start
    // becomes 92.
    int start = roundUp(firstVisible) - visibleBatchCount() / 2;
    start = std::max(start, roundDown(firstVisible) + batchesInSight() - batches);
    start = std::min(start, roundDown(firstVisible));
    if (start + batches >= batchCount()) start = std::max(batchCount() - batches, 0);
    return itemCount() >= entryCount() ? 0 : std::max(start, 0) * batchSize();
}

// ---- how many copies

int ViewInfiniteListBinderBase::getRequiredSubUICount() const {
    // Returning here also keeps batchesInSight() from dividing by a step of 0.
    if (visibleBatchCount() == 0) return 0;
    // Padding can make the visible batches fewer than those in sight. A view of 600 with 400 of
    // padding and a step of 100 has 2 visible but up to 7 in sight, so it needs 7 batches, not 4.
    return std::min(batchSize() * std::max(2 * visibleBatchCount(), batchesInSight()), entryCount());
}

void ViewInfiniteListBinderBase::ensureSubUICount() {
    int wanted = getRequiredSubUICount();
    if (isKeepScopeCount && visibleBatchCount() > 0) wanted = std::max(wanted, itemCount());
    if (wanted != itemCount()) {
        // This stays set over several frames, as one frame makes at most loadBatchSize() copies.
        // With 10 a frame, going from none to 25 takes three frames, and then
        // onAllSubUIScopeLoaded gets -1, since no copy was there before.
        if (!_loadingSince) _loadingSince = itemCount() - 1;
        for (int made = 0; itemCount() < wanted && made < loadBatchSize(); ++made)
            createSubUI(itemCount(), (*contentSeq)[itemCount()]);
        while (itemCount() > wanted) removeScope(itemCount() - 1);
        setRecalculate();
    }
    if (_loadingSince && wanted == itemCount()) onAllSubUIScopeLoaded(*std::exchange(_loadingSince, {}));
}

ZephScope& ViewInfiniteListBinderBase::createSubUI(int index, const MapEntry& content) {
    if (!RectTransform::of(subUITemplate->transform()))
        throw InvalidOperationException("The template of a list that scrolls needs a box.");
    ZephScope& item = ViewListBinder::createSubUI(index, content);
    _shown.insert(_shown.begin() + index, NONE);
    hideItem(item);
    // The list sets the item's size itself, and a running fitter would work against that.
    if (auto fitter = item.object().get<runtime::AspectRatioFitter>()) fitter->setEnabled(false);
    onCreateSubUI(item.rectTransform());
    return item;
}

void ViewInfiniteListBinderBase::removeSubUI(int index) {
    _shown.erase(_shown.begin() + index);
    ViewListBinder::removeSubUI(index);
}

void ViewInfiniteListBinderBase::returnTemplateInstance(SceneObject& instance) {
    scopeOf(instance).id.clear();
    onReturnSubUI(instance.rectTransform());
    ViewListBinder::returnTemplateInstance(instance);
}

Ref<ZephScope> ViewInfiniteListBinderBase::getSubUI(int) {
    throw NotSupportedException("A list that scrolls has no item for each entry.");
}

// ---- which copy shows what

// A copy whose entry is still in the window stays as it is; the others take what is new there.
void ViewInfiniteListBinderBase::onCalculateContent(float firstVisible) {
    bool placesAll = std::exchange(_layoutDirty, false);
    _recalculate = false;
    _windowStart = windowStart(firstVisible);
    // The last batch may be incomplete. With 22 entries in batches of 4, 12 copies and a window
    // from entry 12, the size is 10, and the two copies left over are hidden below.
    _copyOf.assign(std::clamp(entryCount() - _windowStart, 0, itemCount()), NONE);
    int size = static_cast<int>(_copyOf.size());
    auto isInWindow = [&](int entry) { return entry >= _windowStart && entry < _windowStart + size; };
    for (int copy = 0; copy < itemCount(); ++copy)
        if (isInWindow(_shown[copy])) _copyOf[_shown[copy] - _windowStart] = copy;

    // Where an item answers by changing the list, the rest is left to the next frame.
    for (int i = 0, spare = 0; i < size; ++i) {
        // A spare copy is one whose entry lies outside the window. updateSubUIState gives it an
        // entry inside, so the next search passes over it without an extra step.
        if (_copyOf[i] == NONE) {
            while (isInWindow(_shown[spare])) ++spare;
            _copyOf[i] = spare;
        } else if (placesAll) {
            place(_copyOf[i]);
        }
        updateSubUIState(_copyOf[i], _windowStart + i);
        // placesAll has already used up the flag, so it is set again for the copies that this pass
        // did not reach.
        if (_recalculate || !isAlive()) return setLayoutDirty();
    }
    for (int copy = 0; copy < itemCount(); ++copy)
        if (!isInWindow(_shown[copy])) updateSubUIState(copy, NONE);
    onCopiesMoved();
}

void ViewInfiniteListBinderBase::updateSubUIState(int copy, int entry) {
    ZephScope& item = *subUIScope[copy];
    // Stored first, because place() reads the entry from _shown.
    int before = std::exchange(_shown[copy], entry);
    if (entry == NONE) {
        if (item.propertyMap()) beginRemove(item);
        item.id.clear();
        return hideItem(item);
    }
    MapEntry map = (*contentSeq)[entry];
    // A changed entry, or another one that an insertion moved to this number, arrives here with a
    // different map, and the copy is kept for it.
    if (entry == before) {
        if (item.propertyMap() != map) showItem(item, map);
        return;
    }
    item.id = std::to_string(entry);
    if (activation) activation->setSubUIToCompleteView(item);
    place(copy);
    if (before == NONE || animatesArrivals)
        setPropertyAfterActivate(item, map);
    else
        showItem(item, map);
}

void ViewInfiniteListBinderBase::place(int copy) {
    RectTransform& box = subUIScope[copy]->rectTransform();
    float distance = float(_shown[copy] / batchSize()) * _measures.step();
    // With 10 entries that take 1508, entry 0 begins at 1508 - 0 - 140 = 1368 and the last at 0,
    // before the padding at the start is added.
    if (runsBackwards()) distance = length() - along(padding.total(), axis) - distance - _measures.size;
    runtime::placeFromTopLeft(box, axis, along(padding.start(), axis) + distance, _measures.size);
    placeAcross(box, _shown[copy] % batchSize());
}

// ---- changes of the list: however many there are, the late frame looks once

void ViewInfiniteListBinderBase::_initializeSeq() {
    // The old numbers belong to the former list. If they stayed, a copy that showed its entry 3
    // would pass for one that already shows entry 3 of the new list.
    std::ranges::fill(_shown, NONE);
    noteCountChange();
}

void ViewInfiniteListBinderBase::releaseElements(bool releaseAll) {
    // As long as there is a list, its copies stay for reuse unless all are to go.
    if (releaseAll || !contentSeq) ViewListBinder::releaseElements(true);
    setRecalculate();
}

void ViewInfiniteListBinderBase::handleAdded(int, const MapEntry&) { noteCountChange(); }
void ViewInfiniteListBinderBase::handleRemove(int, const MapEntry&) { noteCountChange(); }
void ViewInfiniteListBinderBase::handleCleared() { noteCountChange(); }
void ViewInfiniteListBinderBase::handleUpdate(int, const MapEntry&, const MapEntry&) { setRecalculate(); }

void ViewInfiniteListBinderBase::noteCountChange() {
    setLayoutDirty();
    setRecalculate();
}

}
