#pragma once
// What is asked of a reward wherever it stands: in a box, a product or a mission.
#include "data/rewards/rewardinfo.h"
#include "data/table/compiler/tablechecks.h"

namespace Tavik::RewardChecks {

inline constexpr const char* ABOVE_0 = "a number above 0 expected";

void isCurrency(const std::string& name, const Place& at);
void isEnergy(const std::string& name, const Place& at);
template <class TRow> void isRow(const std::string& id, const Place& at) { at.requireRow<TRow>(id); }
// Everything in the box can be drawn.
void requireDraws(const std::string& boxId, const Place& at);

// Each of them can be given.
void checkRewards(const Rewards& rewards, const Place& at);
// The same, and there is at least one.
void requireRewards(const Rewards& rewards, const Place& at);

// Whether one of them is of that type and, unless `id` is empty, of that id.
bool gives(const Rewards& rewards, ProductRewardCommandType type, std::string_view id);

}
