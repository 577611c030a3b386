// What cameras see of the scene, in small pictures: 100 x 100 pixels, 100 for a unit, 0, 0 in the middle.
#include <SDL.h>
#include <gtest/gtest.h>

#include "basics/log.h"
#include "runtime/device/workers.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/colorbyte.h"
#include "runtime/draw/debugdraw.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

using namespace runtime;

// These tests put sprites and cameras into a scene, run a frame, and compare single pixels of the
// finished picture with the colours expected there. A fixture gives each of them a hidden screen,
// a camera at the origin and an atlas of three sprites, and afterwards clears the scene before it
// closes the screen. A change to an object shows only after another frame, so the helper that
// reads a pixel runs one first. Later tests open a window on SDL's dummy driver in place of the
// hidden screen, or use the painter and the texture sheets without a scene.
TEST(ColorByte, CutsOffWhatLiesOutside) {
    const float NOTHING = std::nanf(""), ALL = INFINITY;
    // Half of 255 is 127.5 and has to come out as 128, so the value is rounded and not cut.
    // Not-a-number compares as false with everything, so a plain comparison with the limits may
    // let it through; it has to become 0.
    for (auto [part, byte] :
         {std::pair{-1.0f, 0}, {0.5f, 128}, {1.0f, 255}, {9.0f, 255}, {ALL, 255}, {NOTHING, 0}})
        EXPECT_EQ(colorByte(part), byte) << part;
}

namespace {

// Alpha is in the top byte, then red, green and blue. So a shift by 16 brings down red, and a
// shift by 24 alpha.
constexpr std::uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF, WHITE = 0xFFFFFFFF,
                        BLACK = 0xFF000000;

class DrawingTest : public testing::Test {
protected:
    // The orthographic size is half the height of the view, so 0.5 shows one unit on 100 pixels. A
    // sprite of 20 is 0.2 units wide. In "halves" the second box is 10 wide and 5 off the middle,
    // so it covers just the right half. In "frame" the green box of 12 leaves a red rim of 4 on
    // each side, as wide as the border.
    void SetUp() override {
        Screen::openHidden(100, 100);
        camera = &createObject("camera").add<Camera>();
        camera->orthographicSize = 0.5f;
        atlas = SpriteAtlas::parse(R"({"size": 20, "sprites": {
            "box": {"shape": "box"},
            "halves": [{"shape": "box", "fill": "#ff0000"}, {"shape": "box", "size": [10, 20], "at": [5, 0], "fill": "#0000ff"}],
            "frame": {"border": 4, "layers": [{"shape": "box", "fill": "#ff0000"}, {"shape": "box", "size": 12, "fill": "#00ff00"}]}
        }})",
                                   "test");
    }
    // One more frame runs after the scene is cleared and while the screen still stands. A test may
    // have closed the screen itself, so closing it twice has to work.
    void TearDown() override {
        Scene::get().destroyAll(true);
        Runtime::step(0);
        Screen::close();
    }
    // The default colour leaves those of the sprite as they are. The renderer belongs to its
    // object, so the reference must not be used once that is destroyed.
    SpriteRenderer& add(const char* sprite, Vec2 at = {}, Color color = {}) {
        auto& object = createObject(sprite);
        object.transform().setAt(at);
        auto& renderer = object.add<SpriteRenderer>();
        renderer.sprite = atlas->getSprite(sprite);
        renderer.color = color;
        return renderer;
    }
    // The only one there is. Its number depends on the version of SDL.
    static SDL_Window* window() {
        // The search tries the numbers up to 100 and gives null if no window has any of them.
        std::uint32_t number = 1;
        while (number < 100 && !SDL_GetWindowFromID(number)) ++number;
        return SDL_GetWindowFromID(number);
    }
    // The colour at a point of the world.
    std::uint32_t at(float x, float y) {
        // No time passes in this frame; it only makes the latest changes visible.
        Runtime::step(0);
        // The world's y grows upwards and the picture's rows count downwards: (0.25, 0.25) is
        // column 75, row 25. This holds for a camera at the origin and a picture of 100 x 100, and
        // x must stay below 0.5, which would already be column 100.
        return Screen::picture().at(int(50 + x * 100), int(50 - y * 100));
    }
    Ref<Camera> camera;
    Ptr<SpriteAtlas> atlas;
};

}

