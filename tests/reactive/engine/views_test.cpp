// Random edits of a list and of a map with every view attached. After each edit, every view must equal a
// fresh computation from the source, and so must a copy that is kept from the view's events alone.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <numeric>
#include <random>

#include "reactive/engine/aggregated.h"
#include "reactive/engine/casted.h"
#include "reactive/engine/grouped.h"
#include "reactive/engine/mapped.h"
#include "reactive/engine/reindexed.h"
#include "reactive/engine/sorted.h"

using namespace ZephEngine;
using namespace ZephEngine::observable;

namespace {

// alive counts the living items for the lifetime test. id and kind must stay const: views compute
// from them, and the source tells only of items that come, go or are replaced.
struct Item {
    static inline int alive = 0;
    Item(int i, int k) : id(i), kind(k) { ++alive; }
    virtual ~Item() { --alive; }
    const int id, kind;  // ids are unique
};
struct Coin final : Item {
    using Item::Item;
};
using ItemPtr = Ptr<Item>;

bool isOdd(const ItemPtr& item) { return item->kind % 2; }
int idOf(const ItemPtr& item) { return item->id; }
int kindOf(const ItemPtr& item) { return item->kind; }
double costOf(const ItemPtr& item) { return item->kind + 0.5; }
// Highest kind first, then highest id: negating turns the ascending pair order round. In kind 5,
// ids 2 and 7 compare as (-5, -2) and (-5, -7), so 7 comes first. Unique ids rule out ties.
bool byKind(const ItemPtr& a, const ItemPtr& b) {
    return std::pair(-a->kind, -a->id) < std::pair(-b->kind, -b->id);
}

template <class T> std::vector<T> contentsOf(const Seq<T>& seq) {
    std::vector<T> all;
    for (const T& item : seq) all.push_back(item);
    return all;
}
template <class K, class V> std::map<K, V> contentsOf(const Map<K, V>& map) {
    std::map<K, V> all;
    for (const auto& [key, value] : map) all[key] = value;
    return all;
}

// Kept from the events alone. An event that does not fit what was told before breaks it.
template <class T> struct SeqMirror {
    // Reads the view once and from then on lives on events. The lambdas hold this, so a mirror
    // must stay at its address; Checks shares one by pointer.
    explicit SeqMirror(Seq<T>& seq) : items(contentsOf(seq)) {
        handle = ChangeEventsExtension::register_(
            seq, [this](int i, const T& item) { items.insert(items.begin() + i, item); },
            [this](int i, const T& old) {
                // The old value has to be what the mirror holds right now. This catches events in
                // the wrong order even if the contents agree in the end.
                EXPECT_EQ(items[i], old);
                items.erase(items.begin() + i);
            },
            [this](int i, const T& item, const T& old) {
                EXPECT_EQ(items[i], old);
                items[i] = item;
            });
    }
    List<T> items;
    Registration handle;
};
// An added key must be new, a removed or updated one present with the old value told; at() throws
// for a missing key instead of creating it.
template <class K, class V> struct MapMirror {
    explicit MapMirror(Map<K, V>& map) : items(contentsOf(map)) {
        handle = ChangeEventsExtension::register_(
            map, [this](const K& key, const V& value) { EXPECT_TRUE(items.emplace(key, value).second); },
            [this](const K& key, const V& old) {
                EXPECT_EQ(items.at(key), old);
                items.erase(key);
            },
            [this](const K& key, const V& value, const V& old) {
                EXPECT_EQ(items.at(key), old);
                items.at(key) = value;
            });
    }
    std::map<K, V> items;
    Registration handle;
};

// A view, its mirror, and what it should hold.
struct Checks {
    // T is deduced from the exact pointer type, without conversions, so a pointer of another type
    // is converted first, as Sum does below.
    template <class Expected, class T> void add(const char* name, Ptr<Seq<T>> view, Expected expected) {
        watch(name, view, makePtr<SeqMirror<T>>(*view), [expected] { return std::vector<T>(expected()); });
    }
    template <class Expected, class K, class V>
    void add(const char* name, Ptr<Map<K, V>> view, Expected expected) {
        watch(name, view, makePtr<MapMirror<K, V>>(*view), [expected] { return std::map<K, V>(expected()); });
    }
    template <class View, class Mirror>
    void watch(const char* name, View view, Mirror mirror, auto expected) {
        // handles[i] belongs to views[i], which the lifetime test relies on. views is weak and
        // keeps nothing alive.
        views.push_back(view);
        handles.push_back(mirror->handle);
        listen.push_back([=](Callback<> act) { return ChangeEventsExtension::onAnyChange(*view, act); });
        all.push_back([=] {
            SCOPED_TRACE(name);
            auto fresh = expected();
            EXPECT_EQ(contentsOf(*view), fresh);
            EXPECT_EQ(mirror->items, fresh);
        });
    }
    void run() const {
        for (auto& check : all) check();
    }

