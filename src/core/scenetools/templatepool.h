#pragma once
// Pools of copies of templates. A pool that can expire grows older with each call of
// incrementAndFlushAgeGreaterThan in which nobody has used it; when it is too old, it destroys the copies
// that wait. Copies in use are not touched and come back later.
#include "core/scenetools/componentpool.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

class ITemplatePool {
public:
    virtual ~ITemplatePool() = default;
    virtual void incrementAndFlushAgeGreaterThan(int age) = 0;
};

// Shared, since its copies must find it: make it by makePtr.
template <class V> class TemplatePool final : public ComponentPool<V>,
                                              public ITemplatePool,
                                              public std::enable_shared_from_this<TemplatePool<V>> {
    using Base = ComponentPool<V>;

public:
    TemplatePool(std::string poolName, Ptr<V> template_, bool canExpire)
        : Base(std::move(poolName)), _template(std::move(template_)), _canExpire(canExpire) {}

    const Ptr<V>& getTemplate() const { return _template; }
    Ref<V> getTemplateInstance() {
        _age = 0;
        return this->pop();
    }

    void preload(int size) override {
        Base::preload(size);
        _age = 0;
    }
    void flush() override {
        Base::flush();
        _age = 0;
    }
    void dispose() override {
        _template = nullptr;
        Base::dispose();
    }
    void incrementAndFlushAgeGreaterThan(int age) override {
        if (_canExpire && ++_age > age) flush();
    }

protected:
    Ref<V> create() override {
        V& copy = runtime::instantiate(*_template);
        copy.assignPool(this->weak_from_this());
        return copy;
    }

private:
    Ptr<V> _template;
    bool _canExpire;
    int _age = 0;
};

struct NotInitializedException : Exception {
    explicit NotInitializedException(const auto& key) : Exception(toText(key) + " is not initialized") {}
};

// One pool for each key.
template <class K> class TemplatePoolCollection {
public:
    // The pool of the key, which has made at least `initSize` copies. The template and whether it can expire
    // count only where there is no pool yet.
    template <class T>
    Ptr<TemplatePool<T>> initialize(const K& assetKey, Ptr<T> template_, int initSize, bool canExpire) {
        Ptr<TemplatePool<T>> pool;
        bool exists = tryGetPool(assetKey, pool);
        if (!exists) {
            auto name = template_->object().name + "Pool";
            pool = makePtr<TemplatePool<T>>(std::move(name), std::move(template_), canExpire);
        }
        pool->preload(initSize);
        if (!exists) _templatePools.add(assetKey, pool);
        return pool;
    }

    // Throws InvalidCastException when the pool is one of other components.
    template <class T> bool tryGetPool(const K& assetKey, Ptr<TemplatePool<T>>& pool) const {
        const Ptr<ITemplatePool>* found = _templatePools.find(assetKey);
        pool = found ? castPtr<TemplatePool<T>>(*found) : nullptr;
        if (found && !pool)
            throw InvalidCastException("The pool of " + toText(assetKey) + " holds no " +
                                       std::string(typeName<T>()) + ".");
        return found;
    }

    // These throw NotInitializedException when the key has no pool.
    template <class T> Ptr<T> getTemplate(const K& assetKey) const {
        return poolOf<T>(assetKey)->getTemplate();
    }
    template <class T> Ref<T> getTemplateInstance(const K& assetKey) const {
        return poolOf<T>(assetKey)->getTemplateInstance();
    }

    void incrementAndFlushAgeGreaterThan(int age) {
        for (auto& pool : _templatePools.values()) pool->incrementAndFlushAgeGreaterThan(age);
    }

private:
    template <class T> Ptr<TemplatePool<T>> poolOf(const K& assetKey) const {
        Ptr<TemplatePool<T>> pool;
        if (!tryGetPool(assetKey, pool)) throw NotInitializedException(assetKey);
        return pool;
    }

    OrderedMap<K, Ptr<ITemplatePool>> _templatePools;
};

namespace asset {

// The pools of all templates that were loaded by their asset path. Whoever loads them adds them here.
class TemplatePoolManager {
public:
    static TemplatePoolManager& instance();

    TemplatePoolCollection<std::string> pools;

    template <class T> Ref<T> getTemplateInstance(const std::string& assetPath) const {
        return pools.getTemplateInstance<T>(assetPath);
    }
};

}

}
