/*
 * Builds and merges records of handed-out rewards. Equality, hash and merging work together:
 * addRecordToList finds its partner through operator==, which leaves the count out, so that
 * amounts of the same thing add up in one entry.
 */
#include "data/rewards/rewardrecord.h"

#include <algorithm>

#include "core/extensions.h"
#include "core/serializationwriter.h"
#include "data/table/commandstringutil.h"

namespace Tavik {

using ParamType = ProductRewardParamType;

RewardRecord::RewardRecord(ProductRewardCommandType rewardType, int count) : rewardType(rewardType) {
    // Only the quantity is set, so grade() and level() read as 0.
    setCount(count);
}

RewardRecord::RewardRecord(const std::string& itemId, ProductRewardCommandType rewardType, int count,
                           int grade, int level)
    : rewardType(rewardType),
      paramBlockInt{
          {{count, ParamType::QuantityInt}, {grade, ParamType::GradeInt}, {level, ParamType::DaysInt}}} {
    if (!StringExtension::isNullOrWhiteSpace(itemId)) paramBlockString.set(ParamType::ItemIdString, itemId);
}

RewardRecord RewardRecord::createCurrencyRewardRecord(GameConfig::CurrencyKey::Type currencyKey, int count) {
    // The fixed grade and level make records of the same currency equal, so they merge.
    return {EnumStringUtil::get(currencyKey), ProductRewardCommandType::GiveCurrency, count, 10, 1};
}

bool RewardRecord::operator==(const RewardRecord& other) const {
    return itemId() == other.itemId() && rewardType == other.rewardType && grade() == other.grade() &&
           level() == other.level();
}
std::size_t RewardRecord::hash() const {
    // Grade and level are left out, which costs only collisions: equal records still hash alike.
    return std::hash<std::string>()(itemId()) ^ static_cast<std::size_t>(rewardType);
}

void RewardRecord::addRecordToList(List<RewardRecord>& rewardRecords, RewardRecord newRecord) {
    auto found = std::ranges::find(rewardRecords, newRecord);
    if (found == rewardRecords.end()) return rewardRecords.push_back(std::move(newRecord));
    // Summed in 64 bits, then clamped: 2000000000 twice gives 2147483647 instead of overflowing.
    std::int64_t sum = std::int64_t{newRecord.count()} + found->count();
    newRecord.setCount(static_cast<int>(std::clamp<std::int64_t>(sum, INT32_MIN, INT32_MAX)));
    *found = std::move(newRecord);
}

void RewardRecord::GetObjectData(SerializationWriter& w) const {
    w.fieldsOf(*this).orNull("itemId", itemId())("count", count())("grade", grade())("level", level());
}

}
