#pragma once
// The small languages inside of table cells: what skills, monsters and events are given beside their numbers.
// Each answers what is wrong with a cell, or nothing. Ids are looked up in the tables that have loaded.
#include "data/battle/stages/stagetimeline.h"
#include "data/records/dynamicskillaction.h"
#include "data/records/dynamicskillcondition.h"

namespace Tavik::cells {

std::string faultIn(const DynamicSkillCondition& condition);
std::string faultIn(const DynamicSkillAction& action);
std::string faultInHitBox(const std::string& command);
std::string faultInMovement(const List<std::string>& movement);
std::string faultInOptions(const StageEventInfo& event);
std::string faultInMaterialDrops(const List<std::string>& drops);

}
