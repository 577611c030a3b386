#pragma once
// What the running battle has brought so far: gold, kills, rewards, and the damage of each weapon.
#include <map>

#include "data/records/hiteffect.h"
#include "data/rewards/rewardrecord.h"
#include "reactive/event.h"

namespace Tavik {

struct DungeonResult;

class DungeonRecorder {
public:
    struct Counter {
        std::int32_t gold = 0;  // picked up
        std::int32_t killGold = 0;
        std::uint32_t killCount = 0;  // bosses among them
        std::uint32_t bossKillCount = 0;
        std::int32_t gemSpendCount = 0;

        std::int32_t totalGold() const { return gold + killGold; }
    };

    static DungeonRecorder& instance();
    Counter currentCounter() const { return _counter; }
    void clearData();

    void addGold(int amt);
    void addKillGold();
    // By chance, and the more seldom the more there is already.
    void tryAddKillGold();
    void addKillCount(std::uint32_t count);
    void addBossKillCount(std::uint32_t count);
    void addGemSpendCount(int gemCost) { _counter.gemSpendCount += gemCost; }

    void updateDamageStat(const HitChannel& hitChannel, float addDamage);
    float getDamageStat(std::string_view weaponId) const;

    OrderedMap<std::string, RewardRecord> rewardsRecord;  // by item and grade
    void addRewards(const Rewards& rewardInfos);
    void addReward(const RewardInfo& rewardInfo);
    void addReward(const std::string& itemId, ProductRewardCommandType rewardType, int add, int grade);

    // These tell the totals that have changed, once for each call of `boardCastUpdate`.
    VoEvent<int> dungeonGoldChanged;
    VoEvent<std::uint32_t> dungeonKillChanged;
    void boardCastUpdate();

    // Of the running battle, after so many seconds of its stage; for the run around it to call. Experience
    // and essence are the part of the stage's that this time is of the time until its last event.
    Ptr<DungeonResult> getDungeonResult(float time, bool isVictory) const;

private:
    Counter _counter;
    bool _hasGoldChanged = false, _hasKillCountChanged = false;
    std::map<std::string_view, float> _weaponDamageStat;  // by the id of the channel
};

}
