/*
 * Tests two lists that give out a slot index as the key of an added value and reuse freed slots:
 * one takes the lowest free slot, the other the one freed last. For each, a random script with a
 * fixed seed runs beside a simple model made of standard containers, and the two must agree as it
 * goes. Shorter tests cover errors, disposal, stable addresses, and walks during which the list
 * changes or is disposed.
 */
#include <gtest/gtest.h>

#include <map>
#include <random>
#include <thread>

#include "core/lists/freelistcore.h"
#include "core/older/freelistpool.h"
#include "runtime/ref.h"

using namespace Tavik;

namespace {

// The way the battle's messages use the list: a handler may subscribe and leave while a message goes out.
struct Channel {
    struct Handler {
        std::function<void()> handle;
    };
    FreeListCore<Ptr<Handler>> handlers;

    int subscribe(std::function<void()> handle) {
        return handlers.add(makePtr<Handler>(Handler{std::move(handle)}));
    }
    void publish() {
        // The span is taken once, before the first handler runs. Each pointer is then copied out
        // of its slot, so a handler that removes itself stays alive until its call returns.
        auto all = handlers.asSpan();
        for (int i = 0; i < all.size(); ++i)
            if (auto handler = all[i]) handler->handle();
    }
};

}

TEST(FreeListCore, GivesTheLowestFreePlaceAndKnowsItsEnd) {
    FreeListCore<Ptr<int>> list;
    EXPECT_TRUE(list.isEmpty());
    for (int i = 0; i < 4; ++i) EXPECT_EQ(list.add(makePtr<int>(i)), i);
    list.remove(2);
    // The end is one past the last slot in use, so a gap in the middle doesn't lower it. Once 3
    // goes as well, the end passes over the empty 2 and drops from 4 to 2.
    EXPECT_EQ(list.lastIndex(), 4);
    list.remove(3);
    EXPECT_EQ(list.lastIndex(), 2);
    try {
        list.remove(3);
        FAIL();
    } catch (const KeyNotFoundException& e) {
        EXPECT_EQ(e.message(), "key index 3 is not found.");
    }
    // An index far outside is ignored, whereas the emptied slot 3 above throws.
    list.remove(99);
    list.remove(0);
    EXPECT_EQ(list.asSpan()[0], nullptr);
    // Slots 0, 2 and 3 are free, and the lowest is taken although 0 isn't the only choice.
    EXPECT_EQ(list.add(makePtr<int>(7)), 0);

    // The slots are emptied but the end stays at 2; the end is not a count of values.
    list.clear(false);
    EXPECT_EQ(list.lastIndex(), 2);
    EXPECT_EQ(list.asSpan()[1], nullptr);
    list.dispose();
    EXPECT_TRUE(list.isDisposed());
    // A disposed list doesn't report itself as empty, though its span has no elements. Clearing
    // with true makes it usable again.
    EXPECT_FALSE(list.isEmpty());
    EXPECT_TRUE(list.asSpan().empty());
    EXPECT_THROW(list.add(makePtr<int>(1)), ObjectDisposedException);
    list.clear(true);
    EXPECT_EQ(list.add(makePtr<int>(1)), 0);
}

