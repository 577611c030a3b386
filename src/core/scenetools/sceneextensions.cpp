/*
 * Reads and changes the scene tree without any state of its own. Child lists and name searches go
 * down from an object, paths go up through its parents. Copying a place writes to the target only.
 */
#include "core/scenetools/sceneextensions.h"

#include "runtime/names.h"

using namespace runtime;

namespace Tavik {

List<Ref<SceneObject>> SceneObjectExtension::getAllChildren(const SceneObject& parent) {
    List<Ref<SceneObject>> children;
    for (auto* child : parent.children()) children.push_back(child);
    return children;
}

void SceneObjectExtension::copyPasteTransform(Ref<SceneObject> copyFrom, Ref<SceneObject> pasteTo,
                                              bool setParent, bool copyLayer) {
    if (!copyFrom || !pasteTo) return;
    if (copyLayer) pasteTo->layer = copyFrom->layer;
    // The parent comes first, since the local values below are relative to it.
    if (setParent) pasteTo->setParent(copyFrom->parent());

    Transform &from = copyFrom->transform(), &to = pasteTo->transform();
    auto* fromBox = dynamic_cast<RectTransform*>(&from);
    auto* toBox = dynamic_cast<RectTransform*>(&to);
    if (fromBox && toBox) {
        toBox->setPivot(fromBox->pivot());
        toBox->setAnchors(fromBox->anchorMin(), fromBox->anchorMax());
        toBox->setOffset(fromBox->offset());
        toBox->setSizeDelta(fromBox->sizeDelta());
    } else {
        to.setLocalPosition(from.localPosition());
    }
    to.setLocalRotation(from.localRotation());
    to.setLocalScale(from.localScale());
}

bool LayerMaskExtension::IsInLayerMask(const SceneObject& object, LayerMask mask) {
    // For layer 3 the bit is 8, a positive number; the bit of layer 31 is the sign, so that result
    // is negative.
    return static_cast<std::int32_t>(mask & 1u << object.layer) > 0;
}

Ref<Transform> TransformExtension::findChildDepthFirst(const Transform& parent, std::string_view name) {
    std::vector<const SceneObject*> level{&parent.object()};
    // The list grows while it is walked, by index as it may move in memory. So the search goes
    // level by level, and a child wins over a grandchild.
    for (std::size_t i = 0; i < level.size(); ++i) {
        if (auto found = level[i]->find(name)) return found->transform();
        for (int kid = 0; kid < level[i]->childCount(); ++kid) level.push_back(&level[i]->child(kid));
    }
    return {};
}

std::string TransformExtension::fullPath(Ref<Transform> self) {
    if (!self) throw ArgumentNullException("self");
    std::string path = self->object().name;
    // Built from the bottom up: c, then b\c, then a\b\c.
    for (auto* above = self->object().parent(); above; above = above->parent())
        path = above->name + "\\" + path;
    return path;
}

}

Rect ZephEngineBridge::RectExtension::worldRect(const RectTransform& rectTransform) {
    Rect box = rectTransform.rect();
    // A box 100 wide at scale 0.5 becomes 50 wide.
    Vec3 corner = rectTransform.toWorld(box.min()), scale = rectTransform.scale();
    return {corner.x, corner.y, box.width * scale.x, box.height * scale.y};
}
