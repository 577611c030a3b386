#pragma once
// The view of a StatefulSegmentElement: its buttons stand in the file, each with the children "on", "off" and
// "disabled".
#include "ui/graphics/stateful.h"
#include "ui/lists/staticlist.h"

namespace Tavik {

class ViewStatefulSegmentBinder : public UI::ViewStaticListBinder {};

// A child of another name is logged, and left alone.
class ViewStatefulSegmentButtonBinder : public ViewStatefulBinder {
    StateDict generateStateDict() override {
        StateDict table = ViewStatefulBinder::generateStateDict();
        std::erase_if(table, [this](const Look& child) {
            if (listsState("on, off, disabled", child.stateName)) return false;
            LogUtil::logError(formatText("{0}: {1} is not a valid state (on, off, disabled)",
                                         classInfo().name, child.stateName));
            return true;
        });
        return table;
    }
};

}
