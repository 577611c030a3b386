#pragma once
// Free lists that wait for reuse, for every type of element apart. May be used from every thread.
#include "core/lists/freelist.h"
#include "core/pools/objectpool.h"

namespace Tavik {

template <class T> class FreeListPool {
public:
    using List = FreeList<T, std::recursive_mutex>;

    // An empty list, the one given back last if any waits.
    static Ptr<List> allocate() { return pool().pop(); }
    // Takes a list back as it is; it is emptied when it is handed out again.
    static void release(Ptr<List> list) { pool().push(std::move(list)); }

private:
    static auto& pool() {
        static auto* pool = new ZephEngine::ThreadSafeObjectPool<List>(
            [] { return makePtr<List>(1); }, [](const Ptr<List>& list) { list->clear(true); },
            [](const Ptr<List>& list) { list->Dispose(); }, 0);
        return *pool;
    }
};

}
