#pragma once
// Random rewards: boxes of rewards with weights, and groups of such boxes. The rate tables tell the player
// how likely each reward is.
#include "data/config/gamestyle.h"
#include "data/rewards/rewardinfo.h"

namespace Tavik {

struct RewardBoxInfo;

// One entry of a group.
struct RewardGroup {
    std::string boxId;
    float weight = 0;
    void fields(FieldList& f) { f("boxId", boxId)("weight", weight); }
};

struct RewardGroupInfo : ConfigInfo<std::string, RewardGroupInfo> {
    static constexpr std::string_view DATA_PREFIX = "RewardGroupInfo";
    std::string groupId;
    List<RewardGroup> rewardBoxes;

    // Draws a box, then a reward from it. None when the group or the box has nothing to give.
    Info<RewardInfo> getReward() const;
    Rewards getRewards(int count) const;
    List<Info<RewardBoxInfo>> getAllRewardBoxInfos() const;  // with an empty entry for a missing box

    // All rewards of one grade, with the chance of each. Chances are fractions of 1.
    struct GachaRateGroup {
        struct GachaRate {
            Info<RewardInfo> info;  // the first with this id
            float rate = 0;
        };
        int grade = 0;
        float groupRate = 0;
        OrderedMap<std::string, GachaRate> name_Rate_Dict;  // by item id

        void tryAddRate(const Info<RewardInfo>& rewardInfo, float rate);
    };
    using RateGroups = OrderedMap<int, GachaRateGroup>;  // by grade

    List<GachaRateGroup> getRewardItemDropRateGroupByGrade() const;  // the highest grade first
    // Adds the rewards of a box from which `groupDropRate` of all draws come.
    static void addDropRateGroup(const List<std::pair<Info<RewardInfo>, float>>& ratios, float groupDropRate,
                                 RateGroups& grade_rateInfo_dict);

    const std::string& _key() const { return groupId; }
    void fields(FieldList& f) { f("groupId", groupId)("rewardBoxes", rewardBoxes); }
};

struct RewardBoxInfo : ConfigInfo<std::string, RewardBoxInfo> {
    static constexpr std::string_view DATA_PREFIX = "Reward/RewardBoxInfo";
    std::string boxId, iconPath;
    GameStyle::ColorState colorState{};
    Rewards rewardInfos;  // the parameter WeightInt is the weight

    Info<RewardInfo> getReward() const;   // none when nothing in the box weighs anything
    Rewards getRewards(int count) const;  // so many draws
    List<std::pair<Info<RewardInfo>, float>> getDropRatio() const;    // in the order of the box
    List<RewardGroupInfo::GachaRateGroup> getDropRateGroups() const;  // in the order of the grades in it

    // How often to draw for a chance: 2.5 gives 2 or 3, each half of the time.
    static int getDropCountByDropRate(float dropRate);

    const std::string& _key() const { return boxId; }
    void fields(FieldList& f) {
        f("boxId", boxId)("iconPath", iconPath)("colorState", colorState)("rewardInfos", rewardInfos);
    }
};

}
