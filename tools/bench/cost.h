#pragma once
// What a piece of work costs. Times are those for which this thread had a core, since others use the machine
// too.
//
//   Cost frames;
//   for (int i = 0; i < 100; ++i) frames.measure([] { Runtime::step(0.02); });
//   std::printf("%.2f ms", frames.middle());
#include <vector>

namespace bench {

double threadMilliseconds();
long allocations();      // calls of operator new by this thread so far
double peakMegabytes();  // of the whole process

template <class Work> double milliseconds(Work work) {
    double start = threadMilliseconds();
    work();
    return threadMilliseconds() - start;
}

class Cost {
public:
    template <class Work> void measure(Work work) { _rounds.push_back(milliseconds(work)); }
    // The milliseconds that this part of all rounds keeps to.
    double within(double part) const;
    double middle() const { return within(0.5); }

private:
    std::vector<double> _rounds;
};

}
