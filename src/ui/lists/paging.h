#pragma once
// For popups that show a long list one page at a time.
#include <algorithm>

#include "basics/names.h"

namespace Tavik {

// At most `amount` items from `startIndex` on. Throws ArgumentOutOfRangeException for a start beyond the end.
template <class T> List<T> getItemInRange(const std::vector<T>& list, int startIndex, int amount) {
    int left = static_cast<int>(list.size()) - startIndex;
    if (startIndex < 0 || left < 0) throw ArgumentOutOfRangeException("startIndex");
    if (amount < 0) throw ArgumentOutOfRangeException("amount");
    auto first = list.begin() + startIndex;
    return List<T>(first, first + std::min(amount, left));
}

}
