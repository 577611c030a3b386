#pragma once
// Conditions and objectives on what the player has and does, as the engine's controllers keep it.
#include "data/conditions/condition.h"
#include "data/older/controllers/statisticscontroller.h"

namespace ZephGameEngine {

// Registers a callback for every change of what a condition depends on.
using Watch = std::function<Registration(Callback<> onChange)>;

class WatchingCondition : public Condition {
public:
    void Dispose() override { _handle.unregister(); }

protected:
    explicit WatchingCondition(std::function<bool()> isMet, const Watch& watch = {});

private:
    std::function<bool()> _isMet;
    Registration _handle;
};

// Owned and not run out. Time alone changes nothing here: the record must change.
struct SubscriptionCondition final : WatchingCondition {
    explicit SubscriptionCondition(const std::string& subscriptionId);
};
struct VipEqualsCondition final : WatchingCondition {
    explicit VipEqualsCondition(int targetLevel);
};
struct DailyLoginCondition final : WatchingCondition {
    explicit DailyLoginCondition(int targetDays);
};

// Met as soon as a number reaches the target.
class WatchingObjective : public Objective {
public:
    double target() const override { return _target; }
    void Dispose() override { _handle.unregister(); }

protected:
    struct Progress {
        std::function<double()> value;
        Watch watch = {};
    };
    enum Kind { STAYS_MET, CAN_BE_LOST };
    WatchingObjective(double target, Kind kind, Progress progress);

private:
    void update();

    double _target;
    Kind _kind;
    std::function<double()> _progress;
    Registration _handle;
};

struct AccountLevelObjective final : WatchingObjective {
    explicit AccountLevelObjective(int targetLevel);
};
struct PurchasedProductObjective final : WatchingObjective {
    PurchasedProductObjective(const std::string& productId, int amount);
};
struct VipObjective final : WatchingObjective {
    explicit VipObjective(int targetLevel);
};
// The sum of the statistics whose key matches the pattern.
struct StatisticsObjective final : WatchingObjective {
    StatisticsObjective(StatisticsType type, const std::string& pattern, double target, bool daily);
};
// How much the player has of a currency; with a "*" in the filter, of all that match it.
struct CurrencyObjective final : WatchingObjective {
    CurrencyObjective(const std::string& filter, int amount);
};

}
