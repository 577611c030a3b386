/*
 * Reads a skill action's parameters as a stat change and makes a lasting modifier of it.
 */
#include "data/records/statchange.h"

#include "data/table/commandstringutil.h"

namespace Tavik {

StatChange StatChange::parse(const DynamicSkillAction& action, std::string_view skillId) {
    using Stat = UnitStat::PropertyType;
    using Apply = UnitStat::Modifier::ApplyType;
    if (!CommandStringUtil::checkParam(action.param, 3, action.type, skillId)) return {};
    // Each parameter falls back on its own: an unreadable value becomes 0 while the stat and the
    // way to apply it are kept.
    return {CommandStringUtil::tryParseEnum<Stat>(action.param[0], skillId).value_or(Stat::None),
            CommandStringUtil::tryParseEnum<Apply>(action.param[1], skillId).value_or(Apply::Unknown),
            CommandStringUtil::tryParsePercent(action.param[2]).value_or(0)};
}

Ptr<UnitStat::Modifier> StatChange::getModifier() const {
    return UnitStat::Modifier::create(propertyType, applyType, applyValue, /*lifeTime=*/-1);
}

}
