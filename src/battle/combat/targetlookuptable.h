#pragma once
// Tells which target stands behind an object that a scan has found.
#include "battle/combat/target.h"

namespace Tavik {

class TargetLookUpTable {
public:
    // An object keeps the target that it has.
    static void registerTarget(Ref<ITargetSceneObject> target, const SceneObject& targetObject);
    static void unregisterTarget(const SceneObject& targetObject);
    // False for an object that has none, or is gone.
    static bool tryGetTarget(const Ref<SceneObject>& targetObject, Ref<ITargetSceneObject>& target);
    // Forgets them all, at the end of a battle.
    static void dispose();
};

}
