// The engine's canvas, seen and touched through the driver.
#include "runtime/canvas/canvas.h"

#include <gtest/gtest.h>

#include "driver/driver.h"
#include "runtime/canvas/cutoutmask.h"
#include "runtime/canvas/image.h"
#include "runtime/canvas/label.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/output/screen.h"
#include "runtime/effects/particlesystem.h"
#include "runtime/physics/collider.h"

using namespace runtime;
using Tavik::Driver;

namespace {

// Builds small views from JSON through the driver and checks the layout, the picture on the screen
// and what a tap can reach. Each test shows a view, often changes one of its components, and then
// reads rectangles through place, pixels through colorAt or reachability through canTap. The two
// helpers count y from the top, as the JSON boxes do, while the points given to the driver's taps
// count it from the bottom. Where a layout has to follow a resize, a step runs before the new
// rectangle is read.
struct CanvasTest : testing::Test {
    Driver driver;

    // As the files write it: from the upper left.
    Rect place(std::string_view path) {
        Rect r = driver.rect("View", path);
        // The driver's y grows upwards, so the upper edge is 1280, the height of the screen, less
        // the top of the rectangle: a top at 1260 becomes 20. Rounding lets the tests compare
        // whole numbers exactly.
        return {std::round(r.x), std::round(1280 - r.max().y), std::round(r.width), std::round(r.height)};
    }
    // Takes a new picture on each call, so a change to a component shows at once in the next
    // check. The mask drops the alpha byte.
    static std::uint32_t colorAt(int x, int y) { return Screen::picture().at(x, y) & 0xffffff; }
};

}

TEST_F(CanvasTest, ARowIsAsLongAsWhatTakesPartInIt) {
    driver.show(R"({"box": [100, 0, 0, 60], "Row": {"gap": 10, "padding": [5, 0, 5, 0]}, "kids": [
        {"name": "a", "box": [0, 0, 40, 20]},
        {"name": "off", "box": [0, 0, 500, 20], "active": false},
        {"name": "badge", "box": ["right top", 0, 0, 8, 8], "LayoutElement": {"isIgnored": true}},
        {"name": "b", "box": ["high left", 0, 4, 30, 4]}]})");
    // Padding 5, a 40, gap 10, b 30 and padding 5 make 90. The inactive child adds neither its 500
    // nor a gap, and the ignored badge adds nothing either.
    EXPECT_EQ(place(""), (Rect{100, 0, 90, 60}));
    EXPECT_EQ(place("a"), (Rect{105, 20, 40, 20}));
    // b starts after a and the gap, at 105 + 40 + 10 = 155. Its box stretches from top to bottom
    // with 4 left free at each end, hence 60 - 8 = 52.
    EXPECT_EQ(place("b"), (Rect{155, 4, 30, 52}));
    // The badge hangs on the right end of the fitted row: 100 + 90 - 8 = 182.
    EXPECT_EQ(place("badge"), (Rect{182, 0, 8, 8}));
}

TEST_F(CanvasTest, ARowSharesItsRoomByTheWishesOfItsChildren) {
    auto& row =
        driver.show(R"({"box": [0, 0, 500, 50], "Row": {"fitsWidth": false, "controlsWidth": true}, "kids": [
        {"name": "a", "box": [], "LayoutElement": {"min": [20, -1], "preferred": [100, -1], "flexible": [1, -1]}},
        {"name": "b", "box": [], "LayoutElement": {"min": [80, -1], "preferred": [200, -1], "flexible": [3, -1]}}]})");
    // The minimums add up to 100 and the preferred widths to 300. At 500 the spare 200 is split 1
    // to 3, giving 100 + 50 and 200 + 150. At 200, halfway between the two sums, each child gets
    // the middle of its own range: 60 and 140. At 50 both keep their minimum and stick out of the
    // row.
    const struct {
        float room, a, b;
    } CASES[] = {{500, 150, 350}, {300, 100, 200}, {200, 60, 140}, {50, 20, 80}};
    for (auto [room, a, b] : CASES) {
        resize(row.rectTransform(), Axis::Horizontal, room);
        driver.step();
        EXPECT_EQ((Vec2{place("a").width, place("b").width}), (Vec2{a, b})) << room;
        EXPECT_EQ(place("b").x, a) << room;
    }
}

TEST_F(CanvasTest, AColumnKnowsTheHeightOfATextThatItHasWrappedInTheSameFrame) {
    auto& column = driver.show(R"({"box": [0, 0, 700, 0],
        "Column": {"controlsWidth": true, "controlsHeight": true, "expandsWidth": true}, "kids": [
        {"name": "text", "box": [], "Label": {"text": "lantern folk run at dusk", "size": 30}}]})");
    // The box asks for height 0, so what is read here is the height of the text on a single line,
    // which the column has taken over.
    float line = place("").height;
    resize(column.rectTransform(), Axis::Horizontal, 220);
    // One step has to be enough: the width must reach the label before the column asks for its
    // height, or the column would still be one line high.
    driver.step();
    EXPECT_NEAR(place("").height, 2 * line, 4);
    EXPECT_EQ(place("text"), place(""));
}

