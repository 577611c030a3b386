#pragma once
// A reward as services hand it out, add it up and show it.
#include "data/config/gameconfig.h"
#include "data/rewards/rewardinfo.h"

namespace Tavik {

class SerializationWriter;

struct RewardRecord {
    ProductRewardCommandType rewardType{};
    RewardParamArray<std::int32_t> paramBlockInt;
    RewardParamArray<std::string> paramBlockString;

    RewardRecord() = default;
    RewardRecord(ProductRewardCommandType rewardType, int count);
    // A blank id counts as none.
    RewardRecord(const std::string& itemId, ProductRewardCommandType rewardType, int count, int grade,
                 int level);
    static RewardRecord createCurrencyRewardRecord(GameConfig::CurrencyKey::Type currencyKey, int count);

    const std::string& itemId() const { return paramBlockString.get(ProductRewardParamType::ItemIdString); }
    int count() const { return paramBlockInt.get(ProductRewardParamType::QuantityInt); }
    int grade() const { return paramBlockInt.get(ProductRewardParamType::GradeInt); }
    int level() const { return paramBlockInt.get(ProductRewardParamType::DaysInt); }
    void setCount(int newCount) { paramBlockInt.set(ProductRewardParamType::QuantityInt, newCount); }

    // Records of the same thing are equal, however much of it they give.
    bool operator==(const RewardRecord& other) const;
    std::size_t hash() const;

    // Adds the count to that of an equal record, or appends the record.
    static void addRecordToList(List<RewardRecord>& rewardRecords, RewardRecord newRecord);

    void fields(FieldList& f) {
        f("rewardType", rewardType)("paramBlockInt", paramBlockInt)("paramBlockString", paramBlockString);
    }
    void GetObjectData(SerializationWriter& w) const;
};

}
