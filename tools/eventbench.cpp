// Times a fire of the typed event against a plain loop over std::function, and counts what it allocates; then
// writes of an observable map against those of a plain hash map.
//   cmake --preset play && cmake --build build/play -j2 --target eventbench && build/play/eventbench
#include <chrono>
#include <cstdio>
#include <functional>
#include <thread>
#include <unordered_map>

#include "bench/cost.h"
#include "reactive/observable/mapped.h"
#include "reactive/property.h"

using namespace Tavik;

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
        long before = bench::allocations();
        double fire = nanoseconds(calls, [&](int i) { event.fire(i); });
        double set = nanoseconds(calls, [&](int i) { property.setValue(i + 1); });
        std::printf("%9d %9.1f ns %7.1f ns %7.2f %7.1f ns %13ld\n", listeners, loop, fire, fire / loop, set,
                    bench::allocations() - before);
        if (sum == 42) std::puts("");  // the listeners' work must not be optimised away
    }

    std::unordered_map<int, Ptr<int>> plain;
    VoMap<int, Ptr<int>> map;
    Ptr<int> boxes[] = {makePtr<int>(), makePtr<int>()};
    long sum = 0;
    double hash = nanoseconds(200'000, [&](int i) { plain[i % 199] = boxes[i % 2]; });
    double alone = nanoseconds(200'000, [&](int i) { map.upsert(i % 199, boxes[i % 2]); });
    auto handle = map.onUpdated()->register_([&](int key, const Ptr<int>&, const Ptr<int>&) { sum += key; });
    double heard = nanoseconds(200'000, [&](int i) { map.upsert(i % 199, boxes[i % 2]); });
    ValueMappedVoMap<int, Ptr<int>, int> view(map, [](const Ptr<int>& box) { return *box; });
    double viewed = nanoseconds(200'000, [&](int i) { map.upsert(i % 199, boxes[i % 2]); });
    std::printf("map writes: plain %.1f ns, VoMap %.1f ns, with a listener %.1f ns, and a view %.1f ns\n",
                hash, alone, heard, viewed);
}
