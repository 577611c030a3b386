#pragma once
// Rows that get better by levels hold one record for each, the first one for level 1.
#include <algorithm>

#include "basics/names.h"
#include "basics/ptr.h"

namespace Tavik {

// The record of a level; the nearest one where there is no such level. Throws when there is none at all.
template <class T> const T& levelAt(const List<T>& levels, int level) {
    return levels[std::max(std::min<int>(level, levels.size()), 1) - 1];
}

}
