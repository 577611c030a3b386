#pragma once
// The idle copies of the templates from which lists make their items. All lists with one template share its
// pool, which ends with the last of them, or with the template.
#include "core/pools/objectpool.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

class UIResourceManager : public SceneComponent {
public:
    // Made when it is first asked for; it stays when scenes change.
    static UIResourceManager& instance();
    static bool hasInstance();
    void onDestroyed() override;

    // A list counts once, however often it says so. The first one makes the pool, with so many copies.
    void register_(const Ref<SceneObject>& templateBase, SceneComponent& listBinder, int initSize = 0);
    // Also ends every other pool that nobody needs any more. Copies in use are left alone.
    void unregister(const Ref<SceneObject>& templateBase, SceneComponent& listBinder);
    bool isRegistered(const Ref<SceneObject>& templateBase) const { return bool(find(templateBase)); }

    // The copy that came back last, or a new one: active, and still below the manager. None without a pool.
    Ref<SceneObject> getInstance(const Ref<SceneObject>& templateBase);
    // Without a pool the copy stays where it is, and the caller's.
    void returnInstance(const Ref<SceneObject>& templateBase, const Ref<SceneObject>& inst);
    // Makes idle copies until so many were made, those in use included.
    void preloadInstance(const Ref<SceneObject>& templateBase, int size);

private:
    struct Pool;
    Ptr<Pool> find(const Ref<SceneObject>& templateBase) const;
    Ptr<Pool> makePool(const Ref<SceneObject>& templateBase);

    OrderedMap<std::int32_t, Ptr<Pool>> _pools;  // by the template's instance id
};

}
