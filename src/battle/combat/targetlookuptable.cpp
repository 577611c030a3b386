#include "battle/combat/targetlookuptable.h"

#include <unordered_map>

#include "battle/battlescoped.h"
#include "runtime/sceneobject.h"

namespace Tavik {

// By the id of the object. Who leaves keeps an empty entry: he will be back from his pool, and needs no
// memory then.
static auto& targets() {
    using Targets = std::unordered_map<std::int32_t, Ref<ITargetSceneObject>>;
    static auto& ofTheBattle = *new BattleScoped<Targets>([](auto&) { TargetLookUpTable::dispose(); });
    return *ofTheBattle;
}

void TargetLookUpTable::registerTarget(Ref<ITargetSceneObject> target, const SceneObject& targetObject) {
    auto& entry = targets()[targetObject.instanceId()];
    if (!entry) entry = target;
}

void TargetLookUpTable::unregisterTarget(const SceneObject& targetObject) {
    if (auto entry = targets().find(targetObject.instanceId()); entry != targets().end()) entry->second = {};
}

bool TargetLookUpTable::tryGetTarget(const Ref<SceneObject>& targetObject, Ref<ITargetSceneObject>& target) {
    auto entry = targetObject ? targets().find(targetObject->instanceId()) : targets().end();
    target = entry != targets().end() ? entry->second : nullptr;
    return bool(target);
}

void TargetLookUpTable::dispose() { targets().clear(); }

}
