/*
 * Works out the number that a stat ends up with. A modifier only adds to one of three sums in the
 * stat, so finalValue is out of date until computeFinalValue runs, by itself or through
 * setBaseValue.
 */
#include "data/records/unitstat.h"

namespace Tavik {

void UnitStat::setBaseValue(float value) {
    baseValue = value;
    computeFinalValue();
}

void UnitStat::computeFinalValue() {
    // Base 100 with sums of 20 flat, 0.5 on the base and 0.1 on the whole gives (20 + 150) * 1.1 =
    // 187.
    finalValue = (sumOfBaseAddValue + baseValue * (sumOfBaseMulPercent + 1)) * (sumOfBaseAddPercent + 1);
}

// A fresh stat of the same type replaces this one, so the sums are 0 and the final value equals
// the base.
void UnitStat::resetMultipliers() { *this = UnitStat(propertyType, baseValue); }

Ptr<UnitStat::Modifier> UnitStat::Modifier::create(PropertyType modifyStatType, ApplyType applyType,
                                                   float applyValue, float) {
    if (applyType == ApplyType::Unknown || !enumDefined(applyType)) {
        LogUtil::logError(formatText("Stat Modifier {0} Invalid ApplyType {1}, apply Value {2}",
                                     modifyStatType, int(applyType), applyValue));
        return nullptr;
    }
    auto modifier = makePtr<Modifier>();
    modifier->modifyStatType = modifyStatType;
    modifier->applyType = applyType;
    modifier->applyValue = applyValue;
    return modifier;
}

void UnitStat::Modifier::applyModifier(UnitStat& target) const {
    if (applyType == ApplyType::FlatAdd) target.sumOfBaseAddValue += applyValue;
    if (applyType == ApplyType::PercentAdd) target.sumOfBaseAddPercent += applyValue;
    if (applyType == ApplyType::PercentMult) target.sumOfBaseMulPercent += applyValue;
}

std::string UnitStat::Modifier::toText() const {
    return formatText("{0},{1},{2}", modifyStatType, applyType, applyValue);
}

}
