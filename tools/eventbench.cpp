// Times a fire of the typed event against a plain loop over std::function, and counts what it allocates.
//   cmake --preset play && cmake --build build/play -j2 --target eventbench && build/play/eventbench
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <new>
#include <thread>

#include "reactive/property.h"

using namespace Tavik;

static long allocations = 0;
void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

// The best of several runs, in nanoseconds for one call.
template <class F> static double nanoseconds(int calls, F call) {
    using Clock = std::chrono::steady_clock;
    double best = 1e9;
    for (int run = 0; run < 15; ++run) {
        auto start = Clock::now();
        for (int i = 0; i < calls; ++i) call(i);
        std::chrono::duration<double, std::nano> took = Clock::now() - start;
        best = std::min(best, took.count() / calls);
    }
    return best;
}

int main() {
    std::thread([] {}).join();  // from here on shared pointers count atomically, as in the game
    std::printf("listeners   plain loop      event   ratio   property   allocations\n");
    for (int listeners : {0, 1, 10, 1000}) {
        long sum = 0;
        std::vector<std::function<void(const int&)>> plain;
        VoEvent<int> event;
        ReactiveProperty<int> property;
        RegistrationGroup handles;
        for (int i = 0; i < listeners; ++i) {
            auto listener = [&sum, i](const int& value) { sum += value ^ i; };
            plain.push_back(listener);
            handles += event.register_(listener);
            handles += property.register_(listener);
        }

        int calls = 2'000'000 / (listeners + 10);
        double loop = nanoseconds(calls, [&](int i) {
            for (auto& listener : plain) listener(i);
        });
        long before = allocations;
        double fire = nanoseconds(calls, [&](int i) { event.fire(i); });
        double set = nanoseconds(calls, [&](int i) { property.setValue(i + 1); });
        std::printf("%9d %9.1f ns %7.1f ns %7.2f %7.1f ns %13ld\n", listeners, loop, fire, fire / loop, set,
                    allocations - before);
        if (sum == 42) std::puts("");  // the listeners' work must not be optimised away
    }
}
