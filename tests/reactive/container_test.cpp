#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "reactive/collection.h"
#include "reactive/dictionary.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

// Writes down everything that a container tells, with its size at that moment.
template <class Container> struct Ear {
    explicit Ear(Container& container) {
        auto note = [this, &container](std::string text) {
            heard.push_back(text + " of " + std::to_string(container.size()));
        };
        handles += container.addEvent()->register_([=](auto& change) { note("add " + change.toText()); });
        handles += container.removeEvent()->register_([=](auto& change) { note("remove " + text(change)); });
        handles +=
            container.replaceEvent()->register_([=](auto& change) { note("replace " + text(change)); });
        handles += container.countChangedEvent()->register_([=](int count) { note(std::to_string(count)); });
        handles += container.resetEvent()->register_([=] { note("reset"); });
    }
    template <class T> static std::string text(const CollectionRemoveEvent<T>& e) {
        return formatText("{0}: {1}", e.index, e.item);
    }
    template <class T> static std::string text(const CollectionReplaceEvent<T>& e) {
        return formatText("{0}: {1} by {2}", e.index, e.oldItem, e.newItem);
    }
    static std::string text(const auto& change) { return change.toText(); }

    std::vector<std::string> heard;
    RegistrationGroup handles;
};

template <class T> std::vector<T> itemsOf(const ReactiveCollection<T>& list) {
    return {list.begin(), list.end()};
}

}

TEST(ReactiveCollection, TellsEachChangeAfterItWasMade) {
    ReactiveCollection<std::string> list(List<std::string>{"a", "b", "b"});
    Ear ear(list);
    list.add("c");
    list.insert(0, "d");
    list.set(1, "a");
    EXPECT_TRUE(list.remove("b"));
    EXPECT_FALSE(list.remove("z"));
    EXPECT_THAT(ear.heard, ElementsAre("add CollectionAddEvent(3, c) of 4", "4 of 4",
                                       "add CollectionAddEvent(0, d) of 5", "5 of 5",
                                       "replace 1: a by a of 5", "remove 2: b of 4", "4 of 4"));
    EXPECT_THAT(itemsOf(list), ElementsAre("d", "a", "b", "c"));

    ear.heard.clear();
    list.clear();
    list.clear();
    EXPECT_THAT(ear.heard, ElementsAre("reset of 0", "0 of 0", "reset of 0"));
}

TEST(ReactiveCollection, ABadIndexChangesNothing) {
    ReactiveCollection<int> list(List<int>{1, 2});
    Ear ear(list);
    EXPECT_THROW(list.set(2, 9), IndexOutOfRangeException);
    EXPECT_THROW(list.set(-1, 9), IndexOutOfRangeException);
    EXPECT_THROW(list.removeAt(2), IndexOutOfRangeException);
    EXPECT_THROW(list.insert(3, 9), IndexOutOfRangeException);
    EXPECT_THROW(list.insert(-1, 9), IndexOutOfRangeException);
    EXPECT_THAT(itemsOf(list), ElementsAre(1, 2));
    EXPECT_TRUE(ear.heard.empty());
}

TEST(ReactiveCollection, WorksOnAGivenList) {
    auto storage = makePtr<List<int>>(List<int>{1});
    ReactiveCollection<int> list(storage);
    list.add(2);
    (*storage)[0] = 5;
    EXPECT_THAT(*storage, ElementsAre(5, 2));
    EXPECT_THAT(itemsOf(list), ElementsAre(5, 2));
    EXPECT_EQ(ReactiveCollection<int>(Ptr<List<int>>()).size(), 0);
}

TEST(ReactiveCollection, DisposingEndsTheListenersButNotTheList) {
    ReactiveCollection<int> list(List<int>{1, 2});
    auto kept = list.removeEvent();
    EXPECT_EQ(kept, list.removeEvent());
    Ear ear(list);
    list.dispose();
    EXPECT_FALSE(list.removeEvent());
    EXPECT_FALSE(list.addEvent());

    int removed = 0;
    auto handle = kept->register_([&](auto& change) { removed = change.item; });
    list.removeAt(1);
    EXPECT_EQ(removed, 2);
    EXPECT_TRUE(ear.heard.empty());
}

TEST(ReactiveCollection, AListenerMayDestroyIt) {
    auto list = std::make_unique<ReactiveCollection<int>>(List<int>{1, 2});
    int count = -1;
    auto removed = list->removeEvent()->register_([&](auto&) { list = nullptr; });
    auto counted = list->countChangedEvent()->register_([&](int now) { count = now; });
    list->removeAt(0);
    EXPECT_EQ(count, 1);
}

TEST(ReactiveDictionary, TellsEachChangeAfterItWasMade) {
    ReactiveDictionary<std::string, int> map;
    map.add("a", 1);
    Ear ear(map);
    map.set("b", 2);
    map.set("a", 1);
    EXPECT_THROW(map.add("a", 3), ArgumentException);
    EXPECT_TRUE(map.remove("a"));
    EXPECT_FALSE(map.remove("a"));
    EXPECT_THROW(map.get("a"), KeyNotFoundException);
    map.clear();
    EXPECT_THAT(ear.heard,
                ElementsAre("add Key:b Value:2 of 2", "2 of 2", "replace Key:a OldValue:1 NewValue:1 of 2",
                            "remove Key:a Value:1 of 1", "1 of 1", "reset of 0", "0 of 0"));
}

TEST(ChangeRecords, CompareAndHashByTheirItems) {
    struct Item {
        int key, level;
        bool operator==(const Item& o) const { return key == o.key; }
        std::size_t hash() const { return key; }
    };
    using Removed = CollectionRemoveEvent<Item>;
    EXPECT_EQ((Removed{2, {7, 1}}), (Removed{2, {7, 9}}));
    EXPECT_EQ((Removed{2, {7, 1}}.hash()), (Removed{2, {7, 9}}.hash()));
    EXPECT_FALSE((Removed{2, {7, 1}}) == (Removed{3, {7, 1}}));

    EXPECT_EQ((CollectionMoveEvent<int>{1, 2, 0}.hash()), 158403);
    EXPECT_EQ((CollectionReplaceEvent<std::optional<std::string>>{}.hash()), 0);
    EXPECT_EQ((DictionaryAddEvent<int, int>{1, 3}.hash()), 13);
    EXPECT_EQ((DictionaryAddEvent<int, int>{7, -1}.hash()), -5);
    EXPECT_EQ((DictionaryRemoveEvent<int, int>{7, 1 << 30}.hash()), 7);
    EXPECT_EQ((DictionaryReplaceEvent<int, int>{1, 3, -8}.hash()), -13);
    EXPECT_EQ((DictionaryReplaceEvent<int, int>{0, 5, 5}.hash()), 21);
}