TEST_F(DrawingTest, ShowsSpritesWhereTheirObjectsAre) {
    // The box reaches from 0.1 to 0.3 sideways and from 0.2 to 0.4 upwards, so the points tested
    // lie just inside its corner and just outside its left edge.
    auto& box = add("box", {0.2f, 0.3f}, {1, 0, 0});
    EXPECT_EQ(at(0.2f, 0.3f), RED);
    EXPECT_EQ(at(0.11f, 0.21f), RED);
    EXPECT_EQ(at(0.09f, 0.3f), BLACK);

    // Turned by 45 degrees, its corners are 0.1 x 1.414 = 0.141 from the middle. The upper one
    // reaches 0.441, and the place of the old corner is free.
    box.transform().setAngle(45);
    EXPECT_EQ(at(0.2f, 0.43f), RED);
    EXPECT_EQ(at(0.11f, 0.21f), BLACK);

    box.transform().setAngle(0);
    // Twice as large, it begins at 0 and 0.1. A z scale of 0 must not make it vanish.
    box.transform().setLocalScale({2, 2, 0});
    EXPECT_EQ(at(0.02f, 0.12f), RED);

    // Half of full red over black leaves about 128 in the red byte.
    box.color.a = 0.5f;
    EXPECT_NEAR(at(0.2f, 0.3f) >> 16 & 255, 128, 2);
    box.object().setActive(false);
    EXPECT_EQ(at(0.2f, 0.3f), BLACK);
}

// Both boxes cover the origin, so its colour tells which was drawn last. Each step brings in a
// rule that outranks those before it: creation, z, y, sorting order, and at last the layer, whose
// names are listed from back to front.
TEST_F(DrawingTest, DrawsInOneOrder) {
    setSortingLayers({"Ground", "Default", "Sky"});
    auto& first = add("box", {}, {1, 0, 0});
    auto& second = add("box", {}, {0, 1, 0});
    EXPECT_EQ(at(0, 0), GREEN);  // creation

    second.transform().setPosition({0, 0, 1});
    EXPECT_EQ(at(0, 0), RED);  // larger z first
    // Red now covers -0.05 to 0.15 and so still the origin. It is drawn before green although
    // green has the larger z.
    first.transform().setPosition({0, 0.05f, 0});
    EXPECT_EQ(at(0, 0), GREEN);  // higher y first
    first.sortingOrder = 1;
    EXPECT_EQ(at(0, 0), RED);
    second.setSortingLayer("Sky");
    EXPECT_EQ(at(0, 0), GREEN);
    second.setSortingLayer("Ground");
    EXPECT_EQ(at(0, 0), RED);
    // Default lies above Ground, where green is. An unknown layer placed below Ground would let
    // green show.
    first.setSortingLayer("nowhere");  // as Default
    EXPECT_EQ(at(0, 0), RED);
}

TEST_F(DrawingTest, MirrorsSlicesAndTiles) {
    auto& halves = add("halves");
    EXPECT_EQ(at(-0.05f, 0), RED);
    EXPECT_EQ(at(0.05f, 0), BLUE);
    halves.flipX = true;
    EXPECT_EQ(at(-0.05f, 0), BLUE);
    // The negative scale mirrors what flipX has mirrored already, and the two cancel out.
    halves.transform().setLocalScale({-1, 1, 1});  // as a mirrored parent does
    EXPECT_EQ(at(-0.05f, 0), RED);
    destroy(halves.object());

    auto& frame = add("frame");
    // The frame now covers -0.4 to 0.4 and -0.2 to 0.2 with a rim of 0.04. The first point is 0.02
    // inside the edge, the second 0.05. If the sprite were simply stretched, the rim would be 0.16
    // wide at the sides and the second point red.
    frame.drawMode = DrawMode::Sliced;
    frame.size = {0.8f, 0.4f};
    EXPECT_EQ(at(-0.38f, 0.18f), RED);
    EXPECT_EQ(at(-0.35f, 0.15f), GREEN);  // the border kept its width
    EXPECT_EQ(at(0.35f, -0.15f), GREEN);
    EXPECT_EQ(at(0.41f, 0), BLACK);
    EXPECT_EQ(frame.bounds(), (Rect{-0.4f, -0.2f, 0.8f, 0.4f}));

    // Tiles of 0.2 fit four times into 0.8, each with its own rim. Tile i starts at -0.4 + 0.2 i,
    // so one point lies 0.01 inside its rim and the other in its middle.
    frame.drawMode = DrawMode::Tiled;
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(at(-0.39f + 0.2f * float(i), 0.1f), RED) << i;
        EXPECT_EQ(at(-0.3f + 0.2f * float(i), 0.1f), GREEN) << i;
    }
}

