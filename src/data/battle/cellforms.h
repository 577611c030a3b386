#pragma once
// The small languages inside of table cells: what skills, monsters and events are given beside their numbers.
// Each answers what is wrong with a cell, or nothing. Ids are looked up in the tables that have loaded.
#include "battle/skills/dynamicskillaction.h"
#include "battle/skills/dynamicskillcondition.h"
#include "data/battle/stagetimeline.h"

namespace Tavik::cells {

std::string faultIn(const DynamicSkillCondition& condition);
std::string faultIn(const DynamicSkillAction& action);
std::string faultInHitBox(const std::string& command);
std::string faultInMovement(const List<std::string>& movement);
std::string faultInOptions(const StageEventInfo& event);
std::string faultInMaterialDrops(const List<std::string>& drops);

}
