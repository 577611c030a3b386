#pragma once
// What each type of reward does. For the reward dispatcher.
#include "data/rewards/rewardrecord.h"

namespace Tavik {

struct PatrolYield;

class Granter {
public:
    // Adds a line to `granted` for whatever it gives.
    explicit Granter(List<RewardRecord>& granted) : _granted(granted) {}

    // Whether all of it could be granted. What cannot is logged.
    bool grant(const RewardInfo& reward);
    bool grantAll(const Rewards& rewards);
    void grantPatrol(const PatrolYield& yield);

private:
    bool giveCurrency(const std::string& name, int count);
    bool giveCharacter(const std::string& cardId, int count, int grade);
    bool giveGear(const std::string& gearId, int count, int grade);
    bool giveItem(const std::string& itemId, int count);
    bool giveFromBox(const std::string& boxId, std::optional<int> draws);  // without draws: all of it
    bool giveFromGroup(const std::string& groupId, int draws);
    bool giveRandomBlueprints(int count);
    bool givePatrolGold(int hours);
    bool giveSubscription(const std::string& subsId);
    bool giveAccountExp(int count);
    bool giveEnergy(const std::string& name, int count);
    bool giveForDays(const RewardInfo& reward);
    void note(const std::string& itemId, ProductRewardCommandType type, int count, int grade = 10);

    List<RewardRecord>& _granted;
    int _depth = 0;  // of boxes in boxes
    bool _isEndless = false;
};

}
