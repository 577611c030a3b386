// Binders for what stands in the world, and for materials.
#include "runtime/draw/camera.h"
#include "ui/graphics/looks.h"
#include "ui/graphics/rawimagebinder.h"
#include "ui/graphics/spritebinder.h"
#include "ui/text/zephtext.h"

namespace Tavik::test {

struct InTheWorld : Looks {
    // Where a tap meets an object that stands at the origin of the world.
    static constexpr Vec2 MIDDLE{360, 640};
};

TEST_F(InTheWorld, ASpriteFollowsItsNameFillsFromItsFirstSizeAndIsMirrored) {
    // Two binders share one renderer. The size of 4 by 2 is the full one from which fills are
    // reckoned.
    auto& sprite = *show(R"("SpriteRenderer": {"size": [4, 2]}, "FlippableSpriteBinder": {"canFlipX": true},
        "FillableSpriteBinder": {"canChangeSize": true, "canChangeFillHorizontal": true, "canChangeFillVertical": true})")
                        .get<SpriteRenderer>();
    set("sprite", Assets::get<Sprite>("UI/Kit[dot]"));
    EXPECT_TRUE(sprite.sprite);
    set("spriteName", " ");
    // A blank name takes the sprite away instead of being looked up.
    EXPECT_FALSE(sprite.sprite);

    set("spriteSize", Vec2{9, 9});
    EXPECT_EQ(sprite.size, Vec2(9, 9));
    set("spriteFillHorizontal", 0.25f);
    // A quarter of the first width, 4 * 0.25 = 1, and the first height. The 9 by 9 set in between
    // does not count.
    EXPECT_EQ(sprite.size, Vec2(1, 2));
    set("spriteFillVertical", 0.5f);
    // Each fill starts from the first size again, so the width is back at 4 and only the height is
    // halved.
    EXPECT_EQ(sprite.size, Vec2(4, 1));

    for (auto* name : {"flipX", "flipY"}) set(name, true);
    // Only `canFlipX` was given, so `flipY` is ignored.
    EXPECT_TRUE(sprite.flipX && !sprite.flipY);
}

TEST_F(InTheWorld, ASpriteOfAnUnlistedStateIsHiddenAndATextHasItsVariables) {
    auto& view = show(R"("SpriteRenderer": {}, "StatefulSpriteBinder": {"sprites": {"on": "UI/Kit[dot]"}},
        "kids": [{"name": "sign", "ZephSdfText": {"text": "{state}!"}, "ViewTextBinder": {}}])");
    set("state", "off");
    EXPECT_FALSE(view.get<SpriteRenderer>()->enabled());
    set("state", "on");
    EXPECT_TRUE(view.get<SpriteRenderer>()->enabled());
    // The same property that chooses the sprite also fills the variable in the child's text.
    EXPECT_EQ(view.child(0).get<ZephSdfText>()->text(), "on!");
}

TEST_F(InTheWorld, AColliderIsAButtonWhileItIsInteractable) {
    for (auto* name : {"leftClickCallback", "doubleClickCallback", "rightClickCallback"}) listen(name);
    // The taps are meant for a collider in the world, which they find through a camera.
    runtime::createObject("camera").add<runtime::Camera>();
    auto& view =
        show(R"("kids": [{"name": "chest", "BoxCollider": {}, "kids": [{"name": "open"}, {"name": "locked"}],
        "ColliderInteractableBinder": {"canChangeInteractable": true, "useDoubleClick": true,
                                       "enableState": "@open", "disableState": "@locked"}}])");
    auto& chest = view.child(0);
    // Moves the chest to the origin, under `MIDDLE`.
    chest.transform().setAt({});
    driver.step(2);
    for (int i = 0; i < 3; ++i) driver.tapAt(MIDDLE);
    // The second tap makes a double click and uses up the pair, so the third counts as a single
    // one again.
    EXPECT_EQ(calls, (Calls{"leftClickCallback", "doubleClickCallback", "leftClickCallback"}));

    set("interactable", false);
    driver.tapAt(MIDDLE);
    // The tap on the locked chest adds no call, and the two children have changed places.
    EXPECT_EQ(calls.size(), 3u);
    EXPECT_TRUE(!chest.child(0).activeSelf() && chest.child(1).activeSelf());
}

TEST_F(InTheWorld, AMaterialTakesEveryKnownKindOfValueAndNamesAnother) {
    using Binder = UI::ViewRawImageMaterialBinder;
    auto& binder = *show(R"("RawImage": {}, "ViewRawImageMaterialBinder": {"canChangeParameter": true,
                            "canChangeTilingScale": true, "canChangeTilingOffset": true})")
                        .get<Binder>();
    // The raw image has no material of its own here, so the binder is given one. `values` refers
    // into it and is good only while the binder keeps that material.
    auto& values = (binder.myMaterial = makePtr<Material>())->values;
    Binder::Parameters parameters;
    // A double is no known kind. It is logged and passed over, and the `_Noise` after it must
    // still be set.
    parameters.add("_Odd", 1.0);
    parameters.add("_Noise", 2);
    driver.log.expect("Unknown Parameter Type: double");
    set("materialParameter", parameters);
    EXPECT_EQ(values.number(runtime::propertyId("_Noise")), 2);

    set("textureTiling", Binder::TextureVector{"_Noise", {3, 4}});
    set("textureOffset", Binder::TextureVector{"_Noise", {5, 6}});
    set("textureOffset", Binder::TextureVector{"_Odd", {5, 6}});
    // Tiling and offset share one value, tiling in the first two numbers and offset in the last
    // two, so setting one must keep the other.
    EXPECT_EQ(values.find(runtime::propertyId("_Noise_ST"))->value, (Color{3, 4, 5, 6}));
    // `_Odd` never got a value, and an offset for it must not create one.
    EXPECT_FALSE(values.find(runtime::propertyId("_Odd_ST")));
}

}
