#pragma once
// How a battle ended and what it brought. The save keeps it until the main menu has paid it out.
#include "data/rewards/rewardrecord.h"

namespace Tavik {

class SerializationInfo;
struct DungeonPlayerStatParam;

struct DungeonResult {
    using Rewards = OrderedMap<std::string, RewardRecord>;  // by item id and grade: "blueprint_chip_10"

    std::string stageId;
    std::int32_t chapterId = 0;
    bool isVictory = false;
    std::uint32_t killCounter = 0, bossKillCounter = 0;  // bosses count in both
    std::int32_t dungeonCharacterLevel = 0;              // of the main character, at the end
    std::int32_t playerExp = 0;
    std::int32_t gemSpendAmount = 0;  // on second lives
    float survivedTime = 0;           // in seconds
    std::int32_t goldAmount = 0, essenceAmount = 0;
    Ptr<Rewards> rewards;  // may be none
    // Who dealt how much damage. Not saved: the battle fills it in for its last screen.
    Ptr<DungeonPlayerStatParam> playerDamageStatParam;
    void storePlayerDamageStat();  // for the run alone to call

    DungeonResult() = default;
    DungeonResult(std::string stageId, int chapterId, bool isVictory, std::uint32_t killCounter,
                  std::uint32_t bossKillCounter, int playerExp, int essenceAmount, float survivedTime,
                  int goldAmount, Ptr<Rewards> rewards, int dungeonCharacterLevel, int gemSpendAmount);
    // Takes what can be read, and logs the rest.
    explicit DungeonResult(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    // Both tell what they have added.
    List<RewardRecord> doubleBlueprintsRewards();
    List<RewardRecord> doubleAdRewards();  // blueprints, gold and essence
};

}
