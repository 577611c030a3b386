// Atlas files, and sprites as meshes and pixels.
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "basics/error.h"
#include "runtime/draw/sprite.h"
#include "runtime/store/files.h"
#include "support/gameassets.h"
#include "support/testfolder.h"

using namespace runtime;

namespace {

// Small atlas files are parsed from text, and their sprites are checked as geometry and as
// rendered pixels. A sprite is 20 pixels wide and high unless it says otherwise, so the expected
// positions can be worked out by hand. The tests go from single shapes to sprites made of others,
// to patterns with values filled in, and to the messages for mistakes. The last one reads the
// atlases of the game itself.
Ptr<SpriteAtlas> atlasOf(const std::string& sprites) {
    return SpriteAtlas::parse(R"({"size": 20, "sprites": )" + sprites + "}", "Gear.atlas.json");
}

std::uint32_t middle(const Pixels& p) { return p.at(p.width / 2, p.height / 2); }

}

TEST(Atlas, SpritesKnowTheirShape) {
    auto atlas =
        atlasOf(R"({"door": {"shape": "box", "size": [40, 80], "pivot": [0.5, 0], "border": [1, 2, 3, 4]},
                             "coin": "🪙"})");
    auto door = atlas->getSprite("door");
    EXPECT_EQ(door->name(), "door");
    EXPECT_EQ(&door->atlas(), atlas.get());
    // A unit has 100 pixels. The pivot is in the middle of the lower edge, so the bounds start at
    // -0.2 and 0.
    EXPECT_EQ(door->size(), (Vec2{0.4f, 0.8f}));
    EXPECT_EQ(door->bounds(), (Rect{-0.2f, 0, 0.4f, 0.8f}));
    EXPECT_EQ(door->border(), (Border{1, 2, 3, 4}));
    EXPECT_EQ(atlas->getSprite("coin")->rect().size(), (Vec2{20, 20}));
    EXPECT_FALSE(atlas->getSprite("sword"));

    // A sprite keeps its atlas.
    atlas = nullptr;
    // The sprite is now the only one here to hold the atlas, which must still know both of its
    // sprites.
    EXPECT_EQ(door->atlas().count(), 2);
}

TEST(Atlas, MeshOfASpriteShowsIt) {
    auto atlas =
        atlasOf(R"({"red": {"shape": "box", "fill": "#ff0000"}, "tall": {"shape": "box", "size": [10, 50]},
                             "blue": {"shape": "box", "fill": "#0000ff", "size": 12}})");
    auto texture = atlas->texture();
    for (auto& [name, color] : {std::pair{"red", 0xFFFF0000}, {"tall", 0xFFFFFFFF}, {"blue", 0xFF0000FF}}) {
        auto sprite = atlas->getSprite(name);
        auto uvs = sprite->uvs();
        ASSERT_EQ(uvs.size(), sprite->vertices().size());
        for (auto i : sprite->triangles()) ASSERT_LT(i, uvs.size());
        // Corners 0 and 2 lie opposite each other, so their mean is the sprite's middle. Times the
        // texture's size, it gives the pixel to look at.
        Vec2 center = (uvs[0] + uvs[2]) / 2 * texture->size();
        EXPECT_EQ(texture->pixels().at(int(center.x), int(center.y)), color) << name;
    }
}