TEST(FreeListCore, HandlersSubscribeAndLeaveDuringAMessage) {
    Channel channel;
    std::map<int, int> keyOf, modelKeyOf;  // handler to its place in the list and in the model
    std::vector<int> model;                // handler at each place, 0 for none
    std::vector<int> calls;
    std::mt19937 random{3};
    int last = 0;

    // Declared before it gets its body, because the handlers made by join call it and its body
    // calls join.
    std::function<void(int)> called;
    auto join = [&] {
        // Ids start at 1, since 0 marks a free place, and are not reused, so a call from a handler
        // that has left can't pass for a new one.
        int id = ++last;
        keyOf[id] = channel.subscribe([&, id] { called(id); });
        auto place = std::find(model.begin(), model.end(), 0);
        if (place == model.end()) place = model.insert(place, 0);
        *place = id;
        ASSERT_EQ(keyOf[id], place - model.begin());
    };
    auto leave = [&](int id) {
        // The id may be a random earlier one whose handler has already left.
        if (!keyOf.count(id)) return;
        model[keyOf[id]] = 0;
        channel.handlers.remove(keyOf[id]);  // it may be the one that is running
        keyOf.erase(id);
    };
    // The next place in the model that the walk should reach. A handler that joins in a gap ahead
    // of it, below the old end, is due in the same message; one placed behind it waits for the
    // next.
    int at = 0;
    called = [&](int id) {
        while (at < int(model.size()) && model[at] == 0) ++at;
        ASSERT_EQ(model[at++], id);  // nobody left out, nobody who has gone
        // Half of the draws, 4 to 7, change nothing.
        switch (random() % 8) {
            case 0:
                join();
                break;
            case 1:
                leave(id);
                break;
            case 2:
                leave(1 + int(random() % last));
                break;
            case 3:
                // Two joins can make the list grow just before the running handler is removed from
                // it.
                join();
                join();
                leave(id);
                break;
        }
    };
    // A fatal assertion inside a lambda only leaves that lambda, so the loop has to ask for the
    // failure itself.
    for (int round = 0; round < 300 && !HasFatalFailure(); ++round) {
        join();
        at = 0;
        // Taken before the message, because handlers may be appended during it and those aren't
        // required to be called. What the walk left unvisited below this end must be empty.
        int end = channel.handlers.lastIndex();
        channel.publish();
        while (at < end) ASSERT_EQ(model[at++], 0);
        if (round % 40 == 0)
            while (!keyOf.empty()) leave(keyOf.begin()->first);
    }
}

TEST(FreeListCore, AWalkOutlivesTheList) {
    Channel channel;
    int calls = 0;
    // The list grows well past its first size and is then disposed while publish is still walking.
    // Neither the second handler nor the hundred new ones may run.
    channel.subscribe([&] {
        ++calls;
        for (int i = 0; i < 100; ++i) channel.subscribe([&] { ++calls; });
        channel.handlers.dispose();
    });
    channel.subscribe([&] { ++calls; });
    channel.publish();
    EXPECT_EQ(calls, 1);
}

TEST(FreeListCore, KeepsThePlaceOfASceneObjectThatWasDestroyed) {
    struct Monster : runtime::Object {};
    FreeListCore<runtime::Ref<Monster>> list;
    auto first = std::make_unique<Monster>(), second = std::make_unique<Monster>();
    int key = list.add(first.get());
    first.reset();
    EXPECT_FALSE(list.asSpan()[key]);
    // The reference now tests as false, but its slot still counts as taken until its key is
    // removed. Otherwise the new object would get the old key, and its first owner would remove
    // it.
    EXPECT_EQ(list.add(second.get()), key + 1);
    list.remove(key);
    EXPECT_TRUE(list.asSpan()[key + 1]);
}

TEST(FreeList, BehavesAsItsModelThroughARandomScript) {
    FreeList<Ptr<int>> list(1);
    std::vector<int> free{0};  // the last is taken first
    std::map<int, int> values;
    int capacity = 1, bound = 0;
    auto reset = [&](int size) {
        free.clear();
        // The highest index goes in first, so that 0 is on top and is taken first.
        for (int i = (capacity = size); i-- > 0;) free.push_back(i);
    };
    std::mt19937 random{5};
    for (int step = 0; step < 50'000; ++step) {
        // Phases of 100 steps alternate between mostly removing and mostly adding, so the list is
        // driven both towards empty and through growth.
        bool filling = step / 100 % 2;
        unsigned what = random() % 100;
        if (what == 0) {
            bool shrink = random() % 2;
            list.clear(shrink);
            values.clear();
            bound = 0;
            // Shrinking goes back to the starting capacity of 1, but only from above 16; smaller
            // lists keep their size.
            reset(shrink && capacity > 16 ? 1 : capacity);
        } else if (what < (filling ? 70 : 30)) {
            int index = -1;
            bool reserve = random() % 2;
            // tryPop reserves a free slot without growing the list, so it fails when the list is
            // full and the step ends there.
            ASSERT_EQ(reserve && list.tryPop(index), reserve && !free.empty());
            if (reserve && free.empty()) continue;
            if (reserve)
                list[index] = makePtr<int>(step);
            else
                index = list.add(makePtr<int>(step));
            if (free.empty()) {
                // Capacity doubles and the new indexes go in from the top: from 4 to 8 it pushes
                // 7, 6, 5, 4, so the next add gets 4.
                for (int i = capacity * 2; i-- > capacity;) free.push_back(i);
                capacity *= 2;
            }
            ASSERT_EQ(index, free.back());
            free.pop_back();
            values[index] = step;
            bound = std::max(bound, index + 1);
        } else if (!values.empty()) {
            auto gone = std::next(values.begin(), random() % values.size());
            bool shrink = random() % 2;
            list.remove(gone->first, false, shrink);
            free.push_back(gone->first);
            // The bound falls by one at most. With slots 0 to 2 filled, removing 1 and then 2
            // leaves it at 2, although slot 1 is empty as well.
            if (gone->first == bound - 1) --bound;
            values.erase(gone);
            if (values.empty() && shrink && capacity > 16) {
                reset(1);
                bound = 0;
            }
        }
        ASSERT_EQ(list.Count(), int(values.size()));
        ASSERT_EQ(list.preferForLoopCount(), bound);
        ASSERT_EQ(list.values().size(), capacity);
        for (int i = 0; i < bound; ++i) {
            auto value = values.find(i);
            // Below the bound a free slot must read as null. It is compared as -1, which no step
            // number equals.
            ASSERT_EQ(list[i] ? *list[i] : -1, value == values.end() ? -1 : value->second);
        }
    }
}

