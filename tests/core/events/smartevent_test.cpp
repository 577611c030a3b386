/*
 * Checks SmartEvent: what joins or fires during a fire has to wait, failures are collected and
 * thrown together at the end, and a listener may drop handles or even the event's owner. A random
 * script then compares it with a model. Party draws the actions and writes the trace, RealParty
 * carries them out on a SmartEvent, and ModelParty on a list of ids and a queue. Equal seeds keep
 * the two in step.
 */
#include "core/events/smartevent.h"

#include <gtest/gtest.h>

#include <deque>
#include <map>
#include <random>

using namespace ZephEngine;
using runtime::LogCapture;

namespace {

// Gives the text of the collected failures, or an empty one where the event fired without any.
// Other exceptions pass through.
std::string refused(auto& event, const auto&... values) {
    try {
        event.fire(values...);
    } catch (const EventFireException& e) {
        return e.toText();
    }
    return {};
}

// What the random script below drives: the event, and beside it a plain model of how it should behave.
// Both ask equal random numbers what each listener does, so the first difference shows in the trace.
struct Party {
    virtual ~Party() = default;
    virtual void join(int id, bool once) = 0;
    virtual void leave(int id) = 0;
    virtual void fire(int value) = 0;
    virtual void clear() = 0;

    void called(int id, int value) {
        trace += std::to_string(id) + ":" + std::to_string(value) + " ";
        act(random() % 16, value);
    }
    void act(unsigned what, int value) {
        // Ids start at 1 and are never given twice, which leaves 0 free as the model's mark for a
        // dropped slot.
        if (what == 0) join(++last, false);
        if (what == 1) join(++last, true);
        // Aims at one of the eight latest ids. It may have left already or may never have existed,
        // and leaving must bear both.
        if (what == 2) leave(last - int(random() % 8));
        if (what == 3 && budget-- > 0) fire(value + 1);
        if (what == 4) throw runtime::InvalidOperationException("odd");
        if (what == 5 && random() % 8 == 0) clear();
    }
    void step() {
        budget = 6;
        trace += "\n";
        auto what = random() % 8;
        // Now and then a whole block of up to 64 ids leaves at once, which leaves many dropped
        // slots behind for the next fire.
        if (random() % 64 == 0)
            for (int id = last; id > 0 && id > last - 64; --id) leave(id);
        try {
            if (what < 4)
                act(what, 0);
            else
                fire(0);
        } catch (const EventFireException& e) {
            // Just the number of failures is compared, as each of them is the same "odd".
            trace += "failed " + std::to_string(e.exceptions.size());
        }
    }

    std::string trace;
    std::mt19937 random{7};
    int last = 0, budget = 0;
};

struct RealParty final : Party {
    SmartEvent<int> event;
    // The handles keep the listeners registered: dropping one has the same effect as unregistering
    // it.
    std::map<int, Registration> handles;
    void join(int id, bool once) override {
        auto listener = [this, id](int value) { called(id, value); };
        handles[id] = once ? event.registerOnce(listener) : event.register_(listener);
    }
    void leave(int id) override {
        // Odd ids leave by losing their handle, even ones by an explicit call, so the script
        // exercises both ways. An even id keeps its spent handle and may be unregistered again.
        if (id % 2)
            handles.erase(id);
        else if (handles.count(id))
            handles[id].unregister();
    }
    void fire(int value) override { event.fire(value); }
    void clear() override { event.clear(); }
};

struct ModelParty final : Party {
    // The order of the calls. Whether an id still takes part is decided by onceOf: an id without
    // an entry there has left, and its slot is skipped.
    std::vector<int> slots;  // 0: dropped
    std::map<int, bool> onceOf;
    // Joins and fires that came during a fire, in the order in which they came.
    std::deque<std::function<void()>> later;
    bool firing = false;
    void join(int id, bool once) override {
        onceOf[id] = once;
        if (firing)
            later.push_back([this, id] { slots.push_back(id); });
        else
            slots.push_back(id);
    }
    void leave(int id) override { onceOf.erase(id); }
    void fire(int value) override {
        if (slots.empty()) return;
        if (firing) return later.push_back([this, value] { fire(value); });
        std::vector<std::exception_ptr> errors;
        firing = true;
        for (std::size_t i = 0; i < slots.size(); ++i) {
            int id = slots[i];
            if (!onceOf.count(id)) {
                slots[i] = 0;
                continue;
            }
            try {
                // Read before the call, because the listener may leave while it runs, and the
                // lookup would then put it back in.
                bool once = onceOf[id];
                called(id, value);
                // Not reached when the listener throws, so a one-time listener that failed stays
                // and is called again by the next fire.
                if (once) leave(id);
            } catch (const std::exception&) {
                errors.push_back(std::current_exception());
            }
        }
        firing = false;
        // Leaves before the queue is worked off. What was queued then waits for the next fire that
        // has no failures.
        if (!errors.empty()) throw EventFireException(errors);
        // The slots are tidied only when nothing is waiting.
        if (later.empty()) std::erase(slots, 0);
        while (!later.empty()) {
            auto next = later.front();
            // Taken out before it runs: if it is a fire, that fire works off the rest of the queue
            // itself, and it may also throw.
            later.pop_front();
            next();
        }
    }
    void clear() override {
        for (int id : slots) leave(id);
        later.clear();
        // During a fire the loop above still walks over the slots, so they stay, and the ids
        // without an entry are skipped.
        if (!firing) slots.clear();
    }
};

}

