// Random scripts, in which listeners themselves add, end, clear, fire, destroy and throw, run against the
// real thing and against a naive model of it. Both must call the same listeners with the same values.
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <random>

#include "reactive/property.h"

using namespace Tavik;

namespace {

using Trace = std::vector<int>;
// Negative, so that it cannot be taken for an identifier, a value or a count, which are zero or
// more.
constexpr int ERROR = -1;

// Performs random actions on one subject and writes down what follows. Listeners draw from the
// same generator as the steps, so two scripts with one seed stay in step only while their subjects
// call the same listeners in the same order. A single wrong call shifts later draws too.
template <class Subject> class Script {
public:
    explicit Script(unsigned seed) : subject{trace}, _random(seed) {}

    void step() {
        try {
            act();
        } catch (const Exception&) {
            trace.push_back(ERROR);
        }
        trace.push_back(subject.count());
    }

    // Declared before subject, which keeps a reference to it and so must be destroyed first.
    Trace trace;
    Subject subject;

private:
    int below(int limit) { return static_cast<int>(_random() % limit); }
    void act() {
        // Picks an earlier identifier, or 0, which belongs to no listener: in the third action
        // _ids is 3 and old is 0, 1 or 2.
        int old = below(++_ids);
        switch (below(20)) {
            case 0:
                return subject.clear();
            case 1:
                return subject.renew();
            case 2:
            case 3:
                return subject.drop(old);
            case 4:
            case 5:
            case 6:
                // Aims at one of the eight latest identifiers, whose listeners are likelier to be
                // alive. With _ids 20 and old 13 it is 20 - 1 - 5 = 14. It cannot fall below 0, as
                // old is less than _ids.
                return subject.unregister(_ids - 1 - old % 8);
            case 7:
            case 8:
            case 9:
            case 10:
                return subject.fire(below(5));
            default:
                // The identifier is copied into the listener because _ids moves on with each
                // action, nested ones included.
                return subject.add(_ids, below(3) == 0, [this, id = _ids](int value) { called(id, value); });
        }
    }
    void called(int id, int value) {
        trace.push_back(id);
        trace.push_back(value);
        if (below(8) == 0) subject.unregister(id);
        // Nested actions may fire again and come back here, so the depth is limited to 4.
        while (_depth < 4 && below(3) == 0) {
            ++_depth;
            // Lowers the depth even if act() throws; otherwise it would stay raised and nested
            // actions would in the end stop.
            ScopeGuard up([this] { --_depth; });
            act();
        }
        if (below(15) == 0) throw Exception("a listener failed");
    }

    std::mt19937 _random;
    int _ids = 0, _depth = 0;
};

template <class Real, class Model> void compare(unsigned seeds) {
    for (unsigned seed = 0; seed < seeds; ++seed) {
        Script<Real> real(seed);
        Script<Model> model(seed);
        for (int i = 0; i < 300; ++i) {
            real.step();
            model.step();
            // Leaves the function at the first difference, since the two generators can no longer
            // be expected to agree after it.
            ASSERT_EQ(real.trace, model.trace) << "seed " << seed << ", step " << i;
            real.trace.clear();
            model.trace.clear();
        }
    }
}

using Listener = std::function<void(int)>;

struct RealEvent {
    Trace& trace;
    std::unique_ptr<VoEvent<int>> event = std::make_unique<VoEvent<int>>();
    std::map<int, Registration> handles{};

    void add(int id, bool once, Listener listener) {
        handles[id] = once ? event->registerOnce(listener) : event->register_(listener);
    }
    void unregister(int id) {
        if (handles.count(id)) handles[id].unregister();
    }
    void drop(int id) { handles.erase(id); }
    void clear() { event->clear(); }
    // May happen while the old event is firing. Its registrations stay in handles and can still be
    // unregistered or dropped afterwards.
    void renew() { event = std::make_unique<VoEvent<int>>(); }
    void fire(int value) {
        // The event logs what its listeners throw instead of passing it on, so the error logger
        // turns it into a trace entry. It is set for each fire because every new RealEvent has a
        // trace of its own.
        LogUtil::setLoggers({}, {}, {}, [this](auto&) { trace.push_back(ERROR); });
        event->fire(value);
    }
    int count() { return event->count(); }
};

// Listeners live in numbered slots that are reused, and a pass runs through them by index. The
// slot a new listener gets thus decides whether a running pass still reaches it.
struct ModelEvent {
    struct Slot {
        int id = 0;  // 0: free
        bool once = false, running = false;
        Listener listener;
    };
    struct State {
        std::vector<Slot> slots;
        std::vector<std::size_t> freed;
    };
    Trace& trace;
    std::shared_ptr<State> state = std::make_shared<State>();
    // Remembers the state each listener was added to, so that after renew() it is still ended in
    // the old one.
    std::map<int, std::shared_ptr<State>> homes{};

