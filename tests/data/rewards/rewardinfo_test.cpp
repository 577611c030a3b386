/*
 * A reward has a text form, a JSON form and a binary form, and the tests convert between them to
 * see that nothing is lost and that malformed input is refused. Below that they cover the typed
 * parameter lists which hold a reward's numbers and strings. Reward records use the same kind of
 * lists, and the last tests add them up where they describe the same thing.
 */
#include "data/rewards/rewardinfo.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "data/rewards/rewardrecord.h"

namespace Tavik {

using enum ProductRewardCommandType;
using ParamType = ProductRewardParamType;

TEST(RewardInfo, IsWrittenAsOneText) {
    // Neither the case of the command nor spaces matter, and a parameter that is not given reads
    // as 0.
    auto reward = RewardInfo::fromText("giveGear( Gloves1, grade=20, weight=5 )").value();
    EXPECT_EQ(reward.rewardType, GiveGear);
    EXPECT_EQ(reward.getItemId(), "Gloves1");
    EXPECT_EQ(reward.getGrade(), 20);
    EXPECT_EQ(reward.getWeight(), 5);
    EXPECT_EQ(reward.getQuantity(), 0);
    for (auto text :
         {"GiveGear(Gloves1, grade=20, weight=5)", "GiveAccountExp(quantity=-3)", "GiveLifetimePrivilege",
          "GiveExtraPatrolEarningForDays(card, percentageBase10000=500, days=7)"})
        EXPECT_EQ(RewardInfo::fromText(text).value().toText(), text);
    // Refused are, in turn, an unknown command, a grade that is no number, an unknown parameter
    // and a missing parenthesis.
    for (auto text :
         {"GiveLuck(1)", "GiveGear(Gloves1, grade=high)", "GiveGear(Gloves1, colour=3)", "GiveGear("})
        EXPECT_FALSE(RewardInfo::fromText(text)) << text;
}

TEST(RewardInfo, IsAlsoReadFromItsMembers) {
    auto json = runtime::parseJson(R"({"rewardType": "GiveItem",
        "paramBlockInt": {"values": [{"value": 5, "type": "QuantityInt"}]}})",
                                   "test");
    EXPECT_EQ(runtime::fromJson<RewardInfo>(json, "test").toText(), "GiveItem(quantity=5)");
    // From JSON an unknown command throws, where fromText just returns nothing.
    EXPECT_THROW(runtime::fromJson<RewardInfo>("GiveLuck", "test"), FormatException);
}

// Tables compiled elsewhere hold rewards with fewer members and lists that are absent.
TEST(RewardInfo, KeepsItsPlaceInFiles) {
    Bytes bytes = {3, 1, 0,                                              // GiveCurrency
                   1, 1, 0, 0, 0, 100, 0,    0,    0,    1,    0, 0, 0,  // 100, QuantityInt
                   1, 1, 0, 0, 0, 2,   0xFE, 0xFF, 0xFF, 0xFF, 1, 0, 0, 0, 'x', 5, 0, 0, 0};
    BinaryRecordSerializer serializer;
    auto reward = serializer.deserialize<RewardInfo>(bytes);
    EXPECT_EQ(reward.toText(), "GiveCurrency(x, quantity=100)");
    // Writing must give back the very same bytes, so a change in the order or width of members
    // fails here.
    EXPECT_EQ(serializer.serialize(reward), bytes);

    EXPECT_EQ(serializer.deserialize<RewardInfo>(Bytes{1, 12, 0}).toText(), "GiveAccountExp");
    auto absentList = serializer.deserialize<RewardInfo>(Bytes{2, 12, 0, 1, 0xFF, 0xFF, 0xFF, 0xFF});
    EXPECT_EQ(absentList.getQuantity(), 0);
    EXPECT_FALSE(serializer.deserialize<Info<RewardInfo>>(Bytes{255}));
    EXPECT_THROW(serializer.deserialize<RewardInfo>(Bytes{4, 12, 0}), SerializationException);
}

TEST(RewardParamArray, FindsAndReplacesTheFirstOfAType) {
    RewardParamArray<int> numbers{
        {{7, ParamType::None}, {1, ParamType::QuantityInt}, {2, ParamType::QuantityInt}}};
    // None cannot be looked up: reading it gives 0 although the first entry has it, and setting it
    // changes nothing, so the 7 is still there below.
    EXPECT_EQ(numbers.get(ParamType::None), 0);
    EXPECT_EQ(numbers.set(ParamType::None, 5).values.size(), 3u);
    EXPECT_EQ(numbers.get(ParamType::QuantityInt), 1);
    // QuantityInt is present, so its first entry is replaced and the second is left alone.
    // GradeInt is absent and goes to the end. The calls can be chained because set returns the
    // list itself.
    numbers.set(ParamType::QuantityInt, 9).set(ParamType::GradeInt, 10);
    EXPECT_EQ(numbers, (RewardParamArray<int>{{{7, ParamType::None},
                                               {9, ParamType::QuantityInt},
                                               {2, ParamType::QuantityInt},
                                               {10, ParamType::GradeInt}}}));
    int value = 3;
    EXPECT_FALSE(numbers.tryGetValue(ParamType::DaysInt, value));
    // A failed search overwrites the 3 with 0, so a caller cannot keep a default in the variable.
    EXPECT_EQ(value, 0);
}

TEST(RewardRecord, AddsUpWhatIsTheSame) {
    List<RewardRecord> all;
    for (auto& record : {RewardRecord("a", GiveGear, 1, 10, 1), RewardRecord("a", GiveGear, 2, 20, 1),
                         RewardRecord("a", GiveGear, 3, 10, 2), RewardRecord("a", GiveGear, 4, 10, 1),
                         RewardRecord(" ", GiveAccountExp, 5, 0, 0), RewardRecord(GiveAccountExp, 6)})
        RewardRecord::addRecordToList(all, record);
    // Records are added only if everything but the count agrees: 1 + 4 = 5 for the first. A blank
    // id is the same as none, which makes 5 + 6 = 11.
    EXPECT_EQ(ListExtension::map(all, [](auto& record) { return record.count(); }), (List<int>{5, 2, 3, 11}));
    EXPECT_TRUE(all[3].paramBlockString.values.empty());

    auto gold = RewardRecord::createCurrencyRewardRecord(GameConfig::CurrencyKey::Type::SoftCurrency, 50);
    // Equality leaves out the count, 50 against 1 here, so the count is checked separately.
    EXPECT_EQ(gold, RewardRecord("SoftCurrency", GiveCurrency, 1, 10, 1));
    EXPECT_EQ(gold.count(), 50);
}

TEST(RewardRecord, ASumStopsAtTheLargestCount) {
    List<RewardRecord> all;
    for (int i = 0; i < 2; ++i)
        RewardRecord::addRecordToList(all, {ProductRewardCommandType::GiveCurrency, 2'000'000'000});
    // The sum of 4'000'000'000 does not fit into 32 bits with a sign, and must stop at the limit
    // in place of turning negative.
    EXPECT_EQ(all[0].count(), INT32_MAX);
}

}
