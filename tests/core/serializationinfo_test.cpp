/*
 * Reads numbers, texts, collections and records from one parsed save and compares the results with
 * what was logged on the way. The fixture wraps the JSON in a SerializationInfo and captures the
 * log, so a test can tell a silent default from a reported one. A missing key gives the default
 * and a log line, a null gives an empty value without one, and a word where a number belongs
 * throws. Records are filled through fields() or, where they have one, through a constructor that
 * takes the SerializationInfo.
 */
#include "core/serializationinfo.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

using namespace Tavik;
using namespace Tavik::SerializationInfoExtension;

namespace {

struct Stock {
    std::string id;
    int count = 1;
    std::optional<std::string> note;
    void fields(runtime::FieldList& f) { f("id", id)("count", count)("note", note); }
};
struct Shop {
    OrderedMap<std::string, Stock> byName;
    // Starts with an entry of count 9 so that a read which merged into the list, instead of
    // replacing it, would show.
    List<Stock> first{{"gift", 9, "free"}};
    void fields(runtime::FieldList& f) { f("byName", byName)("first", first); }
};
struct House {
    List<Stock> stocks;
    House() = default;
    explicit House(const SerializationInfo& info) { tryGetList(info, "stocks", stocks, "House"); }
};

struct Saved : ::testing::Test {
    runtime::LogCapture log;
    // "retired" has no field in Stock and must be skipped, while the null id and the left-out
    // counts have to fall back to the member's own default.
    runtime::Json json = runtime::parseJson(R"({
        "version": 7, "name": "Kay", "none": null, "word": "abc", "steps": [3, 3, 5],
        "stocks": [{"id": "bow", "retired": true}, {"id": null, "count": 4, "note": "new"}],
        "house": {"stocks": [{"id": "axe"}]},
        "shop": {"byName": {"bow": {"count": 2, "retired": true}, "axe": null}, "first": [{"id": "bow"}]}})",
                                            "save");
    // Must stay below json: it is built from that member and goes on referring to it.
    SerializationInfo info{json};
};

}

TEST_F(Saved, MissingNumbersAndTextsGetTheirDefault) {
    EXPECT_EQ(tryGetInt32(info, "version", 0), 7);
    EXPECT_EQ(tryGetString(info, "name", ""), "Kay");
    // A null is not a missing key: it reads as 0 and not as the given default 2, and nothing is
    // logged.
    EXPECT_EQ(tryGetDouble(info, "none", 2), 0);
    EXPECT_EQ(log.count(), 0);
    EXPECT_EQ(tryGetByte(info, "age", 9), 9);
    EXPECT_EQ(log.lines().at(0).level, "log");
    EXPECT_EQ(log.lines().at(0).text, "SerializationException: age");
}

TEST_F(Saved, WhatCannotBeReadThrowsAndChangesNothing) {
    EXPECT_THROW(tryGetInt32(info, "word", 0), FormatException);
    List<int> numbers{1};
    // The entries are objects, so reading fails at the first one; the list must still hold its old
    // 1.
    EXPECT_THROW(tryGetList(info, "stocks", numbers), FormatException);
    EXPECT_EQ(numbers, List<int>{1});
    EXPECT_EQ(log.count(), 0);
}

TEST_F(Saved, Collections) {
    List<Stock> stocks;
    tryGetList(info, "stocks", stocks);
    EXPECT_EQ(stocks.at(0).count, 1);
    EXPECT_EQ(stocks.at(0).note, std::nullopt);
    EXPECT_EQ(stocks.at(1).count, 4);
    EXPECT_EQ(stocks.at(1).note, "new");
    std::set<int> steps;
    tryGetHashSetFromArray(info, "steps", steps);
    EXPECT_EQ(steps, (std::set<int>{3, 5}));
    // The list holds two stocks at this point, which shows that a null empties it.
    tryGetList(info, "none", stocks);
    EXPECT_TRUE(stocks.empty());
    EXPECT_EQ(log.count(), 0);

    List<std::string> gears;
    tryGetArray(info, "gears", gears, {"bow"}, "TeamData");
    EXPECT_EQ(gears, List<std::string>{"bow"});
    // The set still holds 3 and 5, so a missing key clears it. No owner name is given, hence the
    // bare dot before the key in the log.
    tryGetHashSetFromArray(info, "claimedProgresses", steps);
    EXPECT_TRUE(steps.empty());
    // "version" is the number 7 and no list; this is logged as a mismatch instead of thrown, and
    // the old "bow" is dropped.
    tryGetList(info, "version", gears, "TeamData");
    EXPECT_TRUE(gears.empty());

    auto lines = log.lines();
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(lines[0].level, "warning");
    EXPECT_TRUE(lines[0].text.starts_with("traceId TeamData.gears: T SerializationException : "))
        << lines[0].text;
    EXPECT_EQ(lines[1].level, "error");
    EXPECT_NE(lines[1].text.find("traceId .claimedProgresses: T"), std::string::npos) << lines[1].text;
    EXPECT_TRUE(lines[2].text.ends_with("Type Mismatch")) << lines[2].text;
}

TEST_F(Saved, RecordsOfOtherVersionsAreReadAtAnyDepth) {
    Shop shop;
    tryGetStructValue(info, "shop", shop, {});
    EXPECT_EQ(shop.byName.get("bow").count, 2);
    // A null record inside a map becomes a Stock with its defaults, so the key is kept.
    EXPECT_EQ(shop.byName.get("axe").count, 1);
    ASSERT_EQ(shop.first.size(), 1u);
    EXPECT_EQ(shop.first[0].id, "bow");
    EXPECT_EQ(shop.first[0].count, 1);  // nothing of what a new shop begins with
}

TEST_F(Saved, RecordsReadThemselves) {
    House house;
    tryGetStructValue(info, "house", house, {});
    EXPECT_EQ(house.stocks.at(0).id, "axe");
    EXPECT_EQ(log.count(), 0);
    tryGetStructValue(info, "barn", house, {}, "ShopData");
    EXPECT_TRUE(house.stocks.empty());
    EXPECT_TRUE(log.has("traceId ShopData.barn"));
}

namespace {

// Older saves counted in tens.
struct Pile {
    int count = 0;
    Pile() = default;
    // Reads "amount" and multiplies, so 2 becomes 20. Since fields() knows just "count", a 20
    // proves that the constructor was used.
    explicit Pile(const SerializationInfo& info) : count(10 * tryGetInt32(info, "amount", 0)) {}
    void fields(runtime::FieldList& f) { f("count", count); }
};
struct Cellar {
    Pile pile;
    List<Ptr<Pile>> piles;
    // Both this and the gift start filled, so that a null in the save is seen to empty them.
    std::optional<int> limit = 5;
    Ptr<Stock> gift = makePtr<Stock>();
    void fields(runtime::FieldList& f) { f("pile", pile)("piles", piles)("limit", limit)("gift", gift); }
};

static_assert(!std::is_constructible_v<SerializationInfo, runtime::Json>, "it would outlive a temporary");

}

TEST(SavedRecords, FollowTheirRulesAtAnyDepth) {
    auto json = runtime::parseJson(
        R"({"cellar": {"pile": {"amount": 2}, "piles": [{"amount": 3}], "limit": null, "gift": null}})",
        "save");
    Cellar cellar;
    SerializationInfo(json).read("cellar", cellar);
    EXPECT_EQ(cellar.pile.count, 20);
    EXPECT_EQ(cellar.piles[0]->count, 30);
    EXPECT_FALSE(cellar.limit);
    EXPECT_FALSE(cellar.gift);
}
