#pragma once
// What a carousel's logic and view share.
#include <cmath>
#include <limits>

namespace Tavik {

// The value of "carouselSelectionIndex".
struct ElementSelectionChangesParam {
    int selectionIndex = 0;
    int previousIndex = 0;
    bool invokeChanges = false;  // the view has yet to scroll there
    bool operator==(const ElementSelectionChangesParam&) const = default;
};

// Which of a list of components lies nearest to a world position along x: the first of equals, 0 among none.
template <class Components> int findClosestToSnapTarget(float snapPoint, const Components& elements) {
    float nearest = std::numeric_limits<float>::max();
    int closest = 0, index = 0;
    for (auto& element : elements) {
        if (float distance = std::abs(element->transform().at().x - snapPoint); distance < nearest) {
            nearest = distance;
            closest = index;
        }
        ++index;
    }
    return closest;
}

}