TEST(Atlas, SpritesAreMadeOfOthers) {
    auto atlas = atlasOf(R"({
        "red": {"shape": "box", "fill": "#ff0000"},
        "dark red": {"like": "red", "tint": "#808080"},
        "green spot": ["red", {"shape": "circle", "size": 8, "fill": "#00ff00"}],
        "small": {"sprite": "green spot", "size": 10},
        "framed": {"layers": [{"shape": "circle", "size": 10}], "size": 30, "outline": "#0000ff", "outlineWidth": 5}
    })");
    auto render = [&](const char* name, float scale = 1) { return atlas->getSprite(name)->render(scale); };
    // The tint multiplies: 0xFF by 0x80 / 0xFF leaves 0x80 of the red.
    EXPECT_EQ(middle(render("dark red")), 0xFF800000);
    EXPECT_EQ(middle(render("green spot")), 0xFF00FF00);
    // The spot has a radius of 4 around (10, 10) and does not reach this corner.
    EXPECT_EQ(render("green spot").at(2, 2), 0xFFFF0000);

    // Half as large, and with it the spot.
    Pixels small = render("small");
    EXPECT_EQ(small.width, 10);
    EXPECT_EQ(middle(small), 0xFF00FF00);
    // The spot's radius is 2 now, and this point is 4 above the middle.
    EXPECT_EQ(small.at(5, 1), 0xFFFF0000);

    Pixels framed = render("framed", 2);
    EXPECT_EQ(framed.width, 60);
    EXPECT_EQ(middle(framed), 0xFFFFFFFF);
    // At scale 2 the circle ends 10 pixels from the middle, at row 20, and the rim of 10 goes on
    // to row 10. Row 17 is therefore blue and row 4 empty.
    EXPECT_EQ(framed.at(30, 17), 0xFF0000FF);  // the rim grows with the scale
    EXPECT_EQ(framed.at(30, 4) >> 24, 0u);
}

TEST(Atlas, LayersShowBeyondTheirOwnSize) {
    auto atlas = atlasOf(R"({
        "part": [{"size": 4, "layers": [{"shape": "box", "size": [16, 4], "turn": 90}]}],
        "points": [{"shape": "polygon", "size": 4, "points": [[-2, 8], [2, 8], [2, -8], [-2, -8]]}],
        "outline": [{"size": 12, "drawnFor": 4, "outline": "#ffffff", "outlineWidth": 4,
                     "layers": [{"shape": "box", "size": [2, 8]}, {"shape": "box", "at": [90, 0]}]}]})");
    // The point is 7 above the middle of a picture of 20. A layer of size 4 would end 2 above it
    // if its content were cut off there.
    for (auto& sprite : atlas->sprites())
        EXPECT_EQ(sprite->render(1).at(10, 3), 0xFFFFFFFF) << sprite->name();
}

TEST(Atlas, PatternsAreFilledIn) {
    TestFolder folder;
    // The shared plate is grey and the file's own takes a colour. "red" has to come out red, so
    // the file's own pattern wins over the shared one of the same name. "fire" brings the colour
    // itself and leaves the kind to whoever uses it.
    folder.write("Shared.atlas.json", R"({"sprites": {}, "patterns": {
        "plate": {"shape": "box", "fill": "#808080"},
        "fire": {"like": "$kind", "with": {"$colour": "#ff0000"}}}})");
    auto atlas = SpriteAtlas::parse(R"({"size": 20, "patternsFrom": "Shared.atlas.json",
        "patterns": {
            "plate": {"shape": "box", "fill": "$colour"},
            "spot": {"shape": "circle", "size": 8, "fill": "$colour"},
            "medal": ["plate", {"layers": ["$sign"]}],
            "dark": {"tint": "#808080", "layers": [{"like": "plate"}]}},
        "sprites": {
            "red": {"like": "fire", "with": {"$kind": "plate"}},
            "dark red": {"like": "fire", "with": {"$kind": "dark"}},
            "green on blue": {"like": "medal",
                "with": {"$colour": "#0000ff", "$sign": {"like": "spot", "with": {"$colour": "#00ff00"}}}}
        }})",
                                    "Gear.atlas.json", folder.path);
    // Patterns are not counted as sprites.
    EXPECT_EQ(atlas->count(), 3);
    EXPECT_EQ(middle(atlas->getSprite("red")->render(1)), 0xFFFF0000);
    // The colour given in "fire" reaches the plate through "dark", which then halves it.
    EXPECT_EQ(middle(atlas->getSprite("dark red")->render(1)), 0xFF800000);
    Pixels medal = atlas->getSprite("green on blue")->render(1);
    // The sign brings its own $colour, which holds for the spot alone; the plate below keeps the
    // blue of the medal.
    EXPECT_EQ(middle(medal), 0xFF00FF00);
    EXPECT_EQ(medal.at(2, 2), 0xFF0000FF);
}

