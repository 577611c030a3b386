/*
 * Derives a condition from others by listening to them. AND and OR store their result and tell
 * only when it changes; NOT stores nothing and passes on what it hears.
 */
#include "data/conditions/combinedconditions.h"

#include <algorithm>

namespace ZephGameEngine {

static bool isMet(const std::unique_ptr<ICondition>& condition) { return condition->isCompleted(); }

CombinedCondition::CombinedCondition(Conditions conditions, CombineFunc combineFunc)
    : _conditions(std::move(conditions)), _combineFunc(combineFunc) {
    // When a child fires, the whole result is worked out again. An OR that is already met stays
    // silent when a second child is met too.
    for (auto& condition : _conditions)
        _handles += condition->onCompletionChanged().register_(
            [this] { changeCompleted(_combineFunc(_conditions)); });
    setCompleted(_combineFunc(_conditions));
}

void CombinedCondition::Dispose() {
    _handles.unregister();
    for (auto& condition : _conditions) condition->Dispose();
}

AndCondition::AndCondition(Conditions conditions)
    : CombinedCondition(std::move(conditions),
                        [](const Conditions& all) { return std::all_of(all.begin(), all.end(), isMet); }) {}

// Without any children it is never met, unlike AND.
OrCondition::OrCondition(Conditions conditions)
    : CombinedCondition(std::move(conditions),
                        [](const Conditions& all) { return std::any_of(all.begin(), all.end(), isMet); }) {}

// _handle is built from _condition, so _condition must stay declared first.
NotCondition::NotCondition(std::unique_ptr<ICondition> condition)
    : _condition(std::move(condition)),
      _handle(_condition->onCompletionChanged().register_([this] { fireOnCompletionChanged(); })) {}

void NotCondition::Dispose() {
    // Stops listening first, so that nothing the inner condition does while it is disposed of
    // comes through here.
    _handle.unregister();
    _condition->Dispose();
}

}
