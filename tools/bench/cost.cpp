/*
 * Counts this thread's allocations by replacing the global operator new, and reads processor time
 * and peak memory from the system.
 */
#include "bench/cost.h"

#include <sys/resource.h>

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <new>

static thread_local long allocated = 0;

void* operator new(std::size_t size) {
    ++allocated;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace bench {

static double millisecondsOf(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

double processMilliseconds() { return millisecondsOf(CLOCK_PROCESS_CPUTIME_ID); }
double threadMilliseconds() { return millisecondsOf(CLOCK_THREAD_CPUTIME_ID); }

long allocations() { return allocated; }

double peakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    // Linux gives kilobytes.
    return double(usage.ru_maxrss) / 1024;
}

// Sorts a copy and rounds the index down: of 100 rounds, 0.5 takes index 49. Needs at least one
// round.
double Cost::within(double part) const {
    auto sorted = _rounds;
    std::ranges::sort(sorted);
    return sorted.at(std::size_t(part * double(sorted.size() - 1)));
}

}
