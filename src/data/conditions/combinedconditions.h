#pragma once
// Conditions made of others: NOT, AND and OR.
#include <memory>

#include "data/conditions/condition.h"

namespace ZephGameEngine {

using Conditions = std::vector<std::unique_ptr<ICondition>>;

class CombinedCondition : public Condition {
public:
    void Dispose() override;

protected:
    using CombineFunc = bool (*)(const Conditions& conditions);
    CombinedCondition(Conditions conditions, CombineFunc combineFunc);

private:
    Conditions _conditions;
    CombineFunc _combineFunc;
    RegistrationGroup _handles;
};

// Met while all are; without any it is met too.
struct AndCondition final : CombinedCondition {
    explicit AndCondition(Conditions conditions);
};

// Met while one of them is.
struct OrCondition final : CombinedCondition {
    explicit OrCondition(Conditions conditions);
};

// Tells whenever the other one does.
class NotCondition final : public Condition {
public:
    explicit NotCondition(std::unique_ptr<ICondition> condition);
    bool isCompleted() const override { return !_condition->isCompleted(); }
    void Dispose() override;

private:
    std::unique_ptr<ICondition> _condition;
    Registration _handle;
};

}