TEST_F(DrawingTest, EffectsReadValuesByName) {
    auto& box = add("box", {}, {1, 0, 0});
    box.values.set("_FlashOpacity", 1.0f);
    // A name that no effect reads is kept and can be read back, but changes nothing in the
    // picture.
    box.values.set("_Unheard", 3.0f);
    EXPECT_EQ(at(0, 0), WHITE);
    EXPECT_EQ(box.values.number(propertyId("_Unheard")), 3);
    box.clearValues();
    EXPECT_EQ(at(0, 0), RED);

    auto bar = makePtr<Material>();
    bar->effect = Effect::Bar;
    // The box reaches from -0.1 to 0.1, so half filled it is red up to 0 and has the frame's blue
    // beyond.
    bar->values.set("_FillAmount", 0.5f);
    bar->values.set("_BarColor", Color{1, 0, 0});
    bar->values.set("_FrameColor", Color{0, 0, 1});
    box.color = {};
    box.setMaterial(bar);
    EXPECT_EQ(at(-0.05f, 0), RED);
    EXPECT_EQ(at(0.05f, 0), BLUE);
    box.values.set("_FillAmount", 1.0f);  // the renderer's own wins
    EXPECT_EQ(at(0.05f, 0), RED);
    box.valuesOf(0).set("_FillAmount", 0.0f);  // and that for one material over both
    EXPECT_EQ(at(-0.05f, 0), BLUE);

    // A copy for this renderer leaves the shared material alone.
    box.clearValues();
    // The renderer's values had to be cleared first, since they win over those of its material and
    // would decide the fill.
    box.material().values.set("_FillAmount", 0.0f);
    EXPECT_EQ(at(-0.05f, 0), BLUE);
    EXPECT_EQ(bar->values.number(FILL_AMOUNT), 0.5f);
}

TEST_F(DrawingTest, TellsWhatIsVisibleAlsoWhenNothingIsDrawn) {
    Screen::close();  // the screen is 720 x 1280 now: half a unit up, 0.28 to the side
    auto& box = add("box");
    // Visibility is that of the latest frame, so one has to run after each change.
    auto visible = [&] {
        Runtime::step(0);
        return box.isVisible();
    };
    EXPECT_TRUE(visible());
    // The view ends at 720 / 1280 / 2 = 0.281 and the box reaches 0.1 to each side. It therefore
    // leaves the view at 0.381, between the two places tried.
    box.transform().setAt({0.37f, 0});
    EXPECT_TRUE(visible());
    box.transform().setAt({0.39f, 0});
    EXPECT_FALSE(visible());
    camera->transform().setAt({0.3f, 0});
    EXPECT_TRUE(visible());
    // This mask leaves out only bit 0, the layer on which the box was made. Layer 1 brings the box
    // back into view.
    camera->cullingMask = ~1u;
    EXPECT_FALSE(visible());
    box.object().layer = 1;
    EXPECT_TRUE(visible());
    box.setEnabled(false);
    EXPECT_FALSE(visible());
    box.setEnabled(true);
    camera->setEnabled(false);
    EXPECT_FALSE(visible());
    EXPECT_FALSE(Camera::main());
}

