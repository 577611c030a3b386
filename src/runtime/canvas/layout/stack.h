#pragma once
// Rows and columns: boxes one after the other, in the middle of the other axis.
//
//   "Row": {"gap": 10}
//   "Column": {"gap": 8, "padding": [12, 12, 12, 12], "alignment": "UpperLeft", "controlsWidth": true}
//
// Children keep their sizes unless the stack controls them. One whose box is "wide" in a column, or "high" in
// a row, stays so.
#include "runtime/canvas/layout/group.h"

namespace runtime {

class Stack : public LayoutGroup {
public:
    void fields(FieldList& f);
    float gap = 0;
    bool controlsWidth = false, controlsHeight = false;  // children get the sizes that they wish for
    bool expandsWidth = false, expandsHeight = false;    // all of them share the room that is left
    bool usesChildScale = false;                         // a child takes as much room as it is drawn
    bool isReversed = false;

protected:
    explicit Stack(Axis axis);
    LayoutSize wishesOfChildren(Axis axis) const override;
    void place(Axis axis) override;
    LayoutSize wishesOf(const RectTransform& child, Axis axis) const;
    virtual float shiftOf(const RectTransform&) const { return 0; }  // of a child, across the stack

private:
    bool controls(Axis axis) const { return axis == Axis::Horizontal ? controlsWidth : controlsHeight; }
    float scaleOf(const RectTransform& child, Axis axis) const;
    bool isLeftAlone(const RectTransform& child, Axis axis) const;
    void placeAlong();
    void placeAcross(Axis axis);
    void placeInRoom(RectTransform& child, Axis axis, float start, float room) const;
    Axis _axis;
};

class Row : public Stack {  // side by side
public:
    Row() : Stack(Axis::Horizontal) {}
};

class Column : public Stack {  // one below the other
public:
    Column() : Stack(Axis::Vertical) {}
};

}
