// Reactive lists and maps where plain ones would stand: in algorithms and in saved records.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "core/serializationinfo.h"
#include "reactive/collection.h"
#include "reactive/dictionary.h"
#include "reactive/observable/map.h"
#include "reactive/older/map.h"
#include "reactive/property.h"

using namespace Tavik;

namespace {

struct Store {
    ReactiveCollection<int> rows;
    ReactiveDictionary<std::string, int> counts;
    // These names become the keys of the saved record, in this order.
    void fields(FieldList& f) { f("rows", rows)("counts", counts); }
};

struct OlderStore : Store {
    OlderStore() = default;
    // Fills itself from the record and asks for rows alone.
    explicit OlderStore(const SerializationInfo& info) {
        SerializationInfoExtension::tryGetList(info, "rows", rows);
    }
};

// Checked when compiling: the build stops if one of these types no longer works with std::ranges.
static_assert(std::ranges::input_range<ReactiveDictionary<int, int>>);
static_assert(std::ranges::input_range<ZephEngine::observable::MutableSeq<int>>);
static_assert(std::ranges::input_range<ZephEngine::observable::Map<int, int>>);

}

TEST(Containers, ServeTheStandardAlgorithms) {
    VoSeq<int> levels(List<int>{3, 4, 3});
    // Dereferencing the result needs a match; 4 is the only level above 3.
    EXPECT_EQ(*std::find_if(levels.begin(), levels.end(), [](int level) { return level > 3; }), 4);
    EXPECT_EQ(std::ranges::count(levels, 3), 2);
    EXPECT_EQ(std::vector(levels.begin(), levels.end()), (std::vector{3, 4, 3}));

    VoMap<std::string, int> counts;
    counts.add("bat", 2);
    EXPECT_TRUE(std::ranges::any_of(counts, [](auto entry) { return entry.value == 2; }));
}

TEST(Containers, StandInListsOfFields) {
    Store store;
    store.rows.add(4);
    store.counts.add("bat", 2);
    runtime::Json save{{"store", runtime::toJson(store)}};
    EXPECT_EQ(save.dump(), R"({"store":{"rows":[4],"counts":{"bat":2}}})");

    Store loaded;
    OlderStore older;
    // Both types read the same record: loaded must give back identical JSON, while older is asked
    // only for its rows.
    SerializationInfo(save).read("store", loaded);
    SerializationInfo(save).read("store", older);
    EXPECT_EQ(runtime::toJson(loaded), save["store"]);
    EXPECT_EQ(older.rows[0], 4);
}

TEST(Containers, TellPropertiesWithEqualValuesApart) {
    auto first = makePtr<ReactiveProperty<bool>>(true), second = makePtr<ReactiveProperty<bool>>(true);
    VoSeq<Ptr<ReactiveProperty<bool>>> switches({first, second});
    // Both properties hold true, so a search by value would stop at 0; they are compared by
    // identity. Pointers to strings compare by their text instead.
    EXPECT_EQ(switches.indexOf(second), 1);
    EXPECT_TRUE(DefaultEquals<Ptr<std::string>>()(makePtr<std::string>("a"), makePtr<std::string>("a")));
}