TEST_F(DrawingTest, CamerasConvertPoints) {
    // It rides on a unit that is mirrored and grows.
    auto& unit = createObject("unit");
    unit.transform().setPosition({3, 4, 0});
    unit.transform().setLocalScale({-2, 2, 0});
    // The camera takes the unit's place instead of keeping its own in the world.
    camera->object().setParent(&unit, false);
    // The view is centred on (3, 4) and still one unit wide and high, so the parent's scale counts
    // neither for its size nor for its direction. A z scale of 0 also has no inverse, which the
    // conversions must do without.
    EXPECT_EQ(camera->view(), (Rect{2.5f, 3.5f, 1, 1}));
    EXPECT_EQ(camera->viewportToWorldPoint({1, 1, 1}) - camera->viewportToWorldPoint({}), (Vec3{1, 1, 1}));
    // The point is 0.75 to the right of the view's left edge and 0.25 above its lower one, at 100
    // pixels a unit. Screen points count y from the bottom, unlike the rows of a picture.
    Vec3 screen = camera->worldToScreenPoint({3.25f, 3.75f});
    EXPECT_NEAR(screen.x, 75, 1e-3);
    EXPECT_NEAR(screen.y, 25, 1e-3);
    EXPECT_NEAR(camera->screenToWorldPoint(screen).x, 3.25f, 1e-5);
}

TEST_F(DrawingTest, CamerasDrawIntoTexturesAndScaledWorlds) {
    add("box", {}, {1, 0, 0});
    auto& other = createObject("portrait").add<Camera>();
    other.target = Texture::target(10, 20);
    // This camera sees 0.05 x 0.1 units, which lie wholly inside the red box.
    other.orthographicSize = 0.05f;
    other.depth = -1;
    EXPECT_EQ(at(0, 0), RED);
    EXPECT_EQ(other.target->pixels().at(5, 10), RED);
    EXPECT_EQ(Camera::main().orNull(), camera.orNull());

    // The picture must still show the same part of the world, and the camera go on reporting the
    // full size. The scale is set back at the end because TearDown leaves it as it is.
    Screen::setRenderScale(0.5f);
    EXPECT_EQ(at(0, 0), RED);
    EXPECT_EQ(at(0.2f, 0), BLACK);
    EXPECT_EQ(camera->pixelSize(), (Vec2{100, 100}));
    Screen::setRenderScale(1);
}

TEST_F(DrawingTest, TheWindowOpensInsideItsDisplayAndHasALeastSize) {
    // SDL chooses its driver when video starts, so this has to be set before the window opens. The
    // dummy driver needs no display.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::openWindow("test");
    // Without "this->" the name would mean the variable that is just being declared.
    auto* window = this->window();
    SDL_Rect room, place, inside;
    SDL_GetDisplayUsableBounds(0, &room);
    // The default height of 1280 must not fit, or the test would not show that the window is made
    // smaller.
    ASSERT_LT(room.h, 1280);
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.w, &place.h);
    // The part that window and display share equals the whole window only if nothing sticks out.
    EXPECT_TRUE(SDL_IntersectRect(&place, &room, &inside) && SDL_RectEquals(&place, &inside));
    EXPECT_EQ(place.w * 16, place.h * 9);

    SDL_SetWindowSize(window, 1, 1);
    SDL_GetWindowSize(window, &place.w, &place.h);
    EXPECT_GT(place.w, 100);
}

TEST_F(DrawingTest, TheScreenFollowsItsWindow) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::openWindow("test", 100, 100);
    // The box covers 0.8 to 1. A square view ends at 0.5 and misses it, while one of 200 x 100
    // ends at 1 and shows its middle in column 190.
    add("box", {0.9f, 0}, {1, 0, 0});
    auto* window = this->window();
    ASSERT_TRUE(window);
    SDL_SetWindowSize(window, 200, 100);
    Graphics::takeEvents();
    Runtime::step(0);  // draws to the window of the new size
    EXPECT_EQ(camera->pixelSize(), (Vec2{200, 100}));
    Pixels picture = Screen::picture();
    ASSERT_EQ(picture.width, 200);
    EXPECT_EQ(picture.at(190, 50), RED);

    auto drawn = Drawing::drawnFrames();
    SDL_HideWindow(window);
    // The frame runs, but for a hidden window nothing is drawn and the counter stands still.
    Runtime::step(0);
    EXPECT_EQ(Drawing::drawnFrames(), drawn);
    SDL_ShowWindow(window);
    Runtime::step(0);
    EXPECT_EQ(Drawing::drawnFrames(), drawn + 1);
}

