#pragma once
// Emptied queues, texts, lists and stacks that keep their memory for the next borrower:
//
//   auto text = StringBuilderPool::pop();
//   ...
//   StringBuilderPool::push(std::move(text));
//
// They are lent by value, the one given back last first. One that never comes back costs only its memory.
#include <mutex>
#include <string>

#include "basics/names.h"
#include "core/pools/queue.h"

namespace ZephEngine {

template <class Collection> class CollectionPool {
public:
    static Collection pop() {
        auto& all = waiting();
        if (all.empty()) return {};
        Collection last = std::move(all.back());
        all.pop_back();
        return last;
    }
    static void push(Collection collection) {
        collection.clear();
        if (waiting().size() < 10'000) waiting().push_back(std::move(collection));
    }

private:
    static auto& waiting() {
        static auto* all = new std::vector<Collection>;
        return *all;
    }
};

template <class T> using QueuePool = CollectionPool<Queue<T>>;
using StringBuilderPool = CollectionPool<std::string>;

// Lists for borrowers on all threads.
template <class T> class ListPool {
public:
    // An empty list with room for `capacity` items.
    static List<T> Claim(std::size_t capacity = 0) {
        List<T> list;
        {
            auto& [lock, waiting] = pool();
            std::lock_guard hold(lock);
            // Looks at the last eight only, so that a claim costs the same however many wait.
            auto end = waiting.size() > 8 ? waiting.size() - 8 : 0;
            for (auto i = waiting.size(); i-- > end;) {
                if (waiting[i].capacity() < capacity && i > end) continue;
                list.swap(waiting[i]);
                waiting[i].swap(waiting.back());
                waiting.pop_back();
                break;
            }
        }
        list.reserve(capacity);
        return list;
    }
    static void Release(List<T> list) {
        list.clear();
        auto& [lock, waiting] = pool();
        std::lock_guard hold(lock);
        waiting.push_back(std::move(list));
    }

private:
    struct Pool {
        std::mutex lock;
        std::vector<List<T>> waiting;
    };
    static Pool& pool() {
        static auto* pool = new Pool;
        return *pool;
    }
};

}

namespace Tavik {

template <class T> class StackPool {
public:
    static List<T> get() { return ZephEngine::CollectionPool<List<T>>::pop(); }
    static void release(List<T> stack) { ZephEngine::CollectionPool<List<T>>::push(std::move(stack)); }
};

}
