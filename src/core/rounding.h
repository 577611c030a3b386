#pragma once
// Whole numbers out of fractions, divisions and wrapped positions.
#include <climits>
#include <cmath>

#include "basics/names.h"

namespace ZephEngine {

namespace MathExtension {

// The floor, but a value that rounding error left just below a whole number gives that number.
inline double floor(double value) {
    double above = std::ceil(value);
    return std::abs(value - above) <= 1e-10 ? above : std::floor(value);
}
// The same; what no int can hold gives the nearest one that exists.
inline int floorToInt(double value) {
    value = floor(value);
    return value >= INT_MAX ? INT_MAX : value > INT_MIN ? static_cast<int>(value) : INT_MIN;
}

}

namespace ZephMath {

// How many groups of `b` hold `a` things; 0 for groups of none.
inline int roundUpDivide(int a, int b) { return b == 0 ? 0 : static_cast<int>((a + (b - 1LL)) / b); }

// The place of `a` on a ring of `b`; 0 when the ring has no places.
inline int ensurePositiveMod(int a, int b) {
    if (b < 0) throw ArgumentException("mod must be positive");
    if (b == 0) return 0;
    int rest = a % b;
    return rest < 0 ? rest + b : rest;
}

}

}
