/*
 * Checks the helpers for finding, naming, copying and masking scene objects. Each test builds its
 * own small tree with createObject and looks at the result through the runtime's own accessors.
 * Destroyed objects are part of it: naming the path of one throws, and copying from one does
 * nothing.
 */
#include "core/scenetools/sceneextensions.h"

#include <gtest/gtest.h>

#include "runtime/scene.h"

using namespace runtime;
using namespace Tavik;

TEST(SceneExtensions, FindsTheNearestChildOfAName) {
    auto& root = createObject("Root");
    auto& arm = createObject("arm", &root);
    auto& hand = createObject("hand", &arm);
    createObject("aim", &hand);
    auto& leg = createObject("leg", &root);
    // This one is two levels down and the other aim three, below arm. A true depth-first search
    // would come to the deeper one first, but the nearer one is expected.
    auto& aim = createObject("aim", &leg);
    auto found = [&](const char* name) {
        auto child = TransformExtension::findChildDepthFirst(root.transform(), name);
        return child ? &child->object() : nullptr;
    };
    EXPECT_EQ(found("aim"), &aim);
    EXPECT_EQ(found("arm/hand"), &hand);
    EXPECT_EQ(found("hand"), &hand);
    EXPECT_EQ(found("tail"), nullptr);
    // Only the direct children are meant; hand is not among them.
    EXPECT_EQ(SceneObjectExtension::getAllChildren(root), (List<Ref<SceneObject>>{arm, leg}));

    EXPECT_EQ(TransformExtension::fullPath(hand.transform()), "Root\\arm\\hand");
    // The reference turns null when the object is destroyed.
    Ref<Transform> gone = aim.transform();
    destroy(aim);
    EXPECT_THROW(TransformExtension::fullPath(gone), ArgumentNullException);
}

TEST(SceneExtensions, CopiesAPlaceAsFarAsBothHaveIt) {
    auto& parent = createObject("Canvas");
    parent.transform().setLocalScale({2, 2, 1});
    auto &from = createObject("From", &parent), &box = createObject("Box"), &plain = createObject("Plain");
    from.layer = 5;
    auto& source = from.useRect();
    source.setAnchors({0, 0}, {0, 0});
    source.setPivot({0, 0});
    source.setSizeDelta({30, 20});
    source.setOffset({7, 8});
    auto& target = box.useRect();

    // Both flags are set, so the parent and the layer go along. Under the canvas with its scale of
    // 2, the size of 30 by 20 becomes 60 by 40 in the world.
    SceneObjectExtension::copyPasteTransform(from, box, true, true);
    EXPECT_EQ(box.parent(), &parent);
    EXPECT_EQ(box.layer, 5);
    EXPECT_EQ(target.offset(), Vec2(7, 8));
    EXPECT_EQ(target.localPosition(), source.localPosition());
    EXPECT_EQ(ZephEngineBridge::RectExtension::worldRect(target).size(), Vec2(60, 40));

    // plain has no rect, so only the position can be taken over.
    SceneObjectExtension::copyPasteTransform(from, plain, false, false);
    EXPECT_EQ(plain.parent(), nullptr);
    EXPECT_EQ(plain.layer, 0);
    EXPECT_EQ(plain.transform().localPosition(), source.localPosition());

    destroy(from);
    SceneObjectExtension::copyPasteTransform(from, plain, true, true);
    EXPECT_EQ(plain.parent(), nullptr);
}

TEST(SceneExtensions, LayerThirtyOneIsInNoMask) {
    auto& object = createObject("Layered");
    // A new object is on layer 0, which is bit 0 of the mask and has the value 1.
    EXPECT_TRUE(LayerMaskExtension::IsInLayerMask(object, 1));
    EXPECT_FALSE(LayerMaskExtension::IsInLayerMask(object, 2));
    object.layer = 31;
    EXPECT_FALSE(LayerMaskExtension::IsInLayerMask(object, ALL_LAYERS));
}
