#pragma once
// Cells of one size, which the children get. Unless told otherwise they fill row after row, as many in a row
// as its width has room for:
//
//   "Grid": {"cell": [118, 118], "gap": [13, 10]}
//   "Grid": {"cell": [200, 260], "constraint": "FixedColumnCount", "constraintCount": 3,
//            "alignment": "UpperCenter"}
#include "runtime/canvas/layout/group.h"

namespace runtime {

NAMED_ENUM(GridCorner, int, UpperLeft, UpperRight, LowerLeft, LowerRight);
NAMED_ENUM(GridConstraint, int, Flexible, FixedColumnCount, FixedRowCount);

class Grid : public LayoutGroup {
public:
    Grid() { fitsHeight = true; }
    void fields(FieldList& f);
    Vec2 cell{100, 100}, gap;
    GridCorner startCorner = GridCorner::UpperLeft;
    Axis startAxis = Axis::Horizontal;  // along which a line is filled
    GridConstraint constraint = GridConstraint::Flexible;
    int constraintCount = 2;

    // How many columns or rows there is room for, or must be.
    int cellCount(Axis axis) const;

protected:
    virtual Vec2 cellRoom() const { return cell; }          // what a cell takes of the grid
    virtual bool alignsFinalLine() const { return false; }  // by itself, where it is not full
    LayoutSize wishesOfChildren(Axis axis) const override;
    void place(Axis axis) override;
    bool isFixed(Axis axis) const;  // whether the constraint tells the count along it

private:
    int linesFor(int perLine) const;
    float lengthOf(int cells, Axis axis) const;
};

}
