// Which frames a graphics card need not draw again.
#include "runtime/draw/output/cardframe.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// Frames are recorded as plain data, with or without filling the target first, and then compared
// or asked whether drawing them again would change anything.
struct CardFrames : testing::Test {
    Texture picture{Pixels(1, 1)}, mirror{Pixels(1, 1)};

    CardFrame frame(Texture* target, bool fills, float x = 0) {
        CardFrame made;
        if (fills) made.fill(target, {1, 0, 0});
        made.begin(target, picture, Blend::Normal, {});
        const GraphicsVertex corners[] = {
            {x, 0, 255, 255, 255, 255, 0, 0}, {1, 0, 0, 0, 0, 0, 0, 0}, {0, 1, 0, 0, 0, 0, 0, 0}};
        constexpr int ORDER[] = {0, 1, 2};
        made.add(corners, ORDER);
        made.add(corners, ORDER);
        return made;
    }
};

}

TEST_F(CardFrames, AreTheSameOnlyWhereAllIs) {
    EXPECT_EQ(frame(nullptr, true), frame(nullptr, true));
    EXPECT_NE(frame(nullptr, true), frame(nullptr, true, 0.5f));
    EXPECT_NE(frame(nullptr, true), frame(&mirror, true));
    CardFrame clipped = frame(nullptr, true);
    clipped.batches.back().clip = Rect{0, 0, 1, 1};
    EXPECT_NE(frame(nullptr, true), clipped);
    // The second triangle's indices were moved on by the three corners before it.
    EXPECT_EQ(clipped.indices, (std::vector{0, 1, 2, 3, 4, 5}));
}

TEST_F(CardFrames, CannotBeRepeatedWhereATextureIsDrawnOver) {
    EXPECT_TRUE(frame(nullptr, true).isRepeatable());
    EXPECT_TRUE(frame(&mirror, true).isRepeatable());
    // Without a fill the texture's old content stays below, so drawing once more may give another
    // picture.
    EXPECT_FALSE(frame(&mirror, false).isRepeatable());
}
