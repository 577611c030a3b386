#pragma once
// Small helpers around scene objects and their places.
#include "runtime/layers.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace Tavik {

namespace SceneObjectExtension {

template <class T> T& addOrGetComponent(SceneObject& object) {
    auto existing = object.get<T>();
    return existing ? *existing : object.add<T>();
}

// Its own children in their order, as they are now.
List<Ref<SceneObject>> getAllChildren(const SceneObject& parent);

// Puts one object where the other one is, below the same parent and on the same layer when asked. Between two
// boxes of a canvas that means their anchors, pivot and size. Nothing happens when one of the two is gone.
void copyPasteTransform(Ref<SceneObject> copyFrom, Ref<SceneObject> pasteTo, bool setParent, bool copyLayer);

}

namespace TransformUtil {
// The box of an object on a canvas. Throws for any other.
inline Rect rect(const Transform& transform) { return transform.object().rectTransform().rect(); }
}

namespace LayerMaskExtension {

// Never true on layer 31.
bool IsInLayerMask(const SceneObject& object, LayerMask mask);

}

namespace TransformExtension {

// The child with that name, or the nearest one further down; "hand/finger" names a child of a child.
Ref<Transform> findChildDepthFirst(const Transform& parent, std::string_view name);

// The names from the top of the scene down to the object, with a backslash between them. Throws
// ArgumentNullException when it is gone.
std::string fullPath(Ref<Transform> self);

// The component of the object or of its nearest parent that has one.
template <class T> Ref<T> FindInParents(Ref<Transform> transform, bool includeInactive) {
    return transform ? transform->object().getInParents<T>(includeInactive) : Ref<T>();
}

}

}

namespace ZephEngineBridge::RectExtension {

// The box in the world: its lower left corner, and its size times the scale of the world.
Rect worldRect(const RectTransform& rectTransform);

}
