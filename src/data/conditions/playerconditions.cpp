/*
 * Each condition here hands its base class a function that computes the present state and, for
 * those that follow changes, a watch on the controller data behind it. The base constructor
 * refreshes PlayerModel, evaluates once and then registers a callback that evaluates again on a
 * change; Dispose ends that. Conditions answer with a bool, while objectives compare a number with
 * a target and decide by their kind whether to go on listening once it is reached.
 */
#include "data/conditions/playerconditions.h"

#include "data/conditions/conditionfactory.h"
#include "data/older/controllers/playermodel.h"
#include "data/older/controllers/shopcontroller.h"
#include "data/older/controllers/subscriptioncontroller.h"
#include "data/older/controllers/userprofilecontroller.h"
#include "data/older/controllers/vipcontroller.h"
#include "data/older/controllers/zephdailylogincontroller.h"
#include "data/older/controllers/zephinventorycontroller.h"

namespace ZephGameEngine {

using observable::ChangeEventsExtension::monitor, observable::ChangeEventsExtension::onAnyChange;

// The source must outlive the condition's constructor, which calls this; the handle then keeps it.
template <class K, class V>
static Watch changesOf(observable::ChangeEvents<K, V>& map, std::type_identity_t<K> key) {
    // K is deduced from the map alone, so a literal such as "levelRecord" converts to the key
    // type. The key is copied, the map only referenced.
    return [&map, key](Callback<> onChange) { return monitor(map, key, std::move(onChange)); };
}
template <class V> static Watch changesOf(observable::SingleSeq<V>& value) {
    return [&value](Callback<> onChange) { return onAnyChange(value, std::move(onChange)); };
}

WatchingCondition::WatchingCondition(std::function<bool()> isMet, const Watch& watch)
    : _isMet(std::move(isMet)) {
    // Comes first so that the evaluation below sees refreshed data. Without a watch, as for
    // VipEqualsCondition, the result found here is not computed again. The callback holds `this`,
    // so it must be unregistered before the object goes.
    PlayerModel::refresh();
    setCompleted(_isMet());
    if (watch) _handle = watch([this] { changeCompleted(_isMet()); });
}

SubscriptionCondition::SubscriptionCondition(const std::string& subscriptionId)
    : WatchingCondition(
          [subscriptionId] {
              auto record = SubscriptionController::instance().subscriptions->find(subscriptionId);
              return record && !(*record)->isExpired();
          },
          changesOf(*SubscriptionController::instance().subscriptions, subscriptionId)) {}

VipEqualsCondition::VipEqualsCondition(int targetLevel)
    : WatchingCondition([=] { return VipController::instance().getVipLevel() == targetLevel; }) {}

DailyLoginCondition::DailyLoginCondition(int targetDays)
    : WatchingCondition(
          [=] { return ZephDailyLoginController::instance().loginCount->content() >= targetDays; },
          changesOf(*ZephDailyLoginController::instance().loginCount)) {}

WatchingObjective::WatchingObjective(double target, Kind kind, Progress progress)
    : _target(target), _kind(kind), _progress(std::move(progress.value)) {
    PlayerModel::refresh();
    setCompleted(_progress() >= _target);
    // A goal that stays met and is met already needs no watch: with target 10 and progress 12
    // nothing is registered.
    if (progress.watch && !(isCompleted() && _kind == STAYS_MET))
        _handle = progress.watch([this] { update(); });
}

// A STAYS_MET goal stops listening at the first success, so a later drop goes unnoticed.
// CAN_BE_LOST goes on: with target 500, an amount of 520 and then 480 passes true and then false
// to changeProgress.
void WatchingObjective::update() {
    bool isMet = _progress() >= _target;
    if (isMet && _kind == STAYS_MET) _handle.unregister();
    changeProgress(isMet);
}

static double accountLevel() {
    // The level is kept as text; a missing record or one that is no number counts as 0.
    auto level = UserProfileController::instance().profile->find("levelRecord");
    return level ? parseNumber<double>(*level).value_or(0) : 0;
}

AccountLevelObjective::AccountLevelObjective(int targetLevel)
    : WatchingObjective(
          targetLevel, STAYS_MET,
          {accountLevel, changesOf(*UserProfileController::instance().profile, "levelRecord")}) {}

PurchasedProductObjective::PurchasedProductObjective(const std::string& productId, int amount)
    : WatchingObjective(amount, STAYS_MET,
                        {[productId] {
                             auto product = ShopController::instance().products->find(productId);
                             return product ? (*product)->purchaseCount : 0;
                         },
                         changesOf(*ShopController::instance().products, productId)}) {}

VipObjective::VipObjective(int targetLevel)
    : WatchingObjective(targetLevel, STAYS_MET, {[] { return VipController::instance().getVipLevel(); }}) {}

StatisticsObjective::StatisticsObjective(StatisticsType type, const std::string& pattern, double target,
                                         bool daily)
    : WatchingObjective(target, STAYS_MET, [&]() -> Progress {
          // The value function holds the pointer to this sum and so keeps it alive for the watch,
          // which has only a reference. The enclosing lambda runs at once and may capture by
          // reference; what it returns must not.
          auto sum = ConditionFactory::makeRegexProgress(
              *StatisticsController::instance().getStatisticsPairs(type, daily),
              [](const auto& pair) { return pair.a; }, [](const auto& pair) { return pair.b; }, pattern);
          return {[sum] { return sum->content(); }, changesOf(*sum)};
      }()) {}

CurrencyObjective::CurrencyObjective(const std::string& filter, int amount)
    : WatchingObjective(amount, CAN_BE_LOST, [&]() -> Progress {
          auto currencies = ZephInventoryController::instance().getStackableMap(CurrencyItem::TYPE);
          // Without a "*" the filter is one literal id, looked up and watched by itself, so a dot
          // has no special meaning. With one, matching amounts are added: for "gem*", 30 of gem
          // and 20 of gem_b give 50.
          if (filter.find('*') == filter.npos)
              return {[currencies, filter] {
                          auto item = currencies->find(filter);
                          return item ? (*item)->amount : 0;
                      },
                      changesOf(*currencies, filter)};
          auto sum = ConditionFactory::makeRegexProgress(
              *currencies->values(), [](const auto& item) { return item->templateId; },
              [](const auto& item) { return item->amount; }, filter);
          return {[sum] { return sum->content(); }, changesOf(*sum)};
      }()) {}

}
