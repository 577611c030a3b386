#pragma once
// Memory that components and their small lists have left, kept for the next ones: what comes and goes with
// every monster does not go to the heap. Main thread only.
#include <memory_resource>

namespace Tavik {

std::pmr::memory_resource* componentMemory();

template <class T> struct ComponentAllocator {
    using value_type = T;

    ComponentAllocator() = default;
    template <class Other> ComponentAllocator(const ComponentAllocator<Other>&) {}
    bool operator==(const ComponentAllocator&) const = default;

    T* allocate(std::size_t count) {
        return static_cast<T*>(componentMemory()->allocate(count * sizeof(T), alignof(T)));
    }
    void deallocate(T* items, std::size_t count) {
        componentMemory()->deallocate(items, count * sizeof(T), alignof(T));
    }
};

}
