/*
 * Lays out a long list as a single row or column. getSize gives the length of an item along the
 * list, onCreateSubUI sets its breadth, and onCopiesMoved puts the objects into sibling order. The
 * template must be set, since its size is what counts where no other is given.
 */
#include "ui/lists/window/linelist.h"

#include "runtime/canvas/layout/sizes.h"

namespace Tavik::UI {

using runtime::along, runtime::AspectMode;

void ViewInfiniteListBinder::fields(FieldList& f) {
    ViewInfiniteListBinderBase::fields(f);
    f("spacing", spacing)("expandOtherAxis", expandOtherAxis)("otherAxisSize", otherAxisSize);
    f("reverseLayoutDir", reverseLayoutDir);
    f("ignoreSetOrder", ignoreSetOrder)("setSiblingFirstPadding", setSiblingFirstPadding);
}

float ViewInfiniteListBinder::getSize() const {
    bool isColumn = axis == Axis::Vertical;
    auto fitter = subUITemplate->get<runtime::AspectRatioFitter>();
    auto following = isColumn ? AspectMode::WidthControlsHeight : AspectMode::HeightControlsWidth;
    std::optional<float> breadth = expandOtherAxis ? along(rectTransform().size(), across()) : otherAxisSize;
    // The fitter counts only if it derives the length from the breadth. At breadth 300 and ratio
    // 2, an item is 150 long in a column and 600 in a row. A ratio of zero, or no known breadth,
    // falls back to the template's own length.
    if (fitter && fitter->mode == following && fitter->ratio > 0 && breadth)
        return isColumn ? *breadth / fitter->ratio : *breadth * fitter->ratio;
    return along(subUITemplate->rectTransform().size(), axis);
}

void ViewInfiniteListBinder::onCreateSubUI(RectTransform& rect) {
    bool isColumn = axis == Axis::Vertical;
    if (!expandOtherAxis) {
        float breadth = otherAxisSize.value_or(along(subUITemplate->rectTransform().size(), across()));
        return runtime::placeFromTopLeft(rect, across(), isColumn ? padding.right : padding.bottom, breadth);
    }
    runtime::span(rect, across(), 0, 1);
    float margins = along(padding.total(), across());
    Vec2 sizeDelta = rect.sizeDelta(), offset = rect.offset();
    // The item is stretched, so its size is given as a difference from its parent's. In a column
    // with left 10, right 30 and pivot 0.5, the difference is -40 and the offset 10 - 40 * 0.5 =
    // -10. In a parent 300 wide that makes 260, from 10 to 270. Only this axis is changed; the
    // other keeps its values.
    along(sizeDelta, across()) = -margins;
    along(offset, across()) =
        (isColumn ? padding.left : padding.bottom) - margins * along(rect.pivot(), across());
    rect.setSizeDelta(sizeDelta);
    rect.setOffset(offset);
}

void ViewInfiniteListBinder::onCopiesMoved() {
    if (ignoreSetOrder) return;
    int sibling = setSiblingFirstPadding.value_or(startingIndex);
    const auto& copies = copiesInOrder();
    // The copies are indexes into subUIScope. Starting at sibling 2, three copies get 2, 3 and 4
    // in list order; with reverseLayoutDir the last copy gets 2 and the first 4.
    for (std::size_t i = 0; i < copies.size(); ++i)
        subUIScope[copies[reverseLayoutDir ? copies.size() - 1 - i : i]]->object().setSiblingIndex(sibling++);
}

}
