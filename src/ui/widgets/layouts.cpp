/*
 * Sizes and places boxes for the canvas's layout rounds: an image with its own size wishes, two
 * grids that build on each other, and a column that leans. The adaptive grid first fits cell and
 * gap to its root in the horizontal input pass and then hands over to the inherited pass, which
 * counts with the new values. Scale and pivot go onto the children last, after the vertical pass.
 */
#include "ui/widgets/layouts.h"

namespace Tavik::UI {

using runtime::Axis, runtime::LayoutSize;

void LayoutImage::fields(FieldList& f) {
    Image::fields(f);
    f("m_IgnoreLayout", m_IgnoreLayout)("m_LayoutPriority", m_LayoutPriority);
    f("m_MinWidth", m_MinWidth)("m_PreferredWidth", m_PreferredWidth)("m_FlexibleWidth", m_FlexibleWidth);
    f("m_MinHeight", m_MinHeight)("m_PreferredHeight", m_PreferredHeight)("m_FlexibleHeight",
                                                                          m_FlexibleHeight);
}

LayoutSize LayoutImage::layoutSize(Axis axis) const {
    auto pick = [axis](float width, float height, float otherwise) {
        float own = axis == Axis::Horizontal ? width : height;
        // Zero is a wish of its own: a flexible width of 0 stays 0, and only a negative number
        // falls back to the sprite's.
        return own >= 0 ? own : otherwise;
    };
    LayoutSize plain = Image::layoutSize(axis);
    return {pick(m_MinWidth, m_MinHeight, plain.min),
            pick(m_PreferredWidth, m_PreferredHeight, plain.preferred),
            pick(m_FlexibleWidth, m_FlexibleHeight, plain.flexible)};
}

// ---- grids

void ZephGridLayoutGroup::fields(FieldList& f) {
    Grid::fields(f);
    f("childScale", childScale)("childPivot", childPivot)("alignFinalRow", alignFinalRow);
}

void ZephGridLayoutGroup::applyVerticalLayout() {
    Grid::applyVerticalLayout();
    // Only when something has changed, so that a card can still sink under a finger.
    if (_scaled == children() && _scaledTo == childScale) return;
    _scaled = children();
    _scaledTo = childScale;
    for (auto& child : _scaled) {
        child->setPivot(childPivot);
        child->setLocalScale(childScale);
    }
}

void AdaptiveGridLayoutGroup::fields(FieldList& f) {
    ZephGridLayoutGroup::fields(f);
    f("m_root", m_root);
}

static bool holdsLayoutGroup(const SceneObject* object) {
    auto group = object ? object->get<runtime::LayoutGroup>() : nullptr;
    return group && group->isActive();
}

// Climbs while both the object and its parent hold an active layout group. In C > B > A > grid,
// with groups on A and B alone, this gives B; a parent without a group is itself the answer.
static RectTransform* rootAround(const SceneObject& object) {
    SceneObject* root = object.parent();
    while (holdsLayoutGroup(root) && holdsLayoutGroup(root->parent())) root = root->parent();
    return root ? RectTransform::of(root->transform()) : nullptr;
}

void AdaptiveGridLayoutGroup::calculateHorizontalLayoutInput() {
    if (!m_root) m_root = rootAround(object());
    for (Axis axis : runtime::BOTH_AXES)
        if (m_root && isFixed(axis)) fill(axis);
    ZephGridLayoutGroup::calculateHorizontalLayoutInput();
}

// Three columns of 90 with gaps of 15 take 300; in a room of 600 both double, to 180 and 30. The
// factor goes to both axes of cell and gap, so a cell keeps its proportions.
void AdaptiveGridLayoutGroup::fill(Axis axis) {
    float count = float(cellCount(axis));
    float room = along(m_root->size() - padding.total(), axis),
          taken = along(cell * count + gap * (count - 1), axis);
    // Cells that were scaled to nothing could never grow again.
    if (!(room > 0 && taken > 0) || std::abs(room - taken) < 0.01f) return;
    cell *= room / taken;
    gap *= room / taken;
}

// ---- the leaning column

void SkewedVerticalLayoutGroup::fields(FieldList& f) {
    Column::fields(f);
    f("m_degree", m_degree)("m_ignoreParentAnchor", m_ignoreParentAnchor);
}

// At 45 degrees the tangent is 1, so a child at y -100 is shifted by -100.
float SkewedVerticalLayoutGroup::shiftOf(const RectTransform& child) const {
    float height = child.offset().y + (m_ignoreParentAnchor ? 0 : rectTransform().offset().y);
    return height * std::tan(runtime::toRadians(m_degree));
}

}