TEST(SmartEvent, DefersNewcomersAndInnerFires) {
    LogCapture log;
    SmartEvent<int> event;
    std::string calls;
    RegistrationGroup handles;
    handles += event.register_([&](int value) {
        calls += "a" + std::to_string(value);
        if (value != 1) return;
        event.fire(2);
        handles += event.register_([&](int value) { calls += "c" + std::to_string(value); });
        event.fire(3);
    });
    handles += event.register_([&](int value) { calls += "b" + std::to_string(value); });
    event.fire(1);
    // The first fire reaches a and b before anything else happens. Then the queue runs in its
    // order: the fire of 2 still without c, then c joins, then the fire of 3 with it.
    EXPECT_EQ(calls, "a1b1a2b2a3b3c3");
    EXPECT_TRUE(log.has("WARNING: Recursive call of SmartEvent.fire() is not recommended - Value: 2"));
    EXPECT_TRUE(log.has("Registration during event firing - Queuing Registration"));
}

TEST(SmartEvent, CallsEverybodyThenThrowsAllFailures) {
    LogCapture log;
    SmartEvent<> event;
    int calls = 0;
    auto first = event.registerOnce([&] {
        // In the first fire this raises calls to 1 and throws, the second listener makes it 2, and
        // the third therefore throws as well. In the next fire the count goes to 3 and 4, and
        // nobody fails. After that the one-time listener is gone, and just one more call is added.
        if (++calls == 1) throw runtime::FormatException("one");
    });
    auto second = event.register_([&] { ++calls; });
    auto third = event.register_([&] {
        if (calls == 2) throw runtime::KeyNotFoundException("two");
    });
    EXPECT_EQ(refused(event),
              "[EventFireException: exceptions:\nFormatException: one\nKeyNotFoundException: two]");
    EXPECT_EQ(log.count("one"), 1);
    EXPECT_EQ(refused(event), "");  // the one-time listener came again, since it had failed
    EXPECT_EQ(calls, 4);
    event.fire();
    EXPECT_EQ(calls, 5);
}

TEST(SmartEvent, HandsOverSeveralValuesAndCanLogThem) {
    LogCapture log;
    SmartEvent<int, std::string, double> event;
    std::string got;
    auto handle = event.register_([&](int a, const std::string& b, double c) {
        got += formatText("{0}{1}{2} ", a, b, c);
        if (a == 1) event.fire(2, "y", c);
    });
    // One switch for events of every signature: set on SmartEvent<>, it works for the event with
    // three values. It is put back so that later tests do not log.
    SmartEvent<>::DEBUG = true;
    event.fire(1, "x", 2.5);
    SmartEvent<>::DEBUG = false;
    EXPECT_EQ(got, "1x2.5 2y2.5 ");
    EXPECT_TRUE(log.has("SmartEvent<int, string, double> fire (before) - a: 1, b: x, c: 2.5"));
}

TEST(SmartEvent, AHandleKeepsTheOwnerAndAListenerMayEndEverything) {
    struct Owner : std::enable_shared_from_this<Owner> {
        std::unique_ptr<SmartEvent<>> changed;
    };
    auto owner = std::make_shared<Owner>();
    // Captures a plain pointer. A shared one would make the owner hold itself through its own
    // event, and it would never be freed.
    owner->changed = std::make_unique<SmartEvent<>>([at = owner.get()] { return at->shared_from_this(); });
    std::weak_ptr<Owner> alive = owner;
    Registration handle, other;
    int calls = 0;
    handle = owner->changed->register_([&] {
        ++calls;
        // The other listener has not had its turn yet, so it is not called any more, and calls
        // stays at 1.
        other = {};
        // This was the last thing that kept the owner alive. The event belongs to the owner and is
        // still firing, so the fire itself has to hold the owner until it is done.
        handle = {};
    });
    other = owner->changed->register_([&] { ++calls; });
    // The pointer is taken while owner is still set; from the next line on, the handles alone keep
    // the event alive.
    auto* event = owner->changed.get();
    owner = nullptr;
    ASSERT_FALSE(alive.expired());
    event->fire();
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(alive.expired());
}

TEST(SmartEvent, BehavesAsItsModelThroughARandomScript) {
    LogCapture log;
    RealParty real;
    ModelParty model;
    for (int step = 0; step < 20'000; ++step) {
        real.step();
        model.step();
        ASSERT_EQ(real.trace, model.trace) << "step " << step;
        real.trace.clear();
        model.trace.clear();
        if (step % 200 == 0) log.clear();
        if (step % 50 == 0) {  // else the crowd only grows
            real.clear();
            real.handles.clear();
            model.clear();
        }
    }
}
