/*
 * Places children one after the other along one axis and aligns them one by one across it.
 * Measuring adds up the wishes along the stack and takes the largest across; placing then reads
 * that sum back to share out the real length. Both passes ask wishesOf for each child, so they
 * must agree on scale and on which children are left alone.
 */
#include "runtime/canvas/layout/stack.h"

namespace runtime {

// By default only the length along the stack follows the children; the other side keeps its size.
Stack::Stack(Axis axis) : _axis(axis) {
    alignment = Alignment::MiddleCenter;
    (axis == Axis::Horizontal ? fitsWidth : fitsHeight) = true;
}

void Stack::fields(FieldList& f) {
    LayoutGroup::fields(f);
    f("gap", gap)("controlsWidth", controlsWidth)("controlsHeight", controlsHeight);
    f("expandsWidth", expandsWidth)("expandsHeight", expandsHeight);
    f("usesChildScale", usesChildScale)("isReversed", isReversed);
}

float Stack::scaleOf(const RectTransform& child, Axis axis) const {
    return usesChildScale ? along(child.localScale().xy(), axis) : 1;
}

bool Stack::isLeftAlone(const RectTransform& child, Axis axis) const {
    // Anchors that lie apart tie the child's size to this box. Across the stack such a child is
    // neither measured nor placed.
    return axis != _axis && !controls(axis) &&
           along(child.anchorMin(), axis) != along(child.anchorMax(), axis);
}

LayoutSize Stack::wishesOf(const RectTransform& child, Axis axis) const {
    float own = along(child.size(), axis);
    // A child that is not controlled wants exactly the size it has, so shrinking and growing pass
    // it by.
    LayoutSize wishes = controls(axis) ? layoutSizeOf(child.object(), axis) : LayoutSize{own, own, 0};
    if (axis == Axis::Horizontal ? expandsWidth : expandsHeight)
        wishes.flexible = std::max(wishes.flexible, 1.0f);
    return wishes;
}

LayoutSize Stack::wishesOfChildren(Axis axis) const {
    // The count is unsigned, so without the test for no children, taking 1 away would wrap around.
    float gaps = axis == _axis && !children().empty() ? gap * float(children().size() - 1) : 0;
    LayoutSize all{gaps, gaps, 0};
    for (auto& child : children()) {
        if (isLeftAlone(*child, axis)) continue;
        LayoutSize own = wishesOf(*child, axis);
        for (auto kind : {&LayoutSize::min, &LayoutSize::preferred, &LayoutSize::flexible}) {
            float wish = own.*kind * scaleOf(*child, axis);
            all.*kind = axis == _axis ? all.*kind + wish : std::max(all.*kind, wish);
        }
    }
    return all;
}

void Stack::place(Axis axis) { axis == _axis ? placeAlong() : placeAcross(axis); }

void Stack::placeInRoom(RectTransform& child, Axis axis, float start, float room) const {
    float size = controls(axis) ? room : along(child.size(), axis);
    placeChild(child, axis, start + (room - size) * alignmentOn(axis), size, scaleOf(child, axis));
}

// Each child gets its least size. What is left brings all of them towards the sizes that they prefer, and
// what is left then goes to the flexible ones.
void Stack::placeAlong() {
    LayoutSize all = layoutSize(_axis);
    // The box and the wishes both include the padding, so it drops out of the differences.
    float size = along(box().size(), _axis), surplus = size - all.preferred;
    // With 100 at least, 300 preferred and 250 given, this is 150 / 200 = 0.75, and a child that
    // wants 20 to 60 gets 50. Equal sums would divide by zero and take 0 instead.
    float towardsPreferred =
        all.min < all.preferred ? std::clamp((size - all.min) / (all.preferred - all.min), 0.0f, 1.0f) : 0;
    // A surplus of 60 over shares of 1 and 2 gives 20 and 40.
    float perShare = surplus > 0 && all.flexible > 0 ? surplus / all.flexible : 0;
    float start = along(padding.start(), _axis);
    // Alignment matters along the stack only if no flexible child uses up the surplus.
    if (surplus > 0 && all.flexible == 0) start += surplus * alignmentOn(_axis);

    for (std::size_t i = 0, count = children().size(); i < count; ++i) {
        RectTransform& child = *children()[isReversed ? count - 1 - i : i];
        LayoutSize own = wishesOf(child, _axis);
        float room = lerp(own.min, own.preferred, towardsPreferred) + own.flexible * perShare;
        placeInRoom(child, _axis, start, room);
        start += room * scaleOf(child, _axis) + gap;
    }
}

void Stack::placeAcross(Axis axis) {
    for (auto& child : children()) {
        if (isLeftAlone(*child, axis)) continue;
        LayoutSize own = wishesOf(*child, axis);
        float most = own.flexible > 0 ? along(box().size(), axis) : own.preferred;
        // A flexible child fills the room inside the padding and another stops at its preferred
        // size, but neither gets less than its minimum, even if it then sticks out.
        float room = std::max(own.min, std::min(innerSize(axis), most));
        placeInRoom(*child, axis, startOffset(axis, room * scaleOf(*child, axis)) + shiftOf(*child), room);
    }
}

}
