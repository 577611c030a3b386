/*
 * Lays children out in equal cells by their index alone. The number of cells in a line decides how
 * many lines there are, so both measuring and placing begin with cellCount.
 */
#include "runtime/canvas/layout/grid.h"

namespace runtime {

void Grid::fields(FieldList& f) {
    LayoutGroup::fields(f);
    f("cell", cell)("gap", gap)("startCorner", startCorner)("startAxis", startAxis);
    f("constraint", constraint)("constraintCount", constraintCount);
}

bool Grid::isFixed(Axis axis) const {
    return constraint ==
           (axis == Axis::Horizontal ? GridConstraint::FixedColumnCount : GridConstraint::FixedRowCount);
}

// Rounds up: 7 children at 3 per line make (7 + 2) / 3 = 3 lines.
int Grid::linesFor(int perLine) const { return (int(children().size()) + perLine - 1) / perLine; }

float Grid::lengthOf(int cells, Axis axis) const {
    // Gaps stand only between cells: 3 cells of 100 with a gap of 10 take 3 * 110 - 10 = 320.
    return cells > 0 ? float(cells) * along(cellRoom() + gap, axis) - along(gap, axis) : 0;
}

int Grid::cellCount(Axis axis) const {
    constexpr float ENDLESS = 1e6f;
    int fixed = std::max(constraintCount, 1);
    if (isFixed(axis)) return fixed;
    // The constraint fixes the other axis, so this one gets as many cells as the children then
    // need.
    if (constraint != GridConstraint::Flexible) return std::max(linesFor(fixed), 1);
    float step = along(cellRoom() + gap, axis);
    // The added gap makes up for the one that the last cell lacks: room for 320 gives 330 / 110 =
    // 3. The small extra keeps rounding from losing a cell that just fits.
    float count = step > 0 ? (innerSize(axis) + along(gap, axis) + 0.001f) / step : ENDLESS;
    return count > 1 ? int(std::min(count, ENDLESS)) : 1;
}

LayoutSize Grid::wishesOfChildren(Axis axis) const {
    if (children().empty()) return {0, 0, 0};
    if (constraint == GridConstraint::Flexible && axis == startAxis) {  // it would like to be a square
        int side = int(std::ceil(std::sqrt(float(children().size()))));
        return {lengthOf(1, axis), lengthOf(side, axis), 0};
    }
    int cells = constraint == GridConstraint::Flexible ? linesFor(cellCount(startAxis)) : cellCount(axis);
    return {lengthOf(cells, axis), lengthOf(cells, axis), 0};
}

void Grid::place(Axis axis) {
    int count = int(children().size()), perLine = cellCount(startAxis),
        inFullLines = count / perLine * perLine;
    bool isAlongLine = axis == startAxis;
    bool isMirrored = axis == Axis::Horizontal ? int(startCorner) % 2 : int(startCorner) / 2;
    int used = std::min(cellCount(axis), isAlongLine ? count : linesFor(perLine));
    for (int i = 0; i < count; ++i) {
        int cells = isAlongLine && alignsFinalLine() && i >= inFullLines ? count - inFullLines : used;
        int index = isAlongLine ? i % perLine : i / perLine;
        // Counts from the far end: the first of 3 cells gets index 2.
        if (isMirrored) index = cells - 1 - index;
        float distance =
            startOffset(axis, lengthOf(cells, axis)) + float(index) * along(cellRoom() + gap, axis);
        placeChild(*children()[i], axis, distance, along(cell, axis));
    }
}

}