TEST_F(CanvasTest, FittersFollowTheirContentAndKeepAShape) {
    driver.show(R"({"box": [0, 0, 400, 100], "kids": [
        {"name": "inside", "box": [], "AspectRatioFitter": {"mode": "FitInParent", "ratio": 2}},
        {"name": "around", "box": [], "AspectRatioFitter": {"mode": "EnvelopeParent", "ratio": 2}},
        {"name": "wished", "box": [], "LayoutElement": {"preferred": [30, 40]}, "ContentSizeFitter": {}}]})");
    // The parent is 400 by 100. Fitting inside at ratio 2 is bound by the height, so 200 by 100
    // with 100 free on either side. Enveloping is bound by the width, so 400 by 200 with 50
    // sticking out above and below.
    EXPECT_EQ(place("inside"), (Rect{100, 0, 200, 100}));
    EXPECT_EQ(place("around"), (Rect{0, -50, 400, 200}));
    EXPECT_EQ(place("wished"), (Rect{0, 0, 30, 40}));
}

TEST_F(CanvasTest, ALongTextShrinksAndTellsWhenThatIsNotEnough) {
    driver.show(R"({"box": [0, 0, 200, 50], "Label": {"text": "Belohnungen", "size": 40, "wraps": false}})");
    auto& label = driver.get<Label>("View");
    // The wished width stays that of the full size 40, although the text is drawn smaller.
    EXPECT_GT(label.preferredWidth(), 200);
    // Accepts 179.5 to 200.5, so the shrunken text must nearly fill the box of 200.
    EXPECT_NEAR(label.textRect().width, 190, 10.5f);
    EXPECT_FALSE(label.overflows());
    label.setText("Belohnungen der letzten Patrouille");
    EXPECT_TRUE(label.overflows());
}

TEST_F(CanvasTest, CanvasesFurtherDownLiftOrHideWhatTheyHold) {
    driver.show(R"({"box": "fill", "kids": [
        {"name": "red", "box": [0, 0, 99, 99], "Canvas": {"order": 1}, "Selectable": {},
         "Image": {"sprite": "UI/Kit[white]", "color": "#ff0000"}},
        {"name": "blue", "box": [0, 0, 99, 99], "Selectable": {}, "Image": {"sprite": "UI/Kit[white]", "color": "#0000ff"}}]})");
    auto& canvas = driver.get<Canvas>("View", "red");
    // Order 1 has no effect until overridesSorting is set; up to then the later sibling, blue,
    // lies on top.
    EXPECT_EQ(colorAt(50, 50), 0x0000ffu);
    canvas.overridesSorting = true;
    EXPECT_EQ(colorAt(50, 50), 0xff0000u);
    EXPECT_TRUE(driver.canTap("View", "red"));
    EXPECT_FALSE(driver.canTap("View", "blue"));
    // Turning off the inner canvas takes its image from the screen and its button from the
    // pointer, so blue is free again.
    canvas.setEnabled(false);
    EXPECT_EQ(colorAt(50, 50), 0x0000ffu);
    EXPECT_TRUE(driver.canTap("View", "blue"));
    driver.get<Image>("View", "blue").raycastTarget = false;
    EXPECT_FALSE(driver.canTap("View", "blue"));
}

TEST_F(CanvasTest, AScalerSetsTheSizeOfAUnit) {
    driver.show(R"({"box": "fill", "CanvasScaler": {"referenceResolution": [360, 1280], "match": 0}})");
    // Match 0 goes by the width: 720 / 360 makes a unit two pixels, and 1280 / 2 leaves 640 units
    // of height. Match 1 goes by the height, where 1280 / 1280 keeps one pixel per unit.
    EXPECT_EQ(Canvas::size(), (Vec2{360, 640}));
    driver.get<CanvasScaler>("View").match = 1;
    EXPECT_EQ(Canvas::size(), (Vec2{720, 1280}));
}

