/*
 * Drives older table records through their two lives: as loaded tables searched by key, and as
 * JSON that must come out of the binary form unchanged. The table tests fill a record type's
 * shared manager first and query it afterwards, so loading has to precede each lookup that expects
 * a row. The round trip needs no table; it passes single records through a serializer of its own.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/older/assetbundleinfo.h"
#include "data/older/controllers/controllerinfos.h"
#include "data/older/tutorialinfo.h"
#include "data/table/loadtable.h"

using namespace ZephGameEngine;
using runtime::LogCapture;

TEST(TutorialInfo, IsFoundByTypeAndStep) {
    LogCapture log;
    Tavik::loadTable<TutorialInfo>(R"([
        {"type": "main", "id": "step_1", "rewards": ["gold"], "isSkippable": true},
        {"type": "main", "id": "step_2"}])");
    auto& table = TutorialInfo::manager();
    auto step = table.get({"main", "step_1"});
    EXPECT_EQ(step->rewards, List<std::string>{"gold"});
    EXPECT_TRUE(step->isSkippable);
    EXPECT_FALSE(step->isRestore);
    // The key is a pair, not its joined text: "main_step" with "1" joins to the same main_step_1
    // as "main" with "step_1", yet it finds no row. The log shows just the joined form.
    EXPECT_FALSE(table.get({"main_step", "1"}));
    EXPECT_TRUE(log.has(": main_step_1"));

    // Reading a key from text keeps the first two parts between underscores, so the trailing "1"
    // is dropped. A step id that itself holds an underscore therefore does not survive the way
    // through text, and text without any underscore gives no key.
    EXPECT_EQ(TutorialInfoKey::fromText("main_step_1"), (TutorialInfoKey{"main", "step"}));
    EXPECT_FALSE(TutorialInfoKey::fromText("main"));
}

TEST(AssetBundleInfo, ListsWhatAllPlatformsNeedAndThenTheRest) {
    Tavik::resetTable<AssetBundleInfo>();
    auto& table = AssetBundleInfo::manager();
    EXPECT_TRUE(table.getAlwaysCachedBundles("linux").empty());

    List<Tavik::Info<AssetBundleInfo>> rows;
    for (auto& [key, values] : {std::pair<std::string, List<std::string>>{"minRequiredBundles", {"a", "b"}},
                                {"minRequiredBundles_linux", {"b", "c"}},
                                {"minRequiredBundles_other", {}}}) {
        auto row = makePtr<AssetBundleInfo>();
        row->key = key;
        row->values = values;
        rows.push_back(row);
    }
    table.setInfos(std::move(rows));
    // The common list comes first and the platform's own list follows. Duplicates stay: "b" stands
    // in both rows and so appears twice.
    const List<std::string> expected{"a", "b", "b", "c"};
    EXPECT_EQ(table.getMinRequiredBundles("linux"), expected);
    EXPECT_EQ(table.getMinRequiredBundles("other"), expected);  // the first platform counts
}

// JSON to the binary form to JSON; every member has a value of its own.
template <class T> static void expectRoundTrip(const char* text) {
    auto json = runtime::parseJson(text, "record");
    Tavik::BinaryRecordSerializer serializer;
    // Two records are involved, the one read from JSON and the one rebuilt from bytes. Comparing
    // parsed JSON instead of text keeps spacing out of the result.
    auto value = serializer.deserialize<T>(serializer.serialize(runtime::fromJson<T>(json, "record")));
    EXPECT_EQ(runtime::toJson<T>(value), json);
}

TEST(ControllerInfos, KeepAllTheirMembersInFiles) {
    expectRoundTrip<ZephCurrencyInfo>(R"({"templateId": "gold"})");
    expectRoundTrip<ZephEnergyInfo>(R"({"id": "stamina", "regenTime": 60000, "maxCap": 5})");
    expectRoundTrip<ZephDailyLoginRewardInfo>(
        R"({"calendarId": "c", "looping": true, "dayInfo": [{"day": 1, "rewards": ["a"]}], "index": 2})");
    expectRoundTrip<ZephDailyRewardTierInfo>(
        R"({"tier": 1, "costs": ["a"], "rewards": ["b", "c"], "extraData": {"icon": "chest"}})");
    expectRoundTrip<TimedProductInfo>(R"({"id": "sale", "catalogId": "gems"})");
    expectRoundTrip<DailyProductCostInfo>(R"({"index": 3, "costs": ["a"], "rewards": ["b"]})");
    expectRoundTrip<TutorialInfo>(
        R"({"type": "main", "id": "1", "rewards": ["a"], "isRestore": true, "isSkippable": true})");
    expectRoundTrip<AssetInfo>(R"({"key": "AudioSetting", "values": ["mixer"]})");
}
