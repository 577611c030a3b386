/*
 * Hands out one pool, made at the first call and never destroyed, so that components ending during
 * program exit can still return their memory.
 */
#include "battle/entities/componentmemory.h"

namespace Tavik {

std::pmr::memory_resource* componentMemory() {
    static auto* memory = new std::pmr::unsynchronized_pool_resource;
    return memory;
}

}
