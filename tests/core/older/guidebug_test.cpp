/*
 * Logs more lines than GUIDebug keeps, then measures in the rendered picture how far down the
 * output reaches.
 */
#include "core/older/guidebug.h"

#include <gtest/gtest.h>

#include "core/time/nextframe.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/output/screen.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

using namespace ZephEngineBridge;

TEST(GUIDebug, ShowsTheLatestLines) {
    runtime::Screen::openHidden(200, 600);
    runtime::createObject("Camera").add<runtime::Camera>();
    // Of the numbers 0 to 24 the last 21 stay, so 4 is the oldest one left.
    for (int i = 0; i < 25; ++i) GUIDebug::Log("wave", i);
    ASSERT_EQ(GUIDebug::lines().size(), 21u);
    EXPECT_EQ(GUIDebug::lines()[0], "wave, 4");

    // The lowest row of the picture in which there is something.
    auto lowest = [] {
        runtime::Runtime::step();
        auto picture = runtime::Screen::picture();
        int row = 0;
        for (int y = 0; y < 600; ++y)
            for (int x = 0; x < 200; ++x)
                if (picture.at(x, y) != 0xFF000000) row = y;
        return row;
    };
    // 21 lines of about 20 pixels each end near row 420.
    EXPECT_NEAR(lowest(), 21 * 20, 20);
    GUIDebug::Clear();
    EXPECT_EQ(lowest(), 0);
    NextFrame::execute([] { GUIDebug::DrawBounds({0, 0, 1, 1}); }, 1);  // upwards from the middle
    EXPECT_NEAR(lowest(), 300, 3);
    runtime::Screen::close();
}
