/*
 * Hands out zeroed memory from calloc and asks for large pages behind big blocks.
 */
#include "basics/clearmemory.h"

#include <sys/mman.h>

#include <memory>
#include <new>

namespace runtime {

void* clearBytes(std::size_t count) {
    if (!count) return nullptr;
    void* block = std::calloc(count, 1);
    if (!block) throw std::bad_alloc();
    constexpr std::size_t PAGE = 4096, LARGE_PAGE = 2 << 20;
    void* from = block;
    std::size_t rest = count;
    // madvise needs a page boundary: align moves `from` up to one, or gives null where less than 2
    // MiB would remain.
    if (std::align(PAGE, LARGE_PAGE, from, rest)) madvise(from, rest, MADV_HUGEPAGE);
    return block;
}

}
