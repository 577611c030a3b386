/*
 * Supplies the grid's measures and cell placement to the long list it derives from. measure works
 * out how many cells fit side by side and where the first one starts; placeAcross then uses that
 * offset and the same step to place a cell. Cells have a fixed size, whatever the template's own.
 */
#include "ui/lists/window/gridlist.h"

#include <algorithm>

namespace Tavik::UI::Binder {

using runtime::along;

void ViewInfiniteGridListBinder::fields(FieldList& f) {
    ViewInfiniteListBinderBase::fields(f);
    f("cellSize", cellSize)("spacing", spacing)("maxBatchSize", maxBatchSize);
    f("isCenterIfNotEnough", isCenterIfNotEnough)("content", content);
}

void ViewInfiniteGridListBinder::onActivated() {
    ViewInfiniteListBinderBase::onActivated();
    if (scrollRect) scrollRect->setNormalizedPosition({0, 1});
}

ViewInfiniteGridListBinder::Measures ViewInfiniteGridListBinder::measure(Vec2 room) const {
    float breadth = along(content ? content->size() - padding.total() : room, across());
    float step = along(cellSize + spacing, across());
    // Each cell counts with its spacing: at 118 + 12 = 130, a breadth of 400 holds 3 cells. The
    // 0.001 keeps a breadth of 520 at 4 cells if rounding lands just below. At least one cell is
    // kept however narrow the view, and a step of zero is never divided by.
    int cells = step > 0 ? static_cast<int>(std::clamp(breadth / step + 0.001f, 1.0f, 1000.0f)) : 1;
    if (maxBatchSize >= 1) cells = std::min(cells, maxBatchSize);

    // For 3 cells in 400 the offset is (400 - 390) / 2 = 5, before padding. With only 2 entries
    // and centering on, it is (400 - 260) / 2 = 70.
    int occupied = isCenterIfNotEnough ? std::min(cells, entryCount()) : cells;
    return {.size = along(cellSize, axis),
            .spacing = along(spacing, axis),
            .batchSize = cells,
            .acrossOffset = along(padding.start(), across()) + (breadth - float(occupied) * step) / 2};
}

int ViewInfiniteGridListBinder::loadBatchSize() const {
    // A maxBatchSize of 0 sets no limit on the cells in measure, but here it gives one copy at a
    // time.
    return maxBatchSize == -1 ? ViewInfiniteListBinderBase::loadBatchSize() : std::max(maxBatchSize, 1);
}

void ViewInfiniteGridListBinder::onCreateSubUI(RectTransform& rect) {
    for (Axis each : runtime::BOTH_AXES) runtime::placeFromTopLeft(rect, each, 0, along(cellSize, each));
}

void ViewInfiniteGridListBinder::placeAcross(RectTransform& rect, int index) {
    float distance = measures().acrossOffset + float(index) * along(cellSize + spacing, across());
    runtime::placeFromTopLeft(rect, across(), distance, along(cellSize, across()));
}

}
