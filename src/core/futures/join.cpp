/*
 * Settles one result from several input futures. After adding the inputs, reduce calls decideNow,
 * and only when that returns false showProgress and wait. The handlers set by wait then keep the
 * join alive and settle the result.
 */
#include "core/futures/join.h"

#include <algorithm>

namespace ZephEngine {

bool FutureJoin::allSucceeded() const {
    return std::all_of(_inputs.begin(), _inputs.end(), [](const Input& input) {
        auto future = input.get();
        return future && future->isSuccess();
    });
}

bool FutureJoin::decideNow() {
    // Also true without inputs, so an empty list succeeds at once.
    if (allSucceeded()) {
        _result->setImmediate();
        succeed();
        return true;
    }
    for (std::size_t i = 0; i < size(); ++i) {
        if (!input(i).isFailure()) continue;
        _result->setImmediate();
        return _result->rejectLike(input(i));
    }
    return false;
}

void FutureJoin::wait(bool countHandlers) {
    for (std::size_t i = 0; i < size(); ++i)
        _inputs[i].get()->on(
            FutureCore::On::Completion, [self = shared_from_this(), i, countHandlers](FutureCore& source) {
                if (self->_result->isCompleted() || self->_result->rejectLike(source)) return;
                // Stored before succeed can run, which reads each input through get() and would
                // find null for an expired one.
                self->_inputs[i].done = source.shared_from_this();
                ++self->_successCount;
                if (countHandlers ? self->_successCount == self->size() : self->allSucceeded())
                    self->succeed();
            });
}

void FutureJoin::showProgress() {
    // Weak, because the join owns the result and a shared pointer here would close a cycle.
    _result->setProgress([weak = weak_from_this()] {
        auto self = weak.lock();
        if (!self) return 0.0f;
        std::vector<float> all;
        for (auto& input : self->_inputs) {
            auto future = input.get();
            all.push_back(future ? future->progress() : 0.0f);
        }
        return self->combineProgress(all);
    });
}

float FutureJoin::mean(const std::vector<float>& all) {
    double sum = 0;
    for (float progress : all) sum += progress;
    // Progress of 0.5 and 1.0 gives 0.75.
    return float(sum) / float(all.size());
}

}