TEST_F(DrawingTest, HundredsOfSpritesAreOneCall) {
    const char* names[] = {"box", "halves", "frame"};
    for (int i = 0; i < 300; ++i)
        add(names[i % 3], {float(i % 17) * 0.05f - 0.4f, float(i % 23) * 0.03f - 0.4f});
    // The first frame gets the pictures ready, and only the second is counted. The three kinds
    // take turns, so they can share a call only if they share a texture.
    at(0, 0);
    int before = Graphics::drawCalls();
    Drawing::draw();
    EXPECT_EQ(Graphics::drawCalls() - before, 1);
}

TEST_F(DrawingTest, RendererThatThrowsLeavesTheOthersAlone) {
    // The broken renderer is made first and so comes before the box. If its exception ended the
    // frame, the box would be missing.
    struct Broken : SpriteRenderer {
        void paint(Painter&) override { throw InvalidOperationException("no brush"); }
    };
    auto& object = createObject("broken");
    object.add<Broken>().sprite = atlas->getSprite("box");
    add("box", {}, {1, 0, 0});
    LogCapture log;
    EXPECT_EQ(at(0, 0), RED);
    EXPECT_TRUE(log.has("no brush"));
}

TEST_F(DrawingTest, DebugMarksLastAsLongAsAsked) {
    DebugDraw::line({-0.4f, 0}, {0.4f, 0}, {0, 1, 0}, 1);
    EXPECT_EQ(at(0, 0), GREEN);
    // This is longer than the second for which the line was asked to stay.
    Runtime::step(1.1);
    EXPECT_EQ(at(0, 0), BLACK);
}

TEST_F(DrawingTest, PicturesAreRenderedForTheHeightThatStays) {
    auto box = atlas->getSprite("box");
    auto shown = [&](float height) {
        Drawing::draw();
        return box->picture(height).height;
    };
    EXPECT_EQ(shown(20), 20);
    // The height is a new one in each frame, so the picture of 20 goes on standing in.
    for (float height = 21; height < 25; ++height) EXPECT_EQ(shown(height), 20);  // it grows
    // Only a height that stays the same for this many frames is worth a new picture, which then
    // comes with the next request.
    for (int i = 0; i < Sprite::patience; ++i) EXPECT_EQ(shown(25), 20);
    EXPECT_EQ(shown(25), 25);
    EXPECT_EQ(shown(100), 100);  // nothing could stand in
    EXPECT_EQ(box->picture(20, Sprite::MIRRORED).height, 20);
}

TEST_F(DrawingTest, AWindowDoesNotWaitForALargePicture) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::openWindow("test", 100, 100);
    auto box = atlas->getSprite("box");
    EXPECT_EQ(box->picture(20).height, 20);
    // A picture of 20 exists and can stand in, so the large one is left to a worker.
    EXPECT_EQ(box->picture(400).height, 20);
    EXPECT_EQ(box->picture(500).height, 20);
    Workers::finishAll();
    // The worker's picture is ready for use only after a frame has run.
    Runtime::step(0);
    EXPECT_EQ(box->picture(400).height, 400);

    // A weak pointer tells whether the atlas is alive without keeping it so.
    std::weak_ptr<SpriteAtlas> kept = atlas->shared_from_this();
    box->picture(900);
    box = {}, atlas = {};
    EXPECT_FALSE(kept.expired());  // a worker reads it
    Workers::finishAll();
    Runtime::step(0);
    EXPECT_TRUE(kept.expired());
}

TEST_F(DrawingTest, AWorkersPictureMayBeTheOneForWhichTheSheetsStartAgain) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::openWindow("test", 100, 100);
    Sheets::empty();
    auto box = atlas->getSprite("box");
    box->picture(20);
    box->picture(400);
    while (Sheets::count() < 2) Sheets::place(Pixels(Sheets::WIDTH - 10, Sheets::HEIGHT - 300));
    // A sheet that holds one of these pieces has at most 300 rows left, too few for the worker's
    // picture of 400.
    Workers::finishAll();
    Runtime::step(0);

    int round = Sheets::round();
    // This call changes the round, yet what it returns has to belong to the new one and not to the
    // sheets just given up.
    EXPECT_TRUE(box->picture(20).isCurrent());
    EXPECT_NE(Sheets::round(), round);
    EXPECT_EQ(box->picture(400).height, 400);
}

