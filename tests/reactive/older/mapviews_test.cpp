/*
 * Supplies the shared EngineViews tests with a map of items and its views: filtered, rekeyed,
 * cast, and lists of values and pairs. The constructor fills the source first, then pairs each
 * view with a function that computes the same contents from the source. edit() changes the source
 * at random, after which the tests run those checks.
 */
#include "reactive/older/viewchecks.h"

#include "reactive/older/casted.h"
#include "reactive/older/filtered.h"
#include "reactive/older/mapped.h"
#include "reactive/older/reindexed.h"
#include "reactive/older/sorted.h"

namespace {

struct MapScene {
    explicit MapScene(unsigned seed) : random(seed) {
        for (int i = 0; i < 5; ++i) source->add(i, random.item());
        // The lambdas refer to the map without sharing in it, so they may run only while the scene
        // holds source.
        Map<int, ItemPtr>& s = *source;
        auto rekeyed = [&s] {
            std::map<std::string, ItemPtr> all;
            for (const auto& [key, item] : s) all[std::to_string(item->id)] = item;
            return all;
        };
        // Ids are unique, so no two entries of the rekeyed view can fall on one key.
        auto newKey = [](const ItemPtr& item) { return std::to_string(item->id); };
        checks.add("filtered", FilteredMapExtension::filterBy(s, isOdd), [&s] {
            auto all = contentsOf(s);
            std::erase_if(all, [](auto& entry) { return !isOdd(entry.second); });
            return all;
        });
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
            // byKind has to match the descending order of kind and id that sorted asks for above.
            std::sort(all.begin(), all.end(), byKind);
            return all;
        };
        checks.add("values", sorted(*source->values()), items);
        checks.add("pairs", sorted(*MappedSeqExtension::map(*source->pairs(), [](auto& p) { return p.b; })),
                   items);
        auto coins = CastedMapExtension::castToCovariant<Coin>(s)->values();
        checks.add("cast values",
                   sorted(*MappedSeqExtension::map(*coins, [](auto& c) { return ItemPtr(c); })), items);
    }

    void edit() {
        // One edit in 40 clears. An absent key is added by an odd choice and upserted by an even
        // one. For a present key, 1 to 19 remove it, 20 to 24 write back the same item, and 25 to
        // 39 put in a new one.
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

}

INSTANTIATE_TYPED_TEST_SUITE_P(MapViews, EngineViews, MapScene);
