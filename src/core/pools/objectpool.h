#pragma once
// Objects that wait for reuse, the one given back last on top.
//
//   ObjectPool<WaveEntity> pool(makeEntity, disposeEntity, 8);
//   auto entity = pool.pop();
//   ...
//   pool.push(entity);
//
// A pool knows only the objects that wait in it. Give each one back once, and do not use it afterwards.
#include <functional>
#include <mutex>

#include "basics/names.h"

namespace ZephEngine {

class IPoolObject {
public:
    virtual ~IPoolObject() = default;
    // Makes the object fit for its next use.
    virtual void clear() = 0;
};

// One that knows whether it waits in a pool.
class IMonitoredPoolObject : public IPoolObject {
public:
    virtual bool inPool() const = 0;
    virtual void setInPool(bool waits) = 0;
};

// What an object sees of its pool when it returns by itself.
class IObjectPool {
public:
    virtual ~IObjectPool() = default;
    // Ignores objects of other types. One that is no scene object inherits std::enable_shared_from_this.
    virtual void pushUnsafe(IPoolObject* object) = 0;
};

// `Handle` is how the pool and its users hold an object: a Ptr, or a Ref where a scene owns the objects.
template <class T, class Handle = Ptr<T>> class ObjectPool : public IObjectPool {
public:
    using Create = std::function<Handle()>;
    using Action = std::function<void(const Handle&)>;

    // A pool class that overrides `create` or `preload` passes no size here and preloads in its own
    // constructor.
    ObjectPool(Create createFn, Action deactivateFn, Action activateFn, Action onPoolDispose,
               int initSize = 0)
        : createFn(std::move(createFn)),
          deactivateFn(std::move(deactivateFn)),
          activateFn(std::move(activateFn)),
          onPoolDispose(std::move(onPoolDispose)) {
        ObjectPool::preload(initSize);
    }
    ObjectPool(Create createFn, Action onPoolDispose, int initSize = 0)
        : ObjectPool(std::move(createFn), {}, {}, std::move(onPoolDispose), initSize) {}
    ObjectPool(const ObjectPool&) = delete;
    ObjectPool& operator=(const ObjectPool&) = delete;

    // Takes an object back. One whose deactivation fails is dropped, and the failure logged; so is one that
    // comes when the pool is disposed.
    virtual void push(Handle object) {
        if (!object) return;
        try {
            throwIfDisposed();
            if (deactivateFn) deactivateFn(object);
            _waiting.push_back(std::move(object));
        } catch (const std::exception&) {
            LogUtil::logException(std::current_exception());
        }
    }
    void pushUnsafe(IPoolObject* object) final {
        if constexpr (std::is_base_of_v<IPoolObject, T>) {
            T* known = dynamic_cast<T*>(object);
            if (!known) return;
            if constexpr (requires { known->shared_from_this(); })
                push(castPtr<T>(known->shared_from_this()));
            else if constexpr (!runtime::SharedPointer<Handle>)
                push(Handle(known));
        }
    }

    // The object given back last, or a new one.
    virtual Handle pop() {
        throwIfDisposed();
        Handle object{};
        while (!object && !_waiting.empty()) {
            object = std::move(_waiting.back());
            _waiting.pop_back();
            if (!object)
                LogUtil::logError("Null Object detected in ObjectPool");  // destroyed while it waited
        }
        if (!object) {
            object = create();
            ++_generatedNum;
        }
        if (activateFn) activateFn(object);
        return object;
    }

    // Makes objects until `size` were made in all, those that are out included.
    virtual void preload(int size) {
        throwIfDisposed();
        if (size <= _generatedNum) return;
        for (int i = _generatedNum; i < size; ++i) push(create());
        _generatedNum = size;
    }

    // Disposes of every object that waits, the top first. The pool can still be used.
    virtual void flush() {
        while (!_waiting.empty()) {
            Handle object = std::move(_waiting.back());
            _waiting.pop_back();
            if (onPoolDispose) onPoolDispose(object);
        }
        if (!isDisposed()) _generatedNum = 0;
    }

    // The same, for the last time. Nothing has changed when an object's disposal throws.
    virtual void dispose() {
        for (auto i = _waiting.size(); i-- > 0;)
            if (i < _waiting.size() && onPoolDispose) onPoolDispose(Handle(_waiting[i]));
        _generatedNum = DISPOSED;
        _waiting = {};
        createFn = {};
        deactivateFn = activateFn = onPoolDispose = {};
    }

    int count() const { return static_cast<int>(_waiting.size()); }
    // How many objects the pool has made; -1 when it is disposed.
    int generatedNum() const { return _generatedNum; }

protected:
    ObjectPool() = default;  // the pool class sets the functions
    virtual Handle create() { return createFn(); }

    Create createFn;
    Action deactivateFn, activateFn;  // on the way in and out; none does nothing
    Action onPoolDispose;

private:
    static constexpr int DISPOSED = -1;
    bool isDisposed() const { return _generatedNum == DISPOSED; }
    void throwIfDisposed() const {
        if (isDisposed()) throw ObjectDisposedException("ObjectPool");
    }

    std::vector<Handle> _waiting;
    int _generatedNum = 0;
};

// Makes its objects by their default constructor and clears them when they come back.
template <class T> class CtorObjectPool : public ObjectPool<T> {
public:
    explicit CtorObjectPool(int initSize = 0)
        : ObjectPool<T>([] { return makePtr<T>(); }, clear, {}, clear, initSize) {}

private:
    static void clear(const Ptr<T>& object) { object->clear(); }
};

// For several threads. The functions run under the lock and may use the same pool.
template <class T> class ThreadSafeObjectPool : public ObjectPool<T> {
    using Base = ObjectPool<T>;
    using typename Base::Action, typename Base::Create;

public:
    ThreadSafeObjectPool(Create generator, Action deactivateFn, Action activateFn, Action disposeFn,
                         int initSize)
        : Base(std::move(generator), std::move(deactivateFn), std::move(activateFn), std::move(disposeFn),
               initSize) {}
    ThreadSafeObjectPool(Create generator, Action activateFn, Action disposeFn, int initSize)
        : Base(std::move(generator), {}, std::move(activateFn), std::move(disposeFn), initSize) {}

    void push(Ptr<T> object) override {
        std::lock_guard hold(_lock);
        Base::push(std::move(object));
    }
    Ptr<T> pop() override {
        std::lock_guard hold(_lock);
        return Base::pop();
    }
    void preload(int size) override {
        std::lock_guard hold(_lock);
        Base::preload(size);
    }
    void flush() override {
        std::lock_guard hold(_lock);
        Base::flush();
    }
    void dispose() override {
        std::lock_guard hold(_lock);
        Base::dispose();
    }

private:
    std::recursive_mutex _lock;
};

}
