#pragma once
// Tells the tour what looks like a gap between a panel's logic and its view, and is none. The game ignores
// it.
//
//   "OnPurpose": {"unshown": ["bg", "loadingBar.percentage"], "unset": ["state"]}
//
// A name is that of a property, "bar.percentage", or of an element with all that belongs to it, "bar"; "*"
// stands for all. They count from the element that this object shows.
#include "runtime/component.h"
#include "runtime/names.h"

namespace Tavik {

struct OnPurpose : SceneComponent {
    List<std::string> unshown;  // the logic sets them, and the view has no use for them
    List<std::string> unset;    // the view would show them, and the logic has nothing to say

    // These hold for the object and all below it.
    bool isUntranslated = false;  // its texts are the same in all languages
    bool isSmall = false;         // its buttons are smaller than a finger
    bool isNarrow = false;        // it ends with the game where the window is wider

    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("unshown", unshown)("unset", unset);
        f("isUntranslated", isUntranslated)("isSmall", isSmall)("isNarrow", isNarrow);
    }
};

}