TEST(FreeList, RefusesWhatItDoesNotHave) {
    FreeList<int> list;
    int index = list.add(5);
    EXPECT_THROW(list[4], IndexOutOfRangeException);
    EXPECT_THROW(list[-1], IndexOutOfRangeException);
    list.remove(index, false, true);
    EXPECT_THROW(list.remove(index, true, true), KeyNotFoundException);
    list.Dispose();
    // A second disposal is harmless. Afterwards tryPop reports the disposal, while indexing fails
    // as out of range and a walk finds nothing.
    list.Dispose();
    EXPECT_THROW(list.tryPop(index), ObjectDisposedException);
    EXPECT_THROW(list[0], IndexOutOfRangeException);
    EXPECT_EQ(list.Count(), 0);
    for (int value : list) FAIL() << value;
}

TEST(FreeList, ASlotStaysInPlaceWhileTheListGrows) {
    FreeList<std::string> list(3);
    std::string& first = list[list.add("first")];
    // With three slots to start with, "fourth" is the first value that forces growth. References
    // from before and after it must survive the thousand further adds.
    std::string& fourth = (list.add(""), list.add(""), list[list.add("fourth")]);
    for (int i = 0; i < 1000; ++i) list.add(std::to_string(i));
    EXPECT_EQ(&first, &list[0]);
    EXPECT_EQ(&fourth, &list[3]);
    EXPECT_EQ(list[1003], "999");

    // clear returns to the initial three slots, yet this earlier view still reads the old values.
    auto kept = list.values();
    list.clear();
    EXPECT_EQ(list.values().size(), 3);
    EXPECT_EQ(kept[3], "fourth");
}

TEST(FreeList, AWalkHoldsTheLockAndSeesWhatItsThreadChanges) {
    auto list = FreeListPool<int>::allocate();
    for (int i = 1; i <= 3; ++i) list->add(i);
    std::atomic<bool> added = false;
    std::thread other;
    std::string seen;
    for (int value : *list) {
        // Started inside the loop, when the walk already holds the lock, so the add has to wait
        // for the walk to end.
        if (!other.joinable()) other = std::thread([&] { added = (list->add(9), true); });
        seen += std::to_string(value);
        // The walking thread itself can still change the list. Index 2 holds the value 3, which is
        // therefore not seen.
        if (value == 2) list->remove(2, true, false);
        EXPECT_FALSE(added);
    }
    // Joining inside the loop would block for good, as the other thread waits for the lock that
    // the walk holds.
    other.join();
    EXPECT_EQ(seen, "12");
    // The slot freed during the walk is the one the waiting add receives.
    EXPECT_EQ((*list)[2], 9);

    auto* same = list.get();
    FreeListPool<int>::release(std::move(list));
    list = FreeListPool<int>::allocate();
    // The pool hands the same list out again, emptied of its former values.
    EXPECT_EQ(list.get(), same);
    EXPECT_EQ(list->Count(), 0);
}
