/*
 * Provides typed tests that put a scene through random edits, listeners that write and throw, and
 * the release of its handles. A scene brings a random source of items, a source container, a
 * Checks object and edit(). Checks::add() wraps a view with a mirror and a fresh computation, and
 * watch() files the parts; the tests then alternate edit() and run(). The mirrors start from a
 * copy, so views must be added before the edits under test.
 */
#pragma once
// Random edits of a list or map with every view attached. After each edit, every view must equal a fresh
// computation from the source, and so must a copy that is kept from the view's events alone.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <random>

#include "reactive/older/map.h"

using namespace ZephEngine;
using namespace ZephEngine::observable;

namespace {

struct Item {
    // Counts items not yet destroyed, so a test can see that letting go of the views also freed
    // what they held.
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
// Negating both numbers turns the order round: higher kinds first, and within a kind the higher id
// first. Kind 3 with id 1 comes before kind 2 with id 9.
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
    // The callbacks hold this, so the mirror must neither move nor be gone when an event comes.
    explicit SeqMirror(Seq<T>& seq) : items(contentsOf(seq)) {
        handle = ChangeEventsExtension::register_(
            seq, [this](int i, const T& item) { items.insert(items.begin() + i, item); },
            [this](int i, const T& old) {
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
    template <class Expected, class T> void add(const char* name, Ptr<Seq<T>> view, Expected expected) {
        watch(name, view, makePtr<SeqMirror<T>>(*view), [expected] { return std::vector<T>(expected()); });
    }
    template <class Expected, class K, class V>
    void add(const char* name, Ptr<Map<K, V>> view, Expected expected) {
        watch(name, view, makePtr<MapMirror<K, V>>(*view), [expected] { return std::map<K, V>(expected()); });
    }
    template <class View, class Mirror>
    void watch(const char* name, View view, Mirror mirror, auto expected) {
        // views merely watches, while the closures in all and listen share in the view and its
        // mirror. Once the Checks object is gone, a copied handle is what can still keep a view.
        views.push_back(view);
        handles.push_back(mirror->handle);
        // Registration is put off until a test asks for it, so the meddling listeners come after
        // the mirrors.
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
    int below(int limit) { return static_cast<int>(engine() % limit); }
    // Ids start at 1 and are not used twice, which the sorted and rekeyed views depend on.
    ItemPtr item() { return makePtr<Coin>(++ids, below(6)); }
    std::mt19937 engine;
    int ids = 0;
};

// A scene has a source, checks for its views, and edits itself at random.
template <class Scene> struct EngineViews : testing::Test {};
TYPED_TEST_SUITE_P(EngineViews);

TYPED_TEST_P(EngineViews, FollowEachEdit) {
    for (unsigned seed = 0; seed < 8 && !this->HasFailure(); ++seed) {
        TypeParam scene(seed);
        for (int i = 0; i < 100 && !this->HasFailure(); ++i) {
            scene.edit();
            scene.checks.run();
        }
    }
}

// Listeners of the source and of each view edit the source themselves, and some fail.
TYPED_TEST_P(EngineViews, StayInStepWhenListenersWriteAndThrow) {
    runtime::LogCapture logs;
    int failures = 0;
    for (unsigned seed = 0; seed < 15 && !this->HasFailure(); ++seed) {
        TypeParam scene(seed);
        int depth = 0;
        auto meddle = [&] {
            // One call in 20 throws, and one in ten of the rest edits. Edits nest at most three
            // deep inside the outer one, which ends the recursion.
            if (scene.random.below(20) == 0) throw Exception("a listener failed");
            if (depth > 2 || scene.random.below(10)) return;
            ++depth;
            // Lowers depth again even if the nested edit throws; otherwise a few failures would
            // stop the meddling for good.
            ScopeGuard end([&] { --depth; });
            scene.edit();
        };
        auto early = ChangeEventsExtension::onAnyChange(*scene.source, meddle);
        // Kept in the scene, because a dropped registration would end the listening at once.
        for (auto& listen : scene.checks.listen) scene.checks.handles.push_back(listen(meddle));
        for (int i = 0; i < 60 && !this->HasFailure(); ++i) {
            try {
                scene.edit();
            } catch (const EventFireException&) {
                ++failures;
            }
            // Runs after a failed edit too: a listener that throws must not leave a view out of
            // step.
            scene.checks.run();
        }
    }
    // Guards against a run in which no listener happened to throw and the test would prove
    // nothing.
    EXPECT_GT(failures, 0);
}

// Any one handle keeps all that its view is computed from; without it everything goes.
TYPED_TEST_P(EngineViews, LiveAsLongAsOneHandle) {
    std::size_t count = TypeParam(1).checks.handles.size();
    for (std::size_t kept = 0; kept < count; ++kept) {
        Registration last;
        std::vector<std::weak_ptr<void>> all;
        {
            TypeParam scene(1);
            all = scene.checks.views;
            all.push_back(scene.source);
            // The mirror behind this handle dies with the scene, so the source must not be edited
            // from here on: the callbacks would write to a mirror that is gone.
            last = scene.checks.handles[kept];
        }
        // watch() adds to views and handles together, so the same index names a view and its
        // handle. The source was pushed last.
        EXPECT_FALSE(all[kept].expired());
        EXPECT_FALSE(all.back().expired());
        EXPECT_GT(Item::alive, 0);
        last = {};
        for (auto& object : all) EXPECT_TRUE(object.expired());
        EXPECT_EQ(Item::alive, 0);
    }
}

REGISTER_TYPED_TEST_SUITE_P(EngineViews, FollowEachEdit, StayInStepWhenListenersWriteAndThrow,
                            LiveAsLongAsOneHandle);

}