TEST_F(CanvasTest, ImagesShowThePartThatIsFilled) {
    driver.show(R"({"box": [0, 0, 100, 100], "Image": {"sprite": "UI/Kit[white]"}})");
    auto& image = driver.get<Image>("View");
    const struct {
        FillFrom from;
        float amount;
        std::string corners;  // upper left, upper right, lower left, lower right
    } CASES[] = {{FillFrom::Left, 0.5f, "#.#."},       {FillFrom::Top, 0.5f, "##.."},
                 {FillFrom::Clockwise, 0.25f, ".#.."}, {FillFrom::Anticlockwise, 0.75f, "#.##"},
                 {FillFrom::Right, NAN, "...."},       {FillFrom::Bottom, 7, "####"}};
    // The turning fills start at the top, so a quarter clockwise covers the upper right alone, and
    // three quarters anticlockwise leave just that corner empty. An amount that is not a number
    // shows nothing, and 7 counts as full.
    for (auto& [from, amount, corners] : CASES) {
        image.fillFrom = from;
        image.fillAmount = amount;
        // One picture serves the four points; colorAt would take a new one for each.
        Pixels picture = Screen::picture();
        std::string seen;
        for (int y : {30, 70})
            for (int x : {25, 75}) seen += (picture.at(x, y) & 0xff) > 128 ? '#' : '.';
        EXPECT_EQ(seen, corners);
    }
}

TEST_F(CanvasTest, ARawImageShowsAPartOfItsTextureAndAFlipMirrorsIt) {
    driver.show(R"({"box": [0, 0, 100, 100], "RawImage": {}, "GraphicFlipEffect": {"m_Horizontal": true}})");
    Pixels halves(8, 1);
    for (int x = 0; x < 8; ++x) halves.at(x, 0) = x < 4 ? 0xffff0000 : 0xff00ff00;
    auto& image = driver.get<RawImage>("View");
    image.texture = makePtr<Texture>(halves);
    // The flip swaps the ends: x = 10 shows the texture at about 0.9 of its width, in the green
    // half.
    EXPECT_EQ(colorAt(10, 50), 0x00ff00u);
    EXPECT_EQ(colorAt(90, 50), 0xff0000u);
    // With the left half alone in use, the same point falls at about 0.45 of the texture, which is
    // still red.
    image.uvRect = {0, 0, 0.5f, 1};
    EXPECT_EQ(colorAt(10, 50), 0xff0000u);
}

TEST_F(CanvasTest, OnlyTheHoleOfAMaskIsSeenAndPressedThrough) {
    driver.show(R"({"box": "fill", "kids": [
        {"name": "next", "box": [100, 100, 80, 80], "Selectable": {}, "Image": {"sprite": "UI/Kit[white]"}},
        {"name": "other", "box": [300, 100, 80, 80], "Selectable": {}, "Image": {"sprite": "UI/Kit[white]"}},
        {"name": "mask", "box": "fill", "CutoutMask": {"color": "#0000ff", "fitTarget": "@^/next"}}]})");
    // The mask comes last and fills the screen, so a tap gets through just where its hole lies
    // over the target.
    EXPECT_TRUE(driver.canTap("View", "next"));
    EXPECT_FALSE(driver.canTap("View", "other"));
    EXPECT_EQ(colorAt(140, 140), 0xffffffu);
    EXPECT_EQ(colorAt(340, 140), 0x0000ffu);
    // Without a target there is no hole left, and the mask takes the tap on next as well.
    driver.get<CutoutMask>("View").fitTarget = nullptr;
    EXPECT_FALSE(driver.canTap("View", "next"));
}

TEST_F(CanvasTest, AClickReachesTheWorldOnlyWhereTheCanvasHasNothing) {
    struct Chest : SceneComponent, PointerHandler {
        int clicks = 0;
        int gestures() const override { return CLICK; }
        void onPointerClicked(const PointerEvent&) override { ++clicks; }
    };
    createObject("camera").add<Camera>();
    auto& chest = createObject("chest").add<Chest>();
    // The collider gives the chest a body that a tap can hit in the middle of the screen; the tap
    // at 100, 100 goes past it.
    chest.object().add<BoxCollider>();
    driver.tapAt({360, 640});
    driver.tapAt({100, 100});
    driver.show(R"({"box": "fill", "PointerShield": {}})");
    driver.tapAt({360, 640});
    // The first tap counts. The third is at the same place, but the shield now lies over it.
    EXPECT_EQ(chest.clicks, 1);
}

TEST_F(CanvasTest, ParticlesLieBetweenThePictures) {
    driver.show(R"({"box": "fill", "kids": [
        {"box": [100, 100], "CanvasParticles": {}, "ParticleSystem": {"sprites": ["UI/Kit[white]"],
         "bursts": [[0, 1]], "speed": [0, 0], "size": [60, 0]}},
        {"box": [100, 0, 200, 200], "Image": {"sprite": "UI/Kit[white]", "color": "#0000ff"}}]})");
    // The particle around x = 100 covers both points. The blue image begins at x = 100 and comes
    // later among the kids, so it hides the particle at 110 but not at 90.
    EXPECT_EQ(colorAt(90, 100), 0xffffffu);
    EXPECT_EQ(colorAt(110, 100), 0x0000ffu);
}
