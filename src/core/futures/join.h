#pragma once
// Waits for several futures: the part of combine, reduce and sequence that needs no types.
#include <vector>

#include "basics/names.h"
#include "core/futures/core.h"

namespace ZephEngine {

class FutureJoin : public std::enable_shared_from_this<FutureJoin> {
public:
    explicit FutureJoin(Ptr<FutureCore> result) : _result(std::move(result)) {}
    virtual ~FutureJoin() = default;
    void add(const std::shared_ptr<FutureCore>& input) { _inputs.push_back({input, nullptr}); }

    // Decides the result at once if all inputs have succeeded or one has failed; then it counts as complete
    // from the start. False when it has to be waited for.
    bool decideNow();

    // Decides the result by the handlers of the inputs. The first failure fails it. It succeeds in the
    // handler that finds all inputs succeeded; or, with `countHandlers`, in the last handler to run. (The two
    // differ when one input is completed by a handler of another.)
    void wait(bool countHandlers);

    // Until then the result shows the inputs' progress.
    void showProgress();

protected:
    virtual void succeed() = 0;  // resolves the result with the values of the inputs
    virtual float combineProgress(const std::vector<float>& all) { return mean(all); }
    static float mean(const std::vector<float>& all);

    std::size_t size() const { return _inputs.size(); }
    const FutureCore& input(std::size_t i) const { return *_inputs[i].get(); }
    FutureCore& result() const { return *_result; }

private:
    // A pending input holds the join by its handler, so it is held in turn only once it is complete.
    struct Input {
        std::weak_ptr<FutureCore> pending;
        std::shared_ptr<FutureCore> done;
        Ptr<FutureCore> get() const { return done ? done : pending.lock(); }
    };
    bool allSucceeded() const;

    Ptr<FutureCore> _result;
    std::vector<Input> _inputs;
    std::size_t _successCount = 0;
};

}
