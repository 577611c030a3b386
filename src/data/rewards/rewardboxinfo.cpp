/*
 * Draws random rewards and works out the chances shown for them. A draw from a group picks a box
 * by weight and lets that box pick a reward by weight. The rate tables follow the same two steps:
 * a reward's share of its box is multiplied by the box's share of the group, then summed up by
 * grade and item id.
 */
#include "data/rewards/rewardboxinfo.h"

#include <algorithm>

#include "runtime/names.h"

namespace Tavik {

using RateGroup = RewardGroupInfo::GachaRateGroup;

// A draw that yields nothing still adds an empty entry, so the list has one entry for each draw.
static Rewards draw(const auto& from, int count) {
    Rewards rewards;
    for (int i = 0; i < count; ++i) rewards.push_back(from.getReward());
    return rewards;
}

// --- groups

Info<RewardInfo> RewardGroupInfo::getReward() const {
    auto drawn = ListExtensions::weightedRandom(rewardBoxes, [](auto& box) { return box.weight; });
    if (drawn.boxId.empty()) return {};
    auto& box = RewardBoxInfo::manager().get(drawn.boxId);
    return box ? box->getReward() : Info<RewardInfo>();
}
Rewards RewardGroupInfo::getRewards(int count) const { return draw(*this, count); }

List<Info<RewardBoxInfo>> RewardGroupInfo::getAllRewardBoxInfos() const {
    return ListExtension::map(rewardBoxes,
                              [](auto& group) { return RewardBoxInfo::manager().get(group.boxId); });
}

// The reward must not be empty. The same item from several boxes becomes one entry: 0.2 and then
// 0.1 give 0.3.
void RateGroup::tryAddRate(const Info<RewardInfo>& rewardInfo, float rate) {
    auto& entry = name_Rate_Dict.obtain(rewardInfo->getItemId());
    if (!entry.info) entry.info = rewardInfo;
    entry.rate += rate;
}

void RewardGroupInfo::addDropRateGroup(const List<std::pair<Info<RewardInfo>, float>>& ratios,
                                       float groupDropRate, RateGroups& grade_rateInfo_dict) {
    for (auto& [reward, ratio] : ratios) {
        auto& group = grade_rateInfo_dict.obtain(reward->getGrade());
        group.grade = reward->getGrade();
        group.groupRate += ratio * groupDropRate;
        group.tryAddRate(reward, ratio * groupDropRate);
    }
}

// With box weights 3 and 1, a reward that holds half of the first box gets 0.5 * 0.75 = 0.375. The
// weight of a missing box stays in the total, so the chances then add up to less than 1.
List<RateGroup> RewardGroupInfo::getRewardItemDropRateGroupByGrade() const {
    float total = 0;
    for (auto& box : rewardBoxes) total += box.weight;

    RateGroups groups;
    for (auto& [boxId, weight] : rewardBoxes)
        if (auto& box = RewardBoxInfo::manager().get(boxId); box && total > 0)
            addDropRateGroup(box->getDropRatio(), weight / total, groups);
    List<RateGroup> byGrade = groups.values();
    std::ranges::sort(byGrade, std::greater(), &RateGroup::grade);
    return byGrade;
}

// --- boxes

static int weightOf(const Info<RewardInfo>& reward) { return reward ? reward->getWeight() : 0; }

Info<RewardInfo> RewardBoxInfo::getReward() const {
    return ListExtensions::weightedRandom(rewardInfos, [](auto& reward) { return float(weightOf(reward)); });
}
Rewards RewardBoxInfo::getRewards(int count) const { return draw(*this, count); }

List<std::pair<Info<RewardInfo>, float>> RewardBoxInfo::getDropRatio() const {
    // 64 bits, as the sum of many int weights could overflow an int.
    std::int64_t total = 0;
    for (auto& reward : rewardInfos) total += weightOf(reward);

    List<std::pair<Info<RewardInfo>, float>> ratios;
    for (auto& reward : rewardInfos)
        if (reward) ratios.emplace_back(reward, total > 0 ? float(weightOf(reward)) / float(total) : 0);
    return ratios;
}

List<RateGroup> RewardBoxInfo::getDropRateGroups() const {
    RewardGroupInfo::RateGroups groups;
    RewardGroupInfo::addDropRateGroup(getDropRatio(), 1, groups);
    return groups.values();
}

// For 2.5 the whole part is 2 and the fraction 0.5, so a number between 0 and 2 is drawn, which is
// at most 1 half of the time. A negative rate or NaN gives 0.
int RewardBoxInfo::getDropCountByDropRate(float dropRate) {
    int whole = dropRate >= 1 ? MathExtension::floorToInt(dropRate) : 0;
    float fraction = dropRate - float(whole);
    if (!(fraction > 0)) return whole;
    return whole + (Random::range(0.0f, 1 / fraction) <= 1);
}

}
