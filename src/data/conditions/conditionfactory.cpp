/*
 * Turns a command string into an object by parsing out its keyword and looking up a decoder for
 * it, first among the objectives, then among the conditions. The decoders of NOT, AND and OR call
 * makeCondition for their own arguments, so nested commands are built by recursion. The tables,
 * like the two shared events, are created on first use and never destroyed, which lets other
 * static objects use them at startup and at exit in whatever order those run.
 */
#include "data/conditions/conditionfactory.h"

#include <regex>

#include "basics/names.h"
#include "data/conditions/clockconditions.h"
#include "data/conditions/combinedconditions.h"
#include "data/conditions/playerconditions.h"

namespace ZephGameEngine {

using Arguments = List<std::string>;

// One bad argument throws through the enclosing decoders, so no partly filled AND or OR comes out.
static Conditions makeAll(const Arguments& commands) {
    Conditions all;
    for (auto& command : commands) all.push_back(ConditionFactory::makeCondition(command));
    return all;
}

static std::vector<int> numbers(const Arguments& arguments) {
    std::vector<int> all;
    for (auto& argument : arguments) all.push_back(numberArgument<int>(argument));
    return all;
}

// Needs 64 bits: a moment such as 1700000000000 is far beyond 2147483647, the most that 32 bits
// hold.
static DateTime moment(const std::string& unixMilliseconds) {
    return DateTime::fromUnixMilliseconds(numberArgument<std::int64_t>(unixMilliseconds));
}

struct Decoders {
    OrderedMap<std::string, ConditionDecoder> conditions;
    OrderedMap<std::string, ObjectiveDecoder> objectives;

    Decoders() {
        conditions.add("NOT", [](const Arguments& a) {
            return std::make_unique<NotCondition>(ConditionFactory::makeCondition(a[0]));
        });
        conditions.add("AND", [](const Arguments& a) { return std::make_unique<AndCondition>(makeAll(a)); });
        conditions.add("OR", [](const Arguments& a) { return std::make_unique<OrCondition>(makeAll(a)); });
        conditions.add("DayOfWeek",
                       [](const Arguments& a) { return std::make_unique<DayOfWeekCondition>(numbers(a)); });
        conditions.add("DateTime", [](const Arguments& a) {
            return std::make_unique<DateTimeCondition>(moment(a[0]), moment(a[1]));
        });
        conditions.add("Subscription",
                       [](const Arguments& a) { return std::make_unique<SubscriptionCondition>(a[0]); });
        conditions.add("VipEquals", [](const Arguments& a) {
            return std::make_unique<VipEqualsCondition>(numberArgument<int>(a[0]));
        });
        conditions.add("DailyLogin", [](const Arguments& a) {
            return std::make_unique<DailyLoginCondition>(numberArgument<int>(a[0]));
        });

        // Each name of StatisticsType becomes a keyword of its own. The type is captured by value
        // because the decoder runs after this loop has ended.
        for (auto& each : runtime::enumNames<StatisticsType>())
            objectives.add(std::string(each.name), [type = StatisticsType(each.value)](const Arguments& a) {
                // The third argument is optional, so the size is checked before it is read;
                // anything but exactly "daily" counts as all time.
                bool daily = a.size() > 2 && a[2] == "daily";
                return std::make_unique<StatisticsObjective>(type, a[0], numberArgument<double>(a[1]), daily);
            });
        objectives.add("Currency", [](const Arguments& a) {
            return std::make_unique<CurrencyObjective>(a[0], numberArgument<int>(a[1]));
        });
        objectives.add("PurchasedProduct", [](const Arguments& a) {
            return std::make_unique<PurchasedProductObjective>(a[0], numberArgument<int>(a[1]));
        });
        objectives.add("AccountLevel", [](const Arguments& a) {
            return std::make_unique<AccountLevelObjective>(numberArgument<int>(a[0]));
        });
        objectives.add("Vip", [](const Arguments& a) {
            return std::make_unique<VipObjective>(numberArgument<int>(a[0]));
        });
    }
};

static Decoders& decoders() {
    static auto* const all = new Decoders;
    return *all;
}

std::unique_ptr<ICondition> ConditionFactory::makeCondition(std::string_view command) {
    if (trimText(command).empty()) throw NullReferenceException("Condition String is NULL");
    if (auto condition = tryMakeCondition(command)) return condition;
    throw NotSupportedException("Unknown Condition: " + std::string(command));
}

std::unique_ptr<ICondition> ConditionFactory::tryMakeCondition(std::string_view command) {
    Command<> parsed;
    // Objectives go first, so a keyword in both tables yields an objective. This call fills
    // `parsed` even when it returns none, and the lookup below depends on that.
    if (auto objective = tryMakeObjective(command, parsed)) return objective;
    auto* decoder = decoders().conditions.find(parsed.type);
    return decoder ? (*decoder)(parsed.variables) : nullptr;
}

std::unique_ptr<Objective> ConditionFactory::tryMakeObjective(std::string_view command, Command<>& parsed) {
    parsed = InfoUtil::parseCommand(command);
    auto* decoder = decoders().objectives.find(parsed.type);
    return decoder ? (*decoder)(parsed.variables) : nullptr;
}

void ConditionFactory::registerDecoder(const std::string& type, ConditionDecoder decoder) {
    decoders().conditions.add(type, std::move(decoder));
}
void ConditionFactory::registerDecoder(const std::string& type, ObjectiveDecoder decoder) {
    decoders().objectives.add(type, std::move(decoder));
}

int ConditionFactory::getConditionId() {
    static int globalConditionId = 0;
    // Counts up before returning, so the numbers start at 1.
    return ++globalConditionId;
}

ZephEngine::SmartEvent<int>& ConditionFactory::onCompleted() {
    static auto* const event = new ZephEngine::SmartEvent<int>;
    return *event;
}
ZephEngine::SmartEvent<int>& ConditionFactory::onUpdated() {
    static auto* const event = new ZephEngine::SmartEvent<int>;
    return *event;
}

std::function<bool(const std::string&)> ConditionFactory::matcher(const std::string& pattern) {
    // Each pattern is compiled once and kept. "gem*" becomes "gem.*", and regex_match wants the
    // whole text, so it takes "gem_1" but not "my_gem". A pattern that std::regex rejects throws
    // here and leaves its slot empty, so the next call tries again.
    static auto& known = *new OrderedMap<std::string, Ptr<std::regex>>;
    Ptr<std::regex>& regex = known.obtain(pattern);
    if (!regex) regex = makePtr<std::regex>(joinText(splitText(pattern, '*'), ".*"));
    // The function shares ownership of the regex instead of referring to the slot in the map.
    return [regex = regex](const std::string& text) { return std::regex_match(text, *regex); };
}

}