    std::vector<std::function<void()>> all;
    std::vector<std::weak_ptr<void>> views;
    std::vector<Registration> handles;
    std::vector<std::function<Registration(Callback<>)>> listen;
};

struct Random {
    explicit Random(unsigned seed) : engine(seed) {}
    // Gives 0 to limit - 1; limit must be above 0, since a remainder by 0 is undefined.
    int below(int limit) { return static_cast<int>(engine() % limit); }
    ItemPtr item() { return makePtr<Coin>(++ids, below(6)); }
    std::mt19937 engine;
    int ids = 0;
};

struct SeqScene {
    explicit SeqScene(unsigned seed) : random(seed) {
        for (int i = 0; i < 5; ++i) source->add(random.item());
        attach(*source);
    }

    void attach(Seq<ItemPtr>& s) {
        auto items = [&s] { return contentsOf(s); };
        auto odd = [items] {
            auto all = items();
            std::erase_if(all, [](auto& item) { return !isOdd(item); });
            return all;
        };
        auto costs = [odd] {
            std::vector<double> all;
            for (auto& item : odd()) all.push_back(costOf(item));
            return all;
        };
        auto sum = [costs] {
            auto all = costs();
            // One value, 0.0 when nothing passes the filter. Odd kinds cost 1.5, 3.5 or 5.5, which
            // doubles hold exactly, so sums may be compared with ==: 1.5 + 3.5 - 1.5 is 3.5
            // without rounding.
            return std::vector{std::accumulate(all.begin(), all.end(), 0.0)};
        };
        auto filtered = FilteredSeqExtension::filterBy(s, isOdd);
        auto mapped = MappedSeqExtension::map(*filtered, costOf);
        checks.add("filtered", filtered, odd);
        checks.add("mapped", mapped, costs);
        using Sum = Ptr<Seq<double>>;
        checks.add("sum", Sum(AggregatedSeqExtension::aggregate(*mapped, std::plus<>(), std::minus<>())),
                   sum);
        checks.add("folded sum", Sum(AggregatedSeqExtension::aggregate(*mapped, std::plus<>())), sum);
        checks.add("sorted", SortedSeqExtension::sortBy(s, kindOf, idOf, false), [items] {
            auto all = items();
            std::sort(all.begin(), all.end(), byKind);
            return all;
        });
        checks.add("cast", CastedSeqExtension::castToCovariant<Coin>(s), [items] {
            std::vector<Ptr<Coin>> all;
            for (auto& item : items()) all.push_back(castPtr<Coin>(item));
            return all;
        });

        auto groups = GroupExtension::groupBy(s, kindOf);
        auto group = [items](int kind) {
            auto all = items();
            std::erase_if(all, [kind](auto& item) { return item->kind != kind; });
            return all;
        };
        // Groups without an item are asked for too, and the same pointers are checked to the end:
        // a group has to fill, empty and fill again as one object.
        for (int kind = 0; kind < 6; ++kind)
            checks.add("group", (*groups)[kind], [group, kind] { return group(kind); });
        checks.add("groups", Ptr<Map<int, Ptr<Seq<ItemPtr>>>>(groups), [group, groups] {
            std::map<int, Ptr<Seq<ItemPtr>>> all;
            for (int kind = 0; kind < 6; ++kind)
                if (!group(kind).empty()) all[kind] = (*groups)[kind];
            return all;
        });

        // Here new groups come all the time, also while other views still have to hear of a change.
        auto half = [](const ItemPtr& item) { return item->id / 2; };
        // Ids 2 and 3 share key 1, 4 and 5 share key 2, and ids only grow, so new keys keep
        // coming. This check adds no mirror or handle, so views and handles stay paired.
        checks.all.push_back([items, half, halves = GroupExtension::groupBy(s, half)] {
            std::map<int, std::vector<ItemPtr>> fresh, held;
            for (auto& item : items()) fresh[half(item)].push_back(item);
            for (const auto& [key, group] : *halves) held[key] = contentsOf(*group);
            EXPECT_EQ(held, fresh);
        });
    }

