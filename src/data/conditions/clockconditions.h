#pragma once
// Conditions on the server's time.
#include "core/schedule/cancel.h"
#include "data/conditions/condition.h"

namespace ZephGameEngine {

// Met on some days of the week. It never tells of a change: ask it.
class DayOfWeekCondition final : public Condition {
public:
    explicit DayOfWeekCondition(std::vector<int> targetDays) : _targetDays(std::move(targetDays)) {}
    bool isCompleted() const override;

private:
    std::vector<int> _targetDays;  // from Sunday, 0
};

// Met between two moments, at neither of them. Until a server has told the time the value stays as it was.
class DateTimeCondition final : public Condition {
public:
    DateTimeCondition(DateTime startTime, DateTime expiryTime);
    ~DateTimeCondition() override { Dispose(); }
    void Dispose() override { _cancelAction.dispatch(); }

    DateTime startTime() const { return _startTime; }
    DateTime expiryTime() const { return _expiryTime; }
    TimeSpan timeUntilStart() const;
    TimeSpan timeUntilExpiry() const;
    bool hasStarted() const { return timeUntilStart() < TimeSpan(); }
    bool hasExpired() const { return timeUntilExpiry() <= TimeSpan(); }

private:
    // Gives the present value, and plans the update that changes it.
    bool updateStatus();

    DateTime _startTime, _expiryTime;
    ZephEngine::TaskCancelAction _cancelAction;
};

}
