/*
 * Supplies the shared EngineViews tests with a list of items and its views: filtered, mapped,
 * summed, sorted, cast and grouped. attach() pairs the views with functions that build on one
 * another, from items to odd to costs to sum, but start from the source on each call. edit() makes
 * one random change, and the tests then compare.
 */
#include "reactive/older/viewchecks.h"

#include <numeric>

#include "reactive/older/aggregated.h"
#include "reactive/older/casted.h"
#include "reactive/older/grouped.h"
#include "reactive/older/mapped.h"
#include "reactive/older/sorted.h"

namespace {

// Halves are exact in a double, so a sum kept by adding and subtracting equals a fresh one to the
// last bit and can be compared without a tolerance.
double costOf(const ItemPtr& item) { return item->kind + 0.5; }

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
        // An aggregate is a list of one value. With no odd items the result is a list holding 0,
        // not an empty list.
        auto sum = [costs] {
            auto all = costs();
            return std::vector{std::accumulate(all.begin(), all.end(), 0.0)};
        };
        auto filtered = FilteredSeqExtension::filterBy(s, isOdd);
        auto mapped = MappedSeqExtension::map(*filtered, costOf);
        checks.add("filtered", filtered, odd);
        checks.add("mapped", mapped, costs);
        using Sum = Ptr<Seq<double>>;
        // Given a way to subtract, the sum can be adjusted on removal; the folded one below gets
        // none and must arrive at the same value.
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
        // Random items have kinds 0 to 5. The group of a kind without items is watched as well, as
        // an empty list.
        for (int kind = 0; kind < 6; ++kind)
            checks.add("group", (*groups)[kind], [group, kind] { return group(kind); });
        checks.add("groups", Ptr<Map<int, Ptr<Seq<ItemPtr>>>>(groups), [group, groups] {
            std::map<int, Ptr<Seq<ItemPtr>>> all;
            // The map leaves out empty groups, and the pointers must be the very ones that
            // operator[] hands out.
            for (int kind = 0; kind < 6; ++kind)
                if (!group(kind).empty()) all[kind] = (*groups)[kind];
            return all;
        });

        // Here new groups come all the time, also while other views still have to hear of a change.
        auto half = [](const ItemPtr& item) { return item->id / 2; };
        // Goes straight into all, without mirror or handle, and the lambda itself holds the
        // grouping. Ids rise by one, so 2 and 3 share group 1, 4 and 5 share group 2, and new
        // groups keep coming.
        checks.all.push_back([items, half, halves = GroupExtension::groupBy(s, half)] {
            std::map<int, std::vector<ItemPtr>> fresh, held;
            for (auto& item : items()) fresh[half(item)].push_back(item);
            for (const auto& [key, group] : *halves) held[key] = contentsOf(*group);
            EXPECT_EQ(held, fresh);
        });
    }

    void edit() {
        int size = source->size(), at = random.below(size + 1);
        // A place past the last element allows nothing but insertion, which covers the empty list.
        // Otherwise three choices in ten insert, four remove, one writes back the same item and
        // two replace it.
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

}

INSTANTIATE_TYPED_TEST_SUITE_P(SeqViews, EngineViews, SeqScene);
