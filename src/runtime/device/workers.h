#pragma once
// The other cores: work over many items that ends within the frame, and work that may take its time.
#include <functional>

namespace runtime {

class Workers {
public:
    // Calls body(from, to) for pieces of [0, count), on several threads at once, and returns when all are
    // done. What a piece throws reaches the caller, once; the other pieces still run.
    static void forRange(int count, int piece, const std::function<void(int from, int to)>& body);

    // Runs later, on another thread. What it throws is logged. Work that was handed over is still done when
    // the program ends. Runtime::post brings its result back to the main thread.
    static void run(std::function<void()> work);
    // Waits for all such work: for frames whose time is scripted, and so outruns any thread.
    static void finishAll();
};

}