TEST_F(DrawingTest, PiecesThatMeetOnHalfAPixelLeaveNoSeam) {
    Painter painter({100, 100}, {}, 1);
    Picture white = atlas->getSprite("box")->picture(20);
    Graphics::clear({0, 0, 0, 1});
    // The centre of pixel column 50 is at 50.5. The first piece ends just before it and the second
    // starts on it, so a column that neither fills would stay black.
    for (auto [from, to] : {std::pair{10.0f, 50.4999f}, {50.5f, 90.0f}})
        painter.picture(white, {{from, 10}, {to - from, 0}, {0, 80}}, {}, Blend::Normal, {0, 0, 1, 1}, true);
    EXPECT_EQ(Graphics::read().at(50, 50), WHITE);
}

TEST_F(DrawingTest, APictureWiderThanASheetIsKeptWhole) {
    Sheets::white();  // a sheet that is high enough for it
    Picture wide = Sheets::place(Pixels(Sheets::WIDTH + 100, 10));
    // A right edge below 1 lies inside the sheet, so the sheet is wider than the picture.
    EXPECT_LT(wide.uv().max().x, 1);
}

TEST_F(DrawingTest, SheetsThatAreFullStartAgain) {
    add("box", {}, {1, 0, 0});
    EXPECT_EQ(at(0, 0), RED);
    int round = Sheets::round();
    Picture old = Sheets::white();
    // The first piece does not fit beside what is there and opens a second sheet. The next finds
    // both full, so everything starts again and it lies alone in one sheet.
    for (int i = 0; i < 2; ++i) Sheets::place(Pixels(Sheets::WIDTH - 10, Sheets::HEIGHT - 10));
    EXPECT_NE(Sheets::round(), round);
    EXPECT_FALSE(old.isCurrent());
    EXPECT_EQ(Sheets::count(), 1);
    // The box had its picture in the old sheets and has to get a new one by itself.
    EXPECT_EQ(at(0, 0), RED);
}

TEST_F(DrawingTest, AHighScreenFillsMoreSheetsBeforeTheyStartAgain) {
    // At 1280 the third piece finds two full sheets and starts again, which leaves one. At 2160 a
    // third sheet is allowed.
    for (auto [height, sheets] : {std::pair{1280, 1}, {2160, 3}}) {
        Screen::openHidden(10, height);
        Sheets::empty();
        for (int i = 0; i < 3; ++i) Sheets::place(Pixels(Sheets::WIDTH - 10, Sheets::HEIGHT - 10));
        EXPECT_EQ(Sheets::count(), sheets) << height;
    }
}

TEST_F(DrawingTest, ANewPictureDoesNotInterruptTheFrame) {
    Painter painter({100, 100}, {}, 1);
    painter.box({0, 0, 10, 10}, {1, 0, 0});
    Pixels green(1, 1);
    green.at(0, 0) = GREEN;
    Picture picture = Sheets::place(green);
    EXPECT_TRUE(Graphics::lastTexture()) << "the box was to be still waiting";
    painter.picture(picture, {{}, {1, 0}, {0, 1}}, {});
    Pixels shown = Graphics::read();
    // The painter counts y from the bottom, so its first row is row 99 of the picture. Green
    // covers one pixel of the box, and red beside it shows that the box was not lost.
    EXPECT_EQ(shown.at(0, 99), GREEN);
    EXPECT_EQ(shown.at(1, 99), RED);
}

TEST(Material, ValuesAreWrittenAsText) {
    auto value = PropertyValue::fromText("_BarColor #ff000080");
    ASSERT_TRUE(value);
    EXPECT_EQ(value->id, BAR_COLOR);
    EXPECT_EQ(value->value.r, 1);
    value = PropertyValue::fromText(" _Wind 1  0.5 ");
    ASSERT_TRUE(value);
    EXPECT_EQ(propertyName(value->id), "_Wind");
    // Numbers that are not given are 0, the last one too.
    EXPECT_EQ(value->value, (Color{1, 0.5f, 0, 0}));
    // A name alone, a word, more than four numbers and a colour that is too short all give no
    // value.
    for (auto* wrong : {"", "_Wind", "_Wind x", "_Wind 1 2 3 4 5", "_Wind #12"})
        EXPECT_FALSE(PropertyValue::fromText(wrong)) << wrong;
}