    void edit() {
        // at may equal size, where there is no item to remove or update, so that draw is limited
        // to 0 to 2 and inserts; an empty list ends up there too. Otherwise, of ten choices, three
        // insert, three remove by index, one removes by value, one writes an item over itself and
        // two replace it.
        int size = source->size(), at = random.below(size + 1);
        int choice = random.below(at < size ? 10 : 3);
        if (choice < 3) return source->insert(at, random.item());
        if (choice < 6) return source->removeAt(at);
        if (choice < 7) return source->remove((*source)[at]);
        if (choice < 8) return source->update(at, (*source)[at]);
        source->update(at, random.item());
    }

    Random random;
    Ptr<MutableSeq<ItemPtr>> source = makePtr<MutableSeq<ItemPtr>>();
    Checks checks;
};

struct MapScene {
    explicit MapScene(unsigned seed) : random(seed) {
        for (int i = 0; i < 5; ++i) source->add(i, random.item());
        Map<int, ItemPtr>& s = *source;
        // Unique ids give unique text keys, so no entry overwrites another.
        auto rekeyed = [&s] {
            std::map<std::string, ItemPtr> all;
            for (const auto& [key, item] : s) all[std::to_string(item->id)] = item;
            return all;
        };
        auto newKey = [](const ItemPtr& item) { return std::to_string(item->id); };
        checks.add("filtered", FilteredMapExtension::filterBy(s, isOdd), [&s] {
            auto all = contentsOf(s);
            std::erase_if(all, [](auto& entry) { return !isOdd(entry.second); });
            return all;
        });
        // Replacing an item changes its key: when id 9 takes the place of id 7, entry "7" has to
        // go and "9" to come.
        auto reIndexed = ReIndexedMapExtension::reIndexBy(s, newKey);
        checks.add("rekeyed", reIndexed, rekeyed);
        checks.add("cast", CastedMapExtension::castToCovariant<Coin>(*reIndexed), [rekeyed] {
            std::map<std::string, Ptr<Coin>> all;
            for (auto& [key, item] : rekeyed()) all[key] = castPtr<Coin>(item);
            return all;
        });
        // The lists keep their own order: compare them sorted.
        auto sorted = [](auto& seq) { return SortedSeqExtension::sortBy(seq, kindOf, idOf, false); };
        auto items = [&s] {
            std::vector<ItemPtr> all;
            for (const auto& [key, item] : s) all.push_back(item);
            std::sort(all.begin(), all.end(), byKind);
            return all;
        };
        // Nothing here stores the views in between, so the sorted view has to keep its chain
        // alive.
        checks.add("values", sorted(*source->values()), items);
        checks.add("pairs", sorted(*MappedSeqExtension::map(*source->pairs(), [](auto& p) { return p.b; })),
                   items);
        auto coins = CastedMapExtension::castToCovariant<Coin>(s)->values();
        checks.add("cast values",
                   sorted(*MappedSeqExtension::map(*coins, [](auto& c) { return ItemPtr(c); })), items);
    }