TEST(Atlas, GlyphsFillTheirSize) {
    Pixels coin = atlasOf(R"({"coin": "🪙"})")->getSprite("coin")->render(2);
    ASSERT_EQ(coin.width, 40);
    EXPECT_EQ(middle(coin) >> 24, 255u);
    // Something in the second row from the top shows that the glyph is drawn as high as its
    // sprite.
    EXPECT_GT(coin.at(20, 1) >> 24, 0u);
    EXPECT_EQ(coin.at(0, 0) >> 24, 0u);
}

TEST(Atlas, MistakesNameTheirPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"bat": {"glyf": "x", "glyph": "x"}})", "bat: no field \"glyf\""},
        {R"({"bat": {"size": 5}})", "bat: one of glyph, shape, sprite, layers expected"},
        {R"({"bat": {"glyph": "x", "shape": "box"}})", "bat: one of glyph, shape, sprite, layers expected"},
        {R"({"bat": {"shape": "blob"}})", "bat.shape: \"blob\" is no Shape"},
        {R"({"bat": {"sprite": "cat"}})", "bat: no sprite \"cat\" in this file"},
        {R"({"bat": {"like": "cat"}})", "bat: no sprite \"cat\" in this file"},
        {R"({"bat": {"like": "cat"}, "cat": ["bat"]})", "bat: it is made of itself"},
        {R"({"bat": {"glyph": "$x"}})", "bat: nothing is given for $x"},
        {R"({"cat": "x", "bat": {"like": "cat", "with": 7}})", "bat: \"with\" must be an object"},
        {R"({"bat": {"glyph": "x", "size": 0}})", "bat: a size from 1 to 2048 expected"},
        {R"({"bat": {"glyph": "x", "border": [1, 2]}})", "bat: a border has four sides"},
        {R"({"bat": 7})", "bat: a glyph, a list of layers or an object expected"},
        {R"({"bat": {"shape": "box", "fill": "red"}})", "bat.fill[0]: \"red\" is no Color"},
        {R"([])", "\"sprites\" must be an object"},
    };
    // Each text has to fail. The message must begin with the file's name and contain the place and
    // the reason, and a text that is accepted is reported as a failure.
    for (auto& [text, message] : cases) try {
            atlasOf(text);
            ADD_FAILURE() << text;
        } catch (const FormatException& e) {
            EXPECT_TRUE(e.message().starts_with("Gear.atlas.json")) << e.message();
            EXPECT_NE(e.message().find(message), std::string::npos) << e.message();
        }
}

// A glyph that the font lacks, or a layer that lies outside, is easily overlooked among hundreds.
TEST(Atlas, EverySpriteOfTheGameShowsSomething) {
    std::set<std::string> names;  // the game looks for a sprite in all of its atlases
    for (auto& file : std::filesystem::recursive_directory_iterator(gameAssets())) {
        std::string name = file.path().string();
        if (!name.ends_with(".atlas.json")) continue;
        for (auto& sprite : SpriteAtlas::parse(readFile(name), name, file.path().parent_path())->sprites()) {
            // Only files with "ATLAS_" in their path enter their names into the set, so a name may
            // occur again in the others.
            bool isNew = name.find("ATLAS_") == name.npos || names.insert(sprite->name()).second;
            EXPECT_TRUE(isNew) << name << ": a second " << sprite->name();
            // All pixels are joined bit by bit, so the top byte stays 0 only if every one of them
            // is fully transparent.
            std::uint32_t all = 0;
            for (auto pixel : sprite->render(0.2f).data) all |= pixel;
            EXPECT_GT(all >> 24, 0u) << name << ": " << sprite->name();
        }
    }
}
