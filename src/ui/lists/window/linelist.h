#pragma once
// A long column or row of items of one size, that of the template:
//
//   {"name": "mails", "box": "fill", "ZephNamespaceScope": {}, "ScrollView": {"content": "@all"}, "kids": [
//     {"name": "all", "box": ["wide top"],
//      "ViewInfiniteListBinder": {"subUITemplate": "@mail", "spacing": 12},
//      "kids": [{"name": "mail", "box": [0, 0, 600, 140]}]}]}
//
// A template with an AspectRatioFitter gets its length from its breadth.
#include "ui/lists/window/windowlist.h"

namespace Tavik::UI {

class ViewInfiniteListBinder : public ViewInfiniteListBinderBase {
public:
    void fields(FieldList& f);
    float spacing = 0;
    // Items are as broad as the list within its padding. Else they have `otherAxisSize` or the template's
    // breadth, and begin as far from the left as the padding is at the right, or from the top as at the
    // bottom.
    bool expandOtherAxis = true;
    std::optional<float> otherAxisSize;
    bool reverseLayoutDir = false;  // entries run upwards, or to the left

    // Among the children the copies stand in the order of their entries, from that index on.
    bool ignoreSetOrder = false;
    std::optional<int> setSiblingFirstPadding;

    float getSize() const;  // of an item, along the axis
    int visibleCount() const { return visibleBatchCount(); }

protected:
    Measures measure(Vec2) const override { return {getSize(), spacing, 1}; }
    void onCreateSubUI(RectTransform& rect) override;
    void onCopiesMoved() override;
    bool runsBackwards() const override { return reverseLayoutDir; }
};

}
