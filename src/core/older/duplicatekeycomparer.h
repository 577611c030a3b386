#pragma once
// Orders keys of which many may be equal. It never answers 0, so it is no order for std::sort or std::map:
// insert a new key in front of the first stored one for which Compare(stored, key) is above 0.
#include "basics/names.h"

namespace Tavik {

template <class TKey> struct DuplicateKeyComparer {
    int Compare(const TKey& x, const TKey& y) const {
        int order = compareDefault(x, y);
        return order ? order : 1;
    }
};

}