    // Choice 0 of 40 clears. A missing key is added, by add for an odd choice and by upsert for an
    // even one. A present key is removed for 1 to 19, written over with its own item for 20 to 24,
    // and given a new item from 25 on.
    void edit() {
        int key = random.below(12), choice = random.below(40);
        if (choice == 0) return source->clear();
        if (!source->contains(key)) return choice % 2 ? source->add(key, random.item()) : upsert(key);
        if (choice < 20) return source->remove(key);
        if (choice < 25) return source->update(key, source->get(key));
        upsert(key);
    }
    void upsert(int key) { source->upsert(key, random.item()); }

    Random random;
    Ptr<MutableMap<int, ItemPtr>> source = makePtr<MutableMap<int, ItemPtr>>();
    Checks checks;
};

template <class Scene> struct EngineViews : testing::Test {};
using Scenes = testing::Types<SeqScene, MapScene>;
TYPED_TEST_SUITE(EngineViews, Scenes);

TYPED_TEST(EngineViews, FollowEachEdit) {
    // Stops at the first failure, since a mirror that went wrong would fail after later edits too.
    for (unsigned seed = 0; seed < 8 && !this->HasFailure(); ++seed) {
        TypeParam scene(seed);
        for (int i = 0; i < 100 && !this->HasFailure(); ++i) {
            scene.edit();
            scene.checks.run();
        }
    }
}

// Listeners of the source and of each view edit the source themselves, and some fail.
TYPED_TEST(EngineViews, StayInStepWhenListenersWriteAndThrow) {
    runtime::LogCapture logs;
    int failures = 0;
    for (unsigned seed = 0; seed < 15 && !this->HasFailure(); ++seed) {
        TypeParam scene(seed);
        int depth = 0;
        auto meddle = [&] {
            // One call in twenty throws; of the rest, one in ten edits. depth lets at most three
            // edits nest inside the outer one, so the chain comes to an end.
            if (scene.random.below(20) == 0) throw Exception("a listener failed");
            if (depth > 2 || scene.random.below(10)) return;
            ++depth;
            ScopeGuard end([&] { --depth; });
            scene.edit();
        };
        auto early = ChangeEventsExtension::onAnyChange(*scene.source, meddle);
        // The mirrors registered first, so they note an event before a listener here sets off the
        // next; otherwise they would hear the later change first.
        for (auto& listen : scene.checks.listen) scene.checks.handles.push_back(listen(meddle));
        for (int i = 0; i < 60 && !this->HasFailure(); ++i) {
            try {
                scene.edit();
            } catch (const EventFireException&) {
                ++failures;
            }
            // Runs after a failed edit too: the views must show whatever was written. Comparing
            // waits until the outermost edit has ended.
            scene.checks.run();
        }
    }
    // Without a single failure reaching the writer, the test would pass without having tried one.
    EXPECT_GT(failures, 0);
}

// Any one handle keeps all that its view is computed from; without it everything goes.
TYPED_TEST(EngineViews, LiveAsLongAsOneHandle) {
    std::size_t count = TypeParam(1).checks.handles.size();
    for (std::size_t kept = 0; kept < count; ++kept) {
        Registration last;
        std::vector<std::weak_ptr<void>> all;
        {
            TypeParam scene(1);
            all = scene.checks.views;
            // The source goes in behind the views, so all.back() is the source and all[kept] still
            // matches handles[kept].
            all.push_back(scene.source);
            // This copy outlives the block, but the mirror goes with the scene, so nothing may
            // edit the source from here on.
            last = scene.checks.handles[kept];
        }
        EXPECT_FALSE(all[kept].expired());
        EXPECT_FALSE(all.back().expired());
        EXPECT_GT(Item::alive, 0);
        last = {};
        // An object that survives points to owners in a circle. alive counts for the whole
        // process, so items left over by earlier tests show here as well.
        for (auto& object : all) EXPECT_TRUE(object.expired());
        EXPECT_EQ(Item::alive, 0);
    }
}

}
