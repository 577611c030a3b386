#pragma once
// What a piece of work costs. Times are those of the processor, since others use the machine too, and of all
// threads together, since workers help to draw.
//
//   Cost frames;
//   for (int i = 0; i < 100; ++i) frames.measure([] { Runtime::step(0.02); });
//   std::printf("%.2f ms", frames.middle());
#include <vector>

namespace bench {

double processMilliseconds();
double threadMilliseconds();  // of the caller alone
long allocations();           // calls of operator new by this thread so far
double peakMegabytes();       // of the whole process

using Clock = double (*)();
template <class Work> double milliseconds(Work work, Clock clock = processMilliseconds) {
    double start = clock();
    work();
    return clock() - start;
}

class Cost {
public:
    template <class Work> void measure(Work work, Clock clock = processMilliseconds) {
        _rounds.push_back(milliseconds(work, clock));
    }
    // The milliseconds that this part of all rounds keeps to.
    double within(double part) const;
    double middle() const { return within(0.5); }

private:
    std::vector<double> _rounds;
};

}
