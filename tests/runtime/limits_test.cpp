// The engine under ill use: forgetful subclasses, huge numbers, deep files and small displays.
#include <gtest/gtest.h>

#include <array>
#include <ctime>

#include "basics/log.h"
#include "runtime/audio/notes.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/packages.h"
#include "runtime/physics/physics.h"
#include "runtime/runtime.h"
#include "runtime/time/time.h"
#include "support/testfolder.h"

using namespace runtime;

namespace {

// Does not call Base::onDeactivated(), so whatever the base class does in that hook is skipped.
// Leaving the runtime's lists must not depend on it.
template <class Base> struct Forgetful : Base {
    void onDeactivated() override {}
};

// Takes the inside of the "sprites" object, without its braces, and makes a whole atlas of it.
Ptr<SpriteAtlas> atlasOf(const std::string& sprites) {
    return SpriteAtlas::parse(R"({"sprites": {)" + sprites + "}}", "Test.atlas.json", {});
}
Ptr<Sprite> disc() {
    return atlasOf(R"("disc": {"shape": "circle", "outline": "#000000", "outlineWidth": 8, "border": 9})")
        ->getSprite("disc");
}

}

TEST(Limits, WhatIsFreedHasLeftAllListsWhateverItsClassOverrides) {
    Screen::openHidden(32, 32);
    createObject("camera").add<Camera>();
    auto& o = createObject("forgetful");
    o.add<Forgetful<RigidBody>>();
    o.add<Forgetful<CircleCollider>>();
    o.add<Forgetful<SpriteRenderer>>().sprite = disc();
    o.add<Forgetful<Camera>>();
    auto& wall = createObject("without a body that takes it along");
    wall.add<Forgetful<CircleCollider>>();
    Runtime::steps(3);
    // Going off and on runs the silent override once before the destruction, so an entry left
    // behind here would be there twice afterwards.
    o.setActive(false);
    o.setActive(true);
    destroy(o);
    destroy(wall);
    Runtime::steps(3);

    std::array<Ref<Collider>, 1> found;
    // Both circles stood at the origin, so a leftover of either would be found. The one camera
    // that remains is the first.
    EXPECT_EQ(Physics::overlapCircle({}, 10, {}, found), 0);
    EXPECT_EQ(Camera::allActive().size(), 1u);
}

TEST(Limits, WhatIsDestroyedCannotBeCopied) {
    auto& slime = createObject("slime");
    destroy(slime);
    EXPECT_THROW(instantiate(slime), NullReferenceException);
    // No frame has run since destroy(): the slime is out of the searches at once.
    EXPECT_TRUE(Scene::get().findAllActive<Transform>().empty());
}

TEST(Limits, ACopyKeepsItsMaterialWhenTheOriginalChangesItsOwn) {
    auto& original = createObject("original").add<SpriteRenderer>();
    original.material().effect = Effect::Bar;
    // Copying a component copies its whole object and returns the component's counterpart. The
    // copy has to keep Bar, although the original writes to its own material again afterwards.
    auto& copy = instantiate(original);
    original.material().effect = Effect::Area;
    EXPECT_EQ(copy.sharedMaterial()->effect, Effect::Bar);
}

TEST(Limits, TimeCannotRunEndlesslyFast) {
    EXPECT_THROW(Time::setTimeScale(INFINITY), ArgumentOutOfRangeException);
}

TEST(Limits, AHugeSpriteIsRenderedSmallerAndStretched) {
    Screen::openHidden(32, 32);
    createObject("camera").add<Camera>();
    auto sprite = disc();
    // The height asked for is far beyond what can be drawn; the picture is capped at 1024 pixels.
    Picture picture = sprite->picture(1e9f);
    EXPECT_EQ(picture.height, 1024);
    Pixels pixels = picture.pixels();
    int rim = 0;
    // Walks the diagonal from the corner to the middle and so crosses the rim once. Neighbouring
    // pixels there lie 1.41 apart, so about 90 opaque black ones make up the 128 pixels of width.
    for (int i = 0; i < 512; ++i) rim += pixels.at(i, i) == 0xFF000000;
    EXPECT_NEAR(rim * std::sqrt(2), 128, 3) << "the outline is as wide on the slant as anywhere";

    // Cutting such sizes into tiles one by one would never come to an end. Nothing is compared
    // afterwards: it is enough that the frame and its picture get done.
    for (auto mode : {DrawMode::Sliced, DrawMode::Tiled})
        for (Vec2 size : {Vec2{1e10f, 1}, {1e10f, 1e10f}}) {
            auto& renderer = createObject("huge").add<SpriteRenderer>();
            renderer.sprite = sprite;
            renderer.drawMode = mode;
            renderer.size = size;
        }
    Runtime::step();
    Screen::picture();
}

TEST(Limits, AWideOutlineCostsNoMoreThanAThinOne) {
    Screen::openHidden(32, 32);
    // std::clock() counts the processor time of this process, so waiting for other programs hardly
    // disturbs the comparison.
    auto processorTime = [](int width) {
        auto atlas = atlasOf(R"("haze": {"shape": "circle", "fill": "#ffffff80", "outline": "#000000", )"
                             R"("outlineWidth": )" +
                             toText(width) + "}");
        auto begin = std::clock();
        atlas->getSprite("haze")->picture(256).pixels();
        return std::clock() - begin;
    };
    auto thin = processorTime(1), wide = processorTime(12);
    // Work in proportion to the width would take about 12 times as long.
    EXPECT_LT(wide, 5 * thin);
}

TEST(Limits, DeepFilesAreRefused) {
    // A reader that calls itself for each bracket would run out of stack here.
    EXPECT_THROW(readNotes({std::string(200'000, '(') + "C4"}), FormatException);

    // Two ways to be too deep. Each name in `doubling` uses the one before it twice, so s30 stands
    // for 2^30 boxes, over a billion. `chain` has only a single box, but 1000 names lead to it one
    // after the other.
    std::string doubling = R"("s0": {"shape": "box"})", chain;
    for (int i = 1; i <= 30; ++i) doubling += formatText(R"(, "s{0}": ["s{1}", "s{1}"])", i, i - 1);
    for (int i = 0; i < 1000; ++i) chain += formatText(R"("s{0}": ["s{1}"], )", i, i + 1);
    EXPECT_THROW(atlasOf(doubling), FormatException);
    EXPECT_THROW(atlasOf(chain + R"("s1000": {"shape": "box"})"), FormatException);
}

TEST(Limits, TheCheckerNamesTheFileOfEveryMistake) {
    TestAssets assets;
    registerRuntime();
    assets.write("Loop.font.json", R"({"file": "DejaVuSans.ttf", "fallbacks": ["Loop"]})");
    assets.write("Lost.font.json", R"({"file": "Nowhere.ttf"})");
    assets.write("Tune.clip.json", R"({"tracks": [{"notes": ["H9"]}]})");
    // A set, since one file may be reported in several lines. Each line starts with the file's
    // path, which is cut off before ".json".
    std::set<std::string> named;
    for (auto& line : Assets::check()) named.insert(line.substr(0, line.find(".json")));
    EXPECT_EQ(named, (std::set<std::string>{"Loop.font", "Lost.font", "Tune.clip"}));
}

TEST(Limits, TheWindowFitsItsDisplay) {
    // The results fit nine tenths of the display, in whole steps of 9 by 16, and are never larger
    // than the wanted size. 768 * 0.9 = 691 holds 43 steps, so 387 by 688. In the last case the
    // width decides: 605 * 0.9 = 544 holds 60 steps, so 540 by 960.
    const std::pair<Vec2, Vec2> cases[] = {{{1366, 768}, {387, 688}},
                                           {{1920, 1040}, {522, 928}},
                                           {{3840, 2160}, {720, 1280}},
                                           {{605, 2000}, {540, 960}}};
    for (auto [usable, window] : cases) EXPECT_EQ(Graphics::windowSize({720, 1280}, usable), window);
}
