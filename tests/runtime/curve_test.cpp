/*
 * Reads curves and gradients from JSON lists of keys and checks their values at, between and
 * beyond the keys.
 */
#include "runtime/curve.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"

using namespace runtime;

TEST(Curves, PassThroughTheirKeysWithTheirSlopes) {
    // A key is time, value, slope before and slope after. Two keys at time 1 make a jump from 3 to
    // 5, and the slopes of 2 make a straight line after it: 5 + 2 * 0.25 is 5.5.
    auto curve = fromJson<Curve>(parseJson("[[0, 1], [1, 3], [1, 5, 0, 2], [2, 7, 2]]", "c"), "c");
    for (auto [time, value] :
         {std::pair{-1.f, 1.f}, {0, 1}, {0.5f, 2}, {1, 5}, {1.25f, 5.5f}, {2, 7}, {9, 7}})
        EXPECT_NEAR(curve.evaluate(time), value, 1e-5f) << time;
    // Missing slopes are flat, so the curve is already at 3 here; a straight line would be at
    // 2.998.
    EXPECT_NEAR(curve.evaluate(0.999f), 3, 1e-4f);  // then it jumps
    EXPECT_EQ(Curve().evaluate(1), 0);
    EXPECT_NEAR(Curve::linear().evaluate(0.3f), 0.3f, 1e-6f);
    EXPECT_LT(Curve::easeInOut().evaluate(0.1f), 0.05f);
}

TEST(Curves, GradientsMixTheirColours) {
    // Six digits leave alpha full, eight begin with it, and Color has alpha first as well. Halfway
    // between white and black is therefore {1, 0.5, 0.5, 0.5}.
    auto fade = fromJson<Gradient>(parseJson(R"([[0, "#ffffff"], [1, "#ff000000"]])", "g"), "g");
    EXPECT_EQ(fade.evaluate(0.5f), (Color{1, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(fade.evaluate(2), (Color{1, 0, 0, 0}));
    EXPECT_EQ(Gradient().evaluate(0), Color());
}
