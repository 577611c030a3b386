#pragma once
// Builds conditions from the command strings that tables hold, such as AND(DayOfWeek(0,6),NOT(VipEquals(0))):
//
//   NOT(condition)              AND(condition, ..)           OR(condition, ..)
//   DayOfWeek(day, ..)          from Sunday, 0
//   DateTime(start, expiry)     Unix times in milliseconds
//   Subscription(id)            VipEquals(level)             DailyLogin(days)
//
// and objectives, which count towards a target; in an id "gem*" stands for all that begin with "gem":
//
//   Currency(id, amount)        PurchasedProduct(id, count)
//   AccountLevel(level)         Vip(level)
//   Statistics_SpendCost(key, amount, daily)     as all StatisticsTypes; without "daily" those of all time
//
// White space never counts, letter case does. How to add a keyword: a line in the list in the .cpp.
#include <memory>

#include "core/events/smartevent.h"
#include "data/conditions/condition.h"
#include "data/table/infoutil.h"
#include "reactive/older/aggregated.h"
#include "reactive/older/filtered.h"
#include "reactive/older/mapped.h"

namespace ZephGameEngine {

// These read the arguments of a command string and throw when there are too few or one is not as it must be.
using ConditionDecoder = std::function<std::unique_ptr<ICondition>(const List<std::string>& arguments)>;
using ObjectiveDecoder = std::function<std::unique_ptr<Objective>(const List<std::string>& arguments)>;

class ConditionFactory {
public:
    // Throws for a blank string, an unknown keyword and whatever its decoder refuses, however deep inside.
    static std::unique_ptr<ICondition> makeCondition(std::string_view command);
    // Gives none for a blank string or an unknown keyword; the rest still throws.
    static std::unique_ptr<ICondition> tryMakeCondition(std::string_view command);
    // Gives none when the keyword stands for no objective. `parsed` receives keyword and arguments.
    static std::unique_ptr<Objective> tryMakeObjective(std::string_view command, Command<>& parsed);

    // Throws for a keyword that is there already.
    static void registerDecoder(const std::string& type, ConditionDecoder decoder);
    static void registerDecoder(const std::string& type, ObjectiveDecoder decoder);

    // The sum of the values whose key matches the pattern, kept up to date. In a pattern "*" stands for any
    // text; all else has its meaning in regular expressions.
    template <class T, class Key, class Value>
    static auto makeRegexProgress(ZephEngine::observable::Seq<T>& collection, Key keySelector,
                                  Value valueSelector, const std::string& regex) {
        using namespace ZephEngine::observable;
        auto values = MappedSeqExtension::map(
            collection, [keySelector, valueSelector, matches = matcher(regex)](const T& item) {
                return matches(keySelector(item)) ? double(valueSelector(item)) : 0.0;
            });
        return AggregatedSeqExtension::aggregate(*values, std::plus<double>(), std::minus<double>());
    }

    // What all conditions share: the last number given out, and the events that tell the number of the one
    // that changed.
    static int getConditionId();
    static ZephEngine::SmartEvent<int>& onCompleted();
    static ZephEngine::SmartEvent<int>& onUpdated();

private:
    static std::function<bool(const std::string&)> matcher(const std::string& pattern);
};

// A number among the arguments; throws FormatException when it is none.
template <class N> N numberArgument(const std::string& text) {
    if (auto number = parseNumber<N>(text)) return *number;
    throw FormatException(formatText("\"{0}\" is no number that fits here.", text));
}

}
