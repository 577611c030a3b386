#pragma once
// A long grid of cells, as many side by side as the view has room for. It scrolls to its beginning whenever
// it is shown.
//
//   {"name": "items", "box": "fill", "ZephNamespaceScope": {}, "ScrollView": {"content": "@all"}, "kids": [
//     {"name": "all", "box": ["wide top"], "kids": [{"use": "UI/Kit/ItemBox", "name": "card"}],
//      "ViewInfiniteGridListBinder": {"subUITemplate": "@card", "cellSize": [118, 118],
//                                     "spacing": [12, 12]}}]}
#include "ui/lists/window/windowlist.h"

namespace Tavik::UI {

namespace Binder {

class ViewInfiniteGridListBinder : public ViewInfiniteListBinderBase {
public:
    ViewInfiniteGridListBinder() { isKeepScopeCount = animatesArrivals = true; }

    void fields(FieldList& f);
    Vec2 cellSize{100, 100}, spacing;
    int maxBatchSize = -1;             // cells side by side, and copies made in a frame; -1: as many as fit
    bool isCenterIfNotEnough = false;  // a single batch that is not full stands in the middle
    Ref<RectTransform>
        content;  // its part of a larger content, whose breadth it then fills; none: the view's

    void onActivated() override;

protected:
    Measures measure(Vec2 room) const override;
    int loadBatchSize() const override;
    void onCreateSubUI(RectTransform& rect) override;
    void placeAcross(RectTransform& rect, int index) override;
};

}

using Binder::ViewInfiniteGridListBinder;

}
