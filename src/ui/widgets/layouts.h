#pragma once
// Layouts beyond the engine's rows, columns and grids.
#include "runtime/canvas/image.h"
#include "runtime/canvas/layout/grid.h"
#include "runtime/canvas/layout/stack.h"
#include "runtime/names.h"

namespace Tavik::UI {

// An image that may wish for other sizes than those of its sprite, and takes no room while it has none.
class LayoutImage : public runtime::Image {
public:
    void fields(FieldList& f);
    bool m_IgnoreLayout = false;
    // Below 0: what any image wishes for.
    float m_MinWidth = -1, m_MinHeight = -1, m_PreferredWidth = -1, m_PreferredHeight = -1;
    float m_FlexibleWidth = -1, m_FlexibleHeight = -1;
    int m_LayoutPriority = 1;

    runtime::LayoutSize layoutSize(runtime::Axis axis) const override;
    int layoutPriority() const override { return m_LayoutPriority; }
    bool ignoreLayout() const override { return m_IgnoreLayout || !sprite; }
};

// A grid that draws its children at a scale: each keeps the cell as its box, and takes only the room that it
// is drawn in.
class ZephGridLayoutGroup : public runtime::Grid {
public:
    void fields(FieldList& f);
    Vec3 childScale{1, 1, 1};
    Vec2 childPivot{0.5f, 0.5f};
    bool alignFinalRow = false;  // a last line that is not full is aligned by itself

    void applyVerticalLayout() override;

protected:
    Vec2 cellRoom() const override { return cell * childScale.xy(); }
    bool alignsFinalLine() const override { return alignFinalRow; }

private:
    std::vector<Ref<RectTransform>> _scaled;
    Vec3 _scaledTo;
};

// Stretches cells and gaps until its fixed count of columns, or rows, fills a box further out.
class AdaptiveGridLayoutGroup : public ZephGridLayoutGroup {
public:
    void fields(FieldList& f);
    Ref<RectTransform> m_root;  // none: the parent, or the outermost of the layout groups around it

    void calculateHorizontalLayoutInput() override;

private:
    void fill(runtime::Axis axis);
};

// A column that leans: each child is moved aside by how far down it stands.
class SkewedVerticalLayoutGroup : public runtime::Column {
public:
    void fields(FieldList& f);
    float m_degree = 0;
    bool m_ignoreParentAnchor = false;  // else the group's own place counts too, as while it is scrolled

protected:
    float shiftOf(const RectTransform& child) const override;
};

}
