#pragma once
// Room for the answer to "who is there?", lent from a pool so that asking allocates nothing.
//
//   auto buffer = ColliderBufferPool::instance().getBuffer2D(64, false);
//   int count = buffer->overlapCircle2D(at, 2, {layers.MonsterAndGhostMask, false});
//   for (int i = 0; i < count; ++i) look(buffer->buffer()[i]);
//   buffer->recycle();
//
// Monsters are in the crowd, everything else has a collider. A query asks both and answers with the objects
// that carry the bodies, so that nobody else needs to know.
#include "core/names.h"
#include "core/scenetools/recyclable.h"
#include "runtime/physics/query.h"

namespace Tavik {

template <class T> class ColliderBuffer : public ZephEngineBridge::IRecyclable,
                                          public std::enable_shared_from_this<ColliderBuffer<T>> {
public:
    explicit ColliderBuffer(int capacity) : _buffer(capacity) {}

    // Behind the count of the last query stands what earlier ones found.
    List<T>& buffer() { return _buffer; }
    int size() const { return static_cast<int>(_buffer.size()); }
    // Empty afterwards, unless it is asked to keep what fits.
    void resize(int newSize, bool clone) {
        if (!clone) _buffer.clear();
        _buffer.resize(newSize);
    }

    void assignPool(std::weak_ptr<IObjectPool> pool) override { _pool = std::move(pool); }
    void recycle() override {
        if (auto pool = _pool.lock(); pool && !_inPool) pool->pushUnsafe(this);
    }
    void start() override {}
    void clear() override { std::fill(_buffer.begin(), _buffer.end(), T()); }
    bool inPool() const override { return _inPool; }
    void setInPool(bool waits) override { _inPool = waits; }

private:
    List<T> _buffer;
    bool _inPool = false;
    std::weak_ptr<IObjectPool> _pool;
};

// Each query fills the buffer from its start and answers how many it wrote: never more than its size.
class ColliderBuffer2D final : public ColliderBuffer<Ref<SceneObject>> {
public:
    using ColliderBuffer::ColliderBuffer;

    int overlapCircle2D(Vec2 point, float radius, const QueryFilter& filter);
    int overlapBox2D(Vec2 centre, Vec2 size, float angle, const QueryFilter& filter);
    int overlapArea2D(const Rect& area, const QueryFilter& filter) {
        return overlapBox2D(area.center(), area.size(), 0, filter);
    }

private:
    template <class AskCrowd, class AskPhysics>
    int fill(const QueryFilter& filter, AskCrowd askCrowd, AskPhysics askPhysics);
};

class ColliderBufferPool {
public:
    // Its buffers know it, and come back by themselves. Make it by makePtr, then preload it.
    template <class T> class Pool final : public ObjectPool<T>, public std::enable_shared_from_this<Pool<T>> {
    public:
        using ObjectPool<T>::ObjectPool;

    protected:
        Ptr<T> create() override {
            Ptr<T> buffer = ObjectPool<T>::create();
            buffer->assignPool(this->weak_from_this());
            return buffer;
        }
    };

    static ColliderBufferPool& instance();

    // One of at least that size; emptied when asked.
    Ptr<ColliderBuffer2D> getBuffer2D(int size, bool clean);

    // Drops all buffers. The next request starts a new pool.
    void clearPools();
    void Dispose() { clearPools(); }

private:
    Ptr<Pool<ColliderBuffer2D>> _buffer2DPool;
};

}
