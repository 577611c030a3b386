#pragma once
// Pools of ready copies, so that a battle neither loads nor copies what it has preloaded.
//
//   Pool::TemplatePoolManager::preloadAsset<Monster>("Monsters/Bat", 20, true, false);
//   ...
//   auto bat = Pool::TemplatePoolManager::getTemplateInstance<Monster>("Monsters/Bat");
//   ...
//   bat->recycle();
//
// The component T must stand on the root of the template. A preload makes the pool, or fills it up until it
// has made `count` copies in all. It gives an empty pool when the template is missing or has no T. A pool
// that can expire loses the copies that wait in it when a battle ends.
#include "core/scenetools/templatepool.h"
#include "platform/assets/assetmanager.h"
#include "runtime/names.h"

namespace Tavik {

template <class T> using TemplatePoolFuture = Future<Ptr<TemplatePool<T>>>;

// The pool of the key, filled up; or one of the template that `load` brings.
template <class T, class Load>
TemplatePoolFuture<T> preloadTemplate(TemplatePoolCollection<std::string>& pools, const std::string& key,
                                      int count, bool canExpire, const std::string& name, Load load) {
    Ptr<TemplatePool<T>> pool;
    if (pools.tryGetPool(key, pool)) {
        pool->preload(count);
        return futures::success(pool);
    }
    auto made = futures::tryMap(load(), [&pools, key, count, canExpire](const Ptr<T>& template_) {
        return template_ ? pools.initialize(key, template_, count, canExpire) : nullptr;
    });
    return futures::logFailureError(made, "Failed to load asset: " + name, true);
}

namespace Pool {

// By the path of the template. Those who take a copy get a NotInitializedException when the path has no pool.
class TemplatePoolManager {
public:
    template <class T> static TemplatePoolFuture<T> preloadAsset(const std::string& path, int count,
                                                                 bool canExpire, bool showLoading) {
        return preloadTemplate<T>(pools(), path, count, canExpire, path, [&] {
            using enum AssetLoadOption;
            return AssetManager::loadTemplateAsync<T>(
                path, showLoading ? ShowLoading | TrackAssetExist : TrackAssetExist);
        });
    }
    template <class T> static Ref<T> getTemplateInstance(const std::string& path) {
        return pools().getTemplateInstance<T>(path);
    }
    template <class T> static Ptr<T> getTemplate(const std::string& path) {
        return pools().getTemplate<T>(path);
    }
    // False when the path has no pool.
    template <class T> static bool tryGetTemplateInstance(const std::string& path, Ref<T>& copy) {
        Ptr<TemplatePool<T>> pool;
        copy = pools().tryGetPool(path, pool) ? pool->getTemplateInstance() : nullptr;
        return bool(pool);
    }

    // At the end of a battle: all pools that can expire and have not been used for longer than `age` such
    // calls destroy what waits in them.
    static void incrementAndFlushAgeGreaterThan(int age) { pools().incrementAndFlushAgeGreaterThan(age); }

private:
    static TemplatePoolCollection<std::string>& pools() {
        return ZephEngineBridge::asset::TemplatePoolManager::instance().pools;
    }
};

}

// By a reference to the template.
class GuidTemplatePoolManager {
public:
    template <class T>
    static TemplatePoolFuture<T> preloadByReference(AssetReference reference, int count, bool canExpire) {
        return preloadTemplate<T>(pools(), reference.id, count, canExpire, reference.toText(),
                                  [&] { return AssetReferenceExtension::getOrLoadAssetAsync<T>(reference); });
    }
    template <class T> static Ref<T> getTemplateInstance(const AssetReference& reference) {
        return pools().getTemplateInstance<T>(reference.id);
    }
    template <class T> static Ptr<T> getTemplate(const AssetReference& reference) {
        return pools().getTemplate<T>(reference.id);
    }

private:
    static TemplatePoolCollection<std::string>& pools();
};

}