    void add(int id, bool once, Listener listener) {
        homes[id] = state;
        // The slot freed last is taken first; with none free, a new one is made and taken at once.
        // If slots 0 and 1 were freed in this order and slot 2 is in use, the next listener goes
        // to 1 and the one after it to 0.
        if (state->freed.empty()) {
            state->freed.push_back(state->slots.size());
            state->slots.emplace_back();
        }
        state->slots[state->freed.back()] = {id, once, false, listener};
        state->freed.pop_back();
    }
    void unregister(int id) {
        if (!homes.count(id)) return;
        auto& [slots, freed] = *homes[id];
        for (std::size_t i = 0; i < slots.size(); ++i) {
            if (slots[i].id != id) continue;
            slots[i] = {};
            freed.push_back(i);
        }
        // Once all slots are free, counting starts again at 0; otherwise the order in which they
        // were freed would still decide the next place.
        if (freed.size() == slots.size()) {
            slots.clear();
            freed.clear();
        }
    }
    void drop(int id) { unregister(id); }
    void clear() {
        // Ending the last listener empties slots in the middle of this loop, hence the check of
        // the size before each access.
        for (auto i = state->slots.size(); i-- > 0;)
            if (i < state->slots.size() && state->slots[i].id) unregister(state->slots[i].id);
    }
    void renew() { state = std::make_shared<State>(); }
    void fire(int value) {
        // Keeps the state alive and in use for this pass when a listener calls renew().
        auto pass = state;
        int errors = 0;
        for (std::size_t i = 0; i < pass->slots.size(); ++i) {
            // A copy, because the listener may end itself or make the vector grow while it runs.
            auto slot = pass->slots[i];
            if (!slot.id || slot.running) continue;
            // Keeps a nested fire from calling a once listener that is still running; others may
            // be called again.
            pass->slots[i].running = slot.once;
            try {
                slot.listener(value);
            } catch (const Exception&) {
                ++errors;
            }
            // Ends a once listener even if it threw. It goes by identifier, so a new listener that
            // has taken over the slot is left alone.
            if (slot.once) unregister(slot.id);
        }
        trace.insert(trace.end(), errors, ERROR);
    }
    int count() { return static_cast<int>(state->slots.size() - state->freed.size()); }
};

// A cleared property is of no further use, so the script goes on with a new one.
struct RealProperty {
    Trace& trace;
    std::unique_ptr<ReactiveProperty<int>> property = std::make_unique<ReactiveProperty<int>>();
    std::map<int, Registration> handles{};

    void add(int id, bool once, Listener listener) {
        handles[id] = once ? property->registerOnce(listener) : property->register_(listener);
    }
    void unregister(int id) {
        if (handles.count(id)) handles[id].unregister();
    }
    void drop(int id) { handles.erase(id); }
    void clear() {
        property->clear();
        // After clear() a property still takes a value, but it calls no new listener and returns
        // an empty registration.
        property->setValue(7);
        EXPECT_FALSE(property->register_([](int) { FAIL(); }));
        renew();
    }
    void renew() { property = std::make_unique<ReactiveProperty<int>>(); }
    void fire(int value) { property->setValue(value); }
    // What the script compares after each step is the value held, not a number of listeners.
    int count() { return property->value(); }
};

struct ModelProperty {
    struct Entry {
        bool once;
        Listener listener;
        bool ended = false, running = false;
    };
    struct State {
        int value = 0;
        std::vector<std::shared_ptr<Entry>> entries;
    };
    Trace& trace;
    std::shared_ptr<State> state = std::make_shared<State>();
    std::map<int, std::shared_ptr<Entry>> handles{};

    void add(int id, bool once, Listener listener) {
        // The first call may renew the state, but the listener still joins the one it was added
        // to. If that call throws, nothing is registered.
        auto home = state;
        listener(home->value);
        handles[id] = std::make_shared<Entry>(Entry{once, listener});
        home->entries.push_back(handles[id]);
    }
    void unregister(int id) {
        // Only marked, so the indexes of a running pass do not move.
        if (handles.count(id)) handles[id]->ended = true;
    }
    void drop(int id) { unregister(id); }
    void clear() {
        // A pass still under way goes on with its entries, and the remaining ones hear 7, which
        // fire(0 to 4) cannot produce.
        state->value = 7;
        renew();
    }
    void renew() { state = std::make_shared<State>(); }
    void fire(int value) {
        auto pass = state;
        if (pass->value == value) return;
        pass->value = value;
        for (std::size_t i = 0; i < pass->entries.size(); ++i) {
            auto entry = pass->entries[i];
            if (entry->ended || entry->running) continue;
            entry->running = entry->once;
            ScopeGuard over([&] { entry->running = false; });
            // Reads the value anew: if a listener of fire(2) sets 3, the nested pass tells
            // everybody 3 and the outer one goes on with 3. A throw ends the pass and leaves a
            // once listener registered.
            entry->listener(pass->value);
            if (entry->once) entry->ended = true;
        }
    }
    int count() { return state->value; }
};

}

TEST(RandomScript, EventBehavesLikeItsModel) { compare<RealEvent, ModelEvent>(60); }

TEST(RandomScript, PropertyBehavesLikeItsModel) { compare<RealProperty, ModelProperty>(60); }
