/*
 * Sets properties on an element and checks what the graphic binders of its view make of them:
 * colours, sprites, textures, fills and transforms. Each test shows a view whose text lists the
 * components next to their binders, then reads the component and never the binder. Where loading
 * matters, the loaders are replaced by ones that hand out promises kept in the test, so it alone
 * decides in what order the answers come. Fills and delays move on only as the driver lets time
 * pass.
 */
#include "ui/graphics/fillbinder.h"
#include "ui/graphics/looks.h"
#include "ui/graphics/rawimagebinder.h"
#include "ui/graphics/spritebinder.h"
#include "ui/graphics/statefullooks.h"

namespace Tavik::test {

using namespace UI;
using runtime::Image;

struct Graphics : Looks {
    static Ptr<Sprite> kit(const std::string& name) { return Assets::get<Sprite>("UI/Kit[" + name + "]"); }
};

TEST_F(Graphics, ChildrenAreShownByTheStatesThatTheirNamesList) {
    auto& view = show(R"("ViewStatefulBinder": {}, "kids": [{"name": "Idle, Walk"}, {"name": "Run,Walk"}])");
    // Sets the state and gives one digit for each child, so "10" means that only the first is
    // active.
    auto shownFor = [&](const char* state) {
        set("state", state);
        return toText(int(view.child(0).activeSelf())) + toText(int(view.child(1).activeSelf()));
    };
    EXPECT_EQ(shownFor("Idle"), "10");
    EXPECT_EQ(shownFor("Walk"), "11");
    // The blank after the comma in "Idle, Walk" is no part of the name, but a blank in the state
    // itself counts, and so does the case of its letters.
    EXPECT_EQ(shownFor(" Walk"), "00");
    EXPECT_EQ(shownFor("run"), "00");
}

TEST_F(Graphics, TheFirstLookOfAStateCountsAndUnlistedOnesFallBack) {
    // "on" stands in two entries, red and then blue. The first one wins, so blue is seen for "off"
    // only.
    auto& view = show(R"("Image": {}, "ParticleSystem": {"startColor": [[0, "#00ff00"]]},
        "ViewStatefulGraphicColorBinder": {"colors": {"on": "#ff0000", "on, off": "#0000ff"}},
        "ViewStatefulImageBinder": {"sprites": {"on": "UI/Kit[dot]"}},
        "StatefulParticleSystemStartColorBinder": {"states": {"on": [[0, "#ff0000"]]}})");
    auto& image = *view.get<Image>();
    auto particleColor = [&] { return view.get<ParticleSystem>()->startColor.evaluate(0); };
    set("state", "off");
    EXPECT_EQ(image.color, (Color{0, 0, 1}));
    // "off" has a colour but no sprite, and an image without a listed sprite is switched off
    // instead of keeping an old picture.
    EXPECT_FALSE(image.enabled());
    set("state", "on");
    EXPECT_EQ(image.color, (Color{1, 0, 0}));
    EXPECT_EQ(particleColor(), (Color{1, 0, 0}));
    EXPECT_TRUE(image.enabled() && image.sprite == kit("dot"));
    set("state", "broken");
    // For a state listed nowhere the image gets the default colour, while the particles go back to
    // the green they were shown with.
    EXPECT_EQ(image.color, Color());
    EXPECT_EQ(particleColor(), (Color{0, 1, 0}));
}

TEST_F(Graphics, OnlyThePictureThatWasAskedForLastIsShown) {
    OrderedMap<std::string, Promise<Ptr<Sprite>>> loads;
    // Only "dot" is there at once. Null for any other name sends the request on to the
    // asynchronous loader.
    BaseSpriteBinder::setSpriteLoader([](auto& name) { return name == "dot" ? kit("dot") : nullptr; });
    BaseSpriteBinder::setSpriteAsyncLoader([&](auto& key, auto&) { return loads.add(key, {}).future(); });
    auto& image = *show(R"("Image": {"color": "#ff0000"}, "ViewImageBinder": {})").get<Image>();

    set("spriteName", "first");
    set("spriteFuture", "second");
    // The picture is transparent while it is awaited.
    EXPECT_EQ(image.color.a, 0);
    // The answers come in the reverse order. "first" arrives last but was replaced by "second", so
    // it must change nothing.
    loads.find("second")->resolve(kit("card"));
    loads.find("first")->resolve(kit("paper"));
    EXPECT_EQ(image.sprite, kit("card"));
    EXPECT_EQ(image.color, (Color{1, 0, 0}));

    // The same with a future that is overtaken by a name whose sprite is there at once.
    Promise<Ptr<Sprite>> slow;
    set("spriteFuture", slow.future());
    set("spriteName", "dot");
    slow.resolve(kit("paper"));
    EXPECT_EQ(image.sprite, kit("dot"));
    EXPECT_EQ(image.color.a, 1);

    driver.log.expect("Unable to load sprite: lost");
    set("spriteName", "lost");
    set("color", Color{0, 1, 0});
    // The colour was set while the load was still running, and it has to be there in full, alpha
    // included, once the load has failed.
    loads.find("lost")->reject("gone");
    EXPECT_FALSE(image.sprite);
    EXPECT_EQ(image.color, (Color{0, 1, 0}));
}

TEST_F(Graphics, ASteadyFillGoesOnFromWhereItIsPutAndEndsOnce) {
    auto& image = *show(R"("Image": {"fillAmount": 0}, "ViewImageFillTweenedBinder": {})").get<Image>();
    listen("fillEndCallback");
    set("fillTarget", 0.5f);
    // The fill moves by 1 a second: from 0 it is at 0.25 after a quarter of a second.
    driver.pass(0.25);
    EXPECT_NEAR(image.fillAmount, 0.25f, 0.02f);
    set("fillPercent", 1.0f);
    // `fillPercent` puts the fill at 1 but leaves the target at 0.5, so it now runs down: 1 - 0.25
    // = 0.75.
    driver.pass(0.25);
    EXPECT_NEAR(image.fillAmount, 0.75f, 0.02f);
    driver.pass(1);
    EXPECT_EQ(image.fillAmount, 0.5f);
    EXPECT_EQ(calls.size(), 1u);
    set("fillTarget", 0.5f);
    // A target that is already reached still gets its end told, once and not in each of the three
    // frames.
    driver.step(3);
    EXPECT_EQ(calls.size(), 2u);
}

TEST_F(Graphics, ATimedFillWaitsForItsDelayAndMayBeAnsweredWithTheNextTarget) {
    auto& view = show(R"("SlicedFilledImage": {"fillAmount": 0},
                         "ViewSlicedFillImageTweenBinder": {"tweenDuration": 1, "delay": 0.5})");
    auto& image = *view.get<Image>();
    // The next target is set from within the end of the previous fill, so the binder must be ready
    // for a new one by the time it calls.
    element.setCallback("fillEndCallback", [&] { set("fillTarget", 0.25f); });
    set("fillTarget", 1.0f);
    driver.pass(0.4);
    EXPECT_EQ(image.fillAmount, 0);
    // One second in all: 0.5 of delay and then half of the fill. It ends at 1.5, the answer waits
    // until 2 and is done at 3, within the 3.2 that pass altogether.
    driver.pass(0.6);
    EXPECT_NEAR(image.fillAmount, 0.5f, 0.05f);
    driver.pass(2.2);
    EXPECT_EQ(image.fillAmount, 0.25f);
}

TEST_F(Graphics, ATextureIsLoadedOnceAndAnEmptyNameCancelsIt) {
    std::vector<Promise<Ptr<Texture>>> loads;
    ViewRawImageBinder::setLoader([&](auto&) { return loads.emplace_back().future(); });
    auto& view = show(R"("RawImage": {}, "AspectRatioFitter": {}, "ViewAspectFittedRawImageBinder": {})");
    auto texture = makePtr<Texture>(runtime::Pixels(8, 4));
    // The second "sky" asks for nothing new, the empty name drops the load that is under way, and
    // "sea" makes the second one.
    for (auto* name : {"sky", "sky", "", "sea"}) set("texture2d", name);
    ASSERT_EQ(loads.size(), 2u);
    // The cancelled "sky" arrives after all and must not be shown in place of "sea".
    loads[0].resolve(texture);
    EXPECT_EQ(view.get<runtime::RawImage>()->color.a, 0);
    loads[1].resolve(texture);
    EXPECT_EQ(view.get<runtime::RawImage>()->color.a, 1);
    EXPECT_EQ(view.get<runtime::AspectRatioFitter>()->ratio, 2);
}

TEST_F(Graphics, ABoxTellsWhereItIsAndFollowsTurnsAnchorsAndScales) {
    Rect told;
    element.setCallback<Rect>("rectCallback", [&](const Sender& sender, Rect rect) {
        EXPECT_TRUE(sender.as<RectTransform>());
        told = rect;
    });
    auto& view = show(R"("ViewRectBinder": {"canChangeRotation": true, "canChangeAnchorY": false},
                         "TransformScaleBinder": {"canChangeScaleHorizontal": true})");
    // The rect is told by the time the view is shown. The box's y of 0 comes as 1080, as the two
    // count it differently.
    EXPECT_EQ(told, (Rect{0, 1080, 600, 200}));
    set("rotZ", 90);
    set("anchorMax", Vec2{0.5f, 0.5f});
    set("scaleX", 0.5f);
    EXPECT_EQ(view.transform().rotation().z, 90);
    // The y of the anchor stays at 1, since `canChangeAnchorY` is off; only x is taken.
    EXPECT_EQ(view.rectTransform().anchorMax(), (Vec2{0.5f, 1}));
    EXPECT_EQ(view.transform().localScale(), (Vec3{0.5f, 1, 0}));
}

}
