/*
 * Keeps one pool of copies for each registered template and lends the copies to lists. A list
 * registers first, then takes and returns copies, and unregisters at the end. The calls in between
 * find the pool by the template's instance id; where there is none they do nothing, or give null.
 * A copy put away is an inactive child of the manager's object.
 */
#include "ui/lists/pools.h"

#include <algorithm>

#include "core/scenetools/sceneextensions.h"
#include "core/time/schedulerfactory.h"
#include "runtime/scene.h"

namespace Tavik {

struct UIResourceManager::Pool : ZephEngine::ObjectPool<SceneObject, Ref<SceneObject>> {
    using ObjectPool::ObjectPool;
    // Null once the template is destroyed, which unregister takes as the end of the pool even if
    // users are left.
    Ref<SceneObject> source;
    std::vector<Ref<SceneComponent>> users;
};

static Ref<UIResourceManager>& theInstance() {
    static Ref<UIResourceManager> manager;
    return manager;
}

UIResourceManager& UIResourceManager::instance() {
    if (!theInstance())
        theInstance() = ZephEngineBridge::makeServiceObject("UIResourceManager").add<UIResourceManager>();
    return *theInstance();
}

bool UIResourceManager::hasInstance() { return bool(theInstance()); }

void UIResourceManager::onDestroyed() {
    for (auto& pool : _pools.values()) pool->dispose();
    _pools.clear();
}

Ptr<UIResourceManager::Pool> UIResourceManager::find(const Ref<SceneObject>& templateBase) const {
    auto* pool = templateBase ? _pools.find(templateBase->instanceId()) : nullptr;
    return pool ? *pool : nullptr;
}

Ptr<UIResourceManager::Pool> UIResourceManager::makePool(const Ref<SceneObject>& templateBase) {
    using Copy = Ref<SceneObject>;
    auto make = [this, templateBase, name = templateBase->name] {
        Copy copy = runtime::instantiate(*templateBase, &object());
        copy->name = name;
        return copy;
    };
    // The copy is switched off first, so the moves happen while it is inactive. Its transform is
    // taken from the template again, because the list that used it may have placed or sized it
    // differently.
    auto putAway = [this, templateBase](const Copy& copy) {
        copy->setActive(false);
        SceneObjectExtension::copyPasteTransform(templateBase, copy, false, true);
        copy->setParent(&object(), false);
    };
    auto wake = [](const Copy& copy) { copy->setActive(true); };
    auto end = [](const Copy& copy) { runtime::destroy(copy); };

    auto pool = makePtr<Pool>(make, putAway, wake, end);
    pool->source = templateBase;
    return _pools.add(templateBase->instanceId(), pool);
}

void UIResourceManager::register_(const Ref<SceneObject>& templateBase, SceneComponent& listBinder,
                                  int initSize) {
    if (!templateBase) return;
    auto pool = find(templateBase);
    // Only the call that makes the pool preloads. If one list registers with 3 and a second with
    // 5, the pool starts with 3 copies and the 5 has no effect; preloadInstance is the way to ask
    // for more later.
    if (!pool) (pool = makePool(templateBase))->preload(initSize);
    Ref<SceneComponent> user = listBinder;
    if (std::ranges::count(pool->users, user) == 0) pool->users.push_back(user);
}

// As a rule a template is destroyed together with its list, which then can no longer name it.
void UIResourceManager::unregister(const Ref<SceneObject>& templateBase, SceneComponent& listBinder) {
    if (auto pool = find(templateBase)) std::erase(pool->users, Ref<SceneComponent>(listBinder));
    // A destroyed template no longer leads to its pool, so the whole table is swept: lists that
    // are gone are struck from the users, and a pool without a template or without users is taken
    // out and disposed of.
    for (auto id : _pools.keys()) {
        auto pool = _pools.get(id);
        std::erase(pool->users, nullptr);
        if (pool->source && !pool->users.empty()) continue;
        _pools.remove(id);
        pool->dispose();
    }
}

Ref<SceneObject> UIResourceManager::getInstance(const Ref<SceneObject>& templateBase) {
    auto pool = find(templateBase);
    return pool ? pool->pop() : nullptr;
}

void UIResourceManager::returnInstance(const Ref<SceneObject>& templateBase, const Ref<SceneObject>& inst) {
    if (auto pool = find(templateBase)) pool->push(inst);
}

void UIResourceManager::preloadInstance(const Ref<SceneObject>& templateBase, int size) {
    if (auto pool = find(templateBase)) pool->preload(size);
}

}
