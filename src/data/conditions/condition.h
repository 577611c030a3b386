#pragma once
// A live answer to "is it so?": whether a banner is open, whether a player has spent enough. Tables write
// such conditions as command strings, which ConditionFactory builds:
//
//   auto weekend = ConditionFactory::makeCondition("DayOfWeek(0,6)");
//   _handle = weekend->onCompletionChanged().register_([this] { refresh(); });
//
// A condition watches as long as it lives, or until Dispose.
#include <functional>

#include "core/events/event.h"

namespace ZephGameEngine {

using ZephEngine::Event;

class ICondition {
public:
    virtual ~ICondition() = default;
    virtual bool isCompleted() const = 0;
    // Listeners hear of changes in the order in which these came: first the inner condition, then the outer.
    virtual Event<>& onCompletionChanged() = 0;
    // Ends the watching early. What the condition has stored stays as it is.
    virtual void Dispose() {}
};

// Another event as one without values, which tells only of the values that pass a filter.
template <class T> class FilteredEvent final : public Event<> {
public:
    FilteredEvent(Event<T>& originEvent, std::function<bool(const T&)> filter)
        : _originEvent(originEvent), _filter(std::move(filter)) {}

    Registration register_(Callback<> callback) override {
        return _originEvent.register_([filter = _filter, callback = std::move(callback)](const T& value) {
            if (filter(value)) callback();
        });
    }
    // Values that do not pass leave it registered.
    Registration registerOnce(Callback<> callback) override {
        struct Once final : runtime::RegistrationBody {
            Registration listening;
            void unregister() override { listening.unregister(); }
        };
        auto once = std::make_shared<Once>();
        once->listening = register_([callback = std::move(callback), self = std::weak_ptr(once)] {
            auto pinned = self.lock();
            callback();
            if (pinned) pinned->unregister();
        });
        return Registration(std::move(once));
    }

private:
    Event<T>& _originEvent;
    std::function<bool(const T&)> _filter;
};

// What all conditions have in common: a number of their own, under which the two events that they share tell
// of them, and the stored value.
class Condition : public ICondition {
public:
    Condition(const Condition&) = delete;
    Condition& operator=(const Condition&) = delete;

    bool isCompleted() const override { return _isCompleted; }
    Event<>& onCompletionChanged() override { return _onCompletionChanged; }

protected:
    Condition();

    // For constructors, when nobody can listen yet.
    void setCompleted(bool value) { _isCompleted = value; }
    // The last step of an update, since a listener may destroy the condition. Tells when the value is new.
    void changeCompleted(bool value) {
        if (std::exchange(_isCompleted, value) != value) fireOnCompletionChanged();
    }
    void fireOnCompletionChanged();

    const int _conditionId;

private:
    FilteredEvent<int> _onCompletionChanged;
    bool _isCompleted = false;
};

// A condition that counts towards a target.
class Objective : public Condition {
public:
    virtual double target() const = 0;
    // Tells of every step, also of those that change nothing in isCompleted.
    Event<>& onUpdated() { return _onUpdated; }

protected:
    Objective();
    // The last step of an update: tells of it, and then also of a new value.
    void changeProgress(bool isCompleted);

private:
    FilteredEvent<int> _onUpdated;
};

}
