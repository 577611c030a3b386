/*
 * Drives a view with three pages, each as wide as the screen, through taps, drags and passing
 * time, and compares the page number with where the pages really lie. showPages() builds the view,
 * and a test adds dragging or a timer through its arguments. Sliding takes time, so positions are
 * read after the driver has let some of it pass.
 */
#include "ui/graphics/looks.h"
#include "ui/pages/pagemodules.h"

namespace Tavik::test {

struct Pages : Looks {
    // Three pages, a button for each way, and three dots.
    PageScroller& showPages(const std::string& fields, const std::string& modules) {
        // fields follow a finished field and must begin with a comma; modules stand before "kids"
        // and must end with one.
        driver.show(
            R"({"box": "fill", "ScrollView": {"content": "@pages", "horizontal": true, "vertical": false},
            "PageScroller": {"nextButton": "@next", "prevButton": "@prev", "pageSelectionIcons": "@dots",
                             "selectedPage": "UI/Kit[dot]", "unselectedPage": "UI/Kit[white]")" +
            fields + "}, " + modules + R"("kids": [
            {"name": "pages", "box": "fill", "kids": [{"box": "fill"}, {"box": "fill"}, {"name": "last", "box": "fill"}]},
            {"name": "prev", "box": [0, 0, 80, 80], "Selectable": {}},
            {"name": "next", "box": [100, 0, 80, 80], "Selectable": {}},
            {"name": "dots", "box": [200, 0, 80, 80], "kids": [{"name": "a", "box": "fill", "Image": {}},
                {"name": "b", "box": "fill", "Image": {}}, {"name": "c", "box": "fill", "Image": {}}]}]})");
        return driver.get<PageScroller>("View");
    }
};

TEST_F(Pages, SlideByButtonsAndStopAtTheEnds) {
    auto& pages = showPages(R"(, "m_container": "@pages")", "");
    int arrivals = 0;
    auto listening = pages.pageLerpEndCallback.listen([&] { ++arrivals; });
    EXPECT_EQ(driver.rect("View", "pages").width, 2160);
    EXPECT_EQ(driver.rect("View", "last"), (Rect{1440, 0, 720, 1280}));

    driver.tap("View", "prev");
    EXPECT_EQ(pages.currentPage(), 0);
    driver.tap("View", "next");
    EXPECT_EQ(pages.currentPage(), 1);
    // Beyond the end, so it stops at the last page, index 2. Only the moves to 1 and 2 count as
    // arrivals; the tap on prev at page 0 does not.
    pages.LerpToPage(7);
    driver.pass(1.5);
    EXPECT_EQ(driver.rect("View", "last").x, 0);
    EXPECT_EQ(arrivals, 2);
    EXPECT_EQ(driver.sprite("View", "dots/a") + driver.sprite("View", "dots/c"), "whitedot");

    // Two more children no longer match the three dots: this is logged once and the pages start
    // again from 0.
    for (auto* name : {"fourth", "fifth"}) runtime::createObject(name, &driver.at("View", "pages"));
    driver.step(3);
    EXPECT_EQ(pages.pageCount(), 5);
    EXPECT_EQ(pages.currentPage(), 0);
    EXPECT_EQ(driver.log.count("Different count of pages"), 1);
}

TEST_F(Pages, AQuickSwipeGoesOnAndASlowDragToTheNearest) {
    auto& pages = showPages(R"(, "startingPage": 1)", R"("ScrollRectPageScroller": {}, )");
    auto pageAfter = [&](float way, int frames) {
        pages.SetPage(1);
        driver.press({600, 600});
        for (int i = 1; i <= frames; ++i) driver.move({600 + way * float(i) / float(frames), 600});
        driver.release({600 + way, 600});
        driver.pass(1.5);
        EXPECT_EQ(driver.rect("View", "pages").x, -720 * pages.currentPage());
        return pages.currentPage();
    };
    // The same 150 count as a swipe in 12 frames but not in 24, and 90 are too short even in 6. A
    // slow drag of 500 passes half of the 720, so page 2 is nearest.
    EXPECT_EQ(pageAfter(-150, 12), 2);
    EXPECT_EQ(pageAfter(-150, 24), 1);
    EXPECT_EQ(pageAfter(-90, 6), 1);
    EXPECT_EQ(pageAfter(-500, 40), 2);
}

TEST_F(Pages, ATimerTurnsThemRoundUntilTheyAreGone) {
    auto& pages =
        showPages(R"(, "m_container": "@pages")", R"("AutoPageScroller": {"autoScrollSeconds": 2}, )");
    driver.pass(3.5, 0.1);
    // After the last page comes the first again.
    for (int page : {1, 2, 0, 1}) {
        driver.pass(2, 0.1);
        EXPECT_EQ(pages.currentPage(), page);
    }
    runtime::destroy(pages.object());
    driver.pass(3, 0.1);
}

}
