/*
 * Checks Relay with two small examples and then with a long random script. For the script, Crowd
 * makes listeners add, remove, dispatch and throw while they are being called, and writes down
 * what happens. RealCrowd passes this on to a Relay, ModelCrowd to two plain lists. Both start
 * from the same seed, so as long as they behave alike they draw the same numbers and write the
 * same trace.
 */
#include "core/events/relay.h"

#include <gtest/gtest.h>

#include <random>

using namespace ZephEngine;
using runtime::Callback, runtime::IndexOutOfRangeException;

namespace {

// Listeners that do at random what listeners may do, and also what they should not.
struct Crowd {
    struct Member {
        Crowd* crowd;
        int id;
        void call(int value) { crowd->called(id, value); }
    };
    virtual ~Crowd() = default;
    virtual bool add(int id, bool once, bool allowDuplicates) = 0;
    virtual bool remove(int id) = 0;
    virtual void removeAll(bool persistent, bool once) = 0;
    virtual void dispatch(int value) = 0;

    void called(int id, int value) {
        trace += std::to_string(id) + ":" + std::to_string(value) + " ";
        // Just 0 to 6 mean something to act, so about two calls in three do nothing more, and the
        // crowd stays manageable.
        act(random() % 20, value);
    }
    void act(unsigned what, int value) {
        // The id is drawn even where it is not used. What counts is that both crowds draw equally
        // often, since one draw more on one side would shift everything after it.
        int id = random() % 10;
        if (what < 3) trace += add(id, what == 0, random() % 4 == 0) ? "+" : "-";
        if (what == 3) trace += remove(id) ? "+" : "-";
        // Without the budget, listeners that dispatch to each other might never come to an end. It
        // allows five nested dispatches for each step.
        if (what == 4 && budget-- > 0) dispatch(value + 1);
        if (what == 5) throw runtime::FormatException("odd");
        // Id 0 clears the one-time listeners, 1 the persistent ones and 2 both.
        if (what == 6 && id < 3) removeAll(id != 0, id != 1);
    }
    void step() {
        budget = 5;
        trace += "\n";
        auto what = random() % 8;
        try {
            if (what < 5)
                act(what, 0);
            else
                dispatch(0);
        } catch (const runtime::Exception& e) {
            // Five characters are enough to tell "odd" from "Fewer", and the rest of Relay's
            // message need not match the model's.
            trace += e.message().substr(0, 5);
        }
    }

    std::string trace;
    std::mt19937 random{11};
    int budget = 0;
};

struct RealCrowd final : Crowd {
    Relay<int> relay;
    Member members[10];
    RealCrowd() {
        for (int i = 0; i < 10; ++i) members[i] = {this, i};
    }
    // Builds an equal callback each time, from the same object and method. Relay can thus find a
    // listener again for removal, which would not work with a fresh lambda. The callbacks point
    // into members, so the crowd must not be moved.
    Callback<int> listener(int id) { return {&members[id], &Member::call}; }
    bool add(int id, bool once, bool again) override {
        return once ? relay.AddOnce(listener(id), again) : relay.AddListener(listener(id), again);
    }
    bool remove(int id) override { return relay.RemoveListener(listener(id)); }
    void removeAll(bool persistent, bool once) override { relay.RemoveAll(persistent, once); }
    void dispatch(int value) override { relay.Dispatch(value); }
};

struct ModelCrowd final : Crowd {
    // Index 0 holds the persistent listeners, index 1 the one-time ones.
    std::vector<int> lists[2];
    bool add(int id, bool once, bool again) override {
        auto& list = lists[once];
        // Duplicates are looked for in the one list alone, so an id can stand in both.
        if (!again && std::count(list.begin(), list.end(), id)) return false;
        list.push_back(id);
        return true;
    }
    bool remove(int id) override {
        // Goes from the end, so that of several equal listeners the newest goes. One-time
        // listeners are not touched.
        for (auto i = lists[0].size(); i-- > 0;)
            if (lists[0][i] == id) {
                lists[0].erase(lists[0].begin() + i);
                return true;
            }
        return false;
    }
    void removeAll(bool persistent, bool once) override {
        if (persistent) lists[0].clear();
        if (once) lists[1].clear();
    }
    void dispatch(int value) override {
        int p = int(lists[0].size()) - 1;
        while (p >= 0) {
            called(lists[0][p], value);
            if (p == 0) break;
            // A listener may have removed others. With five entries and p at 4, one less leaves 4,
            // and the walk goes on at 3; two less leave 3, and it throws. The last call is not
            // checked, as nothing is left to visit.
            if (int(lists[0].size()) < p) throw IndexOutOfRangeException("Fewer");
            --p;
        }
        for (p = int(lists[1].size()) - 1; p >= 0; --p) {
            if (p >= int(lists[1].size())) continue;
            int id = lists[1][p];
            // Taken out before the call, so that neither an exception nor a nested dispatch can
            // bring it a second call.
            lists[1].erase(lists[1].begin() + p);
            called(id, value);
        }
    }
};

}

TEST(Relay, CallsTheNewestFirstAndOneTimeListenersOnce) {
    Relay<> relay;
    std::string calls;
    auto tell = [&](const char* name) { return Callback<>([&calls, name] { calls += name; }); };
    for (auto* name : {"a", "b", "c"}) relay.AddListener(tell(name));
    for (auto* name : {"d", "e"}) relay.AddOnce(tell(name));
    relay.AddListener({});  // dropped by the next dispatch
    relay.Dispatch();
    relay.Dispatch();
    // The first dispatch gives "cba" and then "ed", the second only "cba".
    EXPECT_EQ(calls, "cbaedcba");
    EXPECT_FALSE(relay.Contains({}));
}

TEST(Relay, SurvivesItsListeners) {
    auto relay = std::make_unique<Relay<int, int>>();
    int sum = 0;
    relay->AddListener([&](int a, int b) { sum += a * b; });
    // Being the newer one, this listener runs first and destroys the relay. The older one must
    // still be called, so the dispatch may not depend on the relay object any more.
    relay->AddListener([&](int, int) { relay.reset(); });
    relay->Dispatch(2, 3);
    EXPECT_EQ(sum, 6);
}

TEST(Relay, BehavesAsItsModelThroughARandomScript) {
    RealCrowd real;
    ModelCrowd model;
    for (int step = 0; step < 50'000; ++step) {
        real.step();
        model.step();
        ASSERT_EQ(real.trace, model.trace) << "step " << step;
        // Cleared after each step, so a difference shows in the step where it arises and the
        // strings stay short.
        real.trace.clear();
        model.trace.clear();
    }
}
