#pragma once
// Attaches several parts at once that were made without a parent, such as those that exist only on some
// screens. A plain member attaches itself where it is declared (element.h).
//
//   UIElementUtil::attachSubMapByAttribute(this, {{"title", _title.get()}, {"_gold", _gold.get(), "coin"}});
#include "ui/element/element.h"

namespace Tavik {

struct AttachSupMapByNameAttribute {
    std::string_view fieldName;
    UIElement* member;
    std::optional<std::string_view> name = {};  // the path, where it is not the field's name
    bool useFieldName() const { return !name; }
};

namespace UIElementUtil {

// In their order, each also added to `outList`. What is missing is logged and skipped.
inline void attachSubMapByAttribute(UIElement* attachTo,
                                    std::initializer_list<AttachSupMapByNameAttribute> marks,
                                    std::vector<UIElement*>* outList = nullptr) {
    if (!attachTo) return LogUtil::logWarning("attachTo is missing");
    for (auto& mark : marks) {
        if (!mark.member) {
            LogUtil::logError(formatText(" _attachSubMapByAttr: UIElement {0} is null.", mark.fieldName));
            continue;
        }
        mark.member->attachTo(*attachTo, mark.name.value_or(mark.fieldName));
        if (outList) outList->push_back(mark.member);
    }
}

}

}
