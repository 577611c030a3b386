/*
 * Moves the outcome of a battle into the save and back, and doubles its rewards. Reading is
 * forgiving: a damaged field costs as little of the result as possible, so that the rest can still
 * be paid. The doubling methods change the result in place and return the added part.
 */
#include "mainbase/adventure/dungeonresult.h"

#include "core/serializationinfo.h"
#include "core/serializationwriter.h"
#include "data/roster/itemrules.h"

namespace Tavik {

// A value of the wrong form is logged and leaves the field at its default, and the fields after it
// are still read.
template <class T> static void readOrZero(const SerializationInfo& info, std::string_view key, T& value) {
    try {
        value = SerializationInfoExtension::tryGet(info, key, T());
    } catch (const FormatException& error) {
        LogUtil::log(error);
    }
}

DungeonResult::DungeonResult(std::string stageId, int chapterId, bool isVictory, std::uint32_t killCounter,
                             std::uint32_t bossKillCounter, int playerExp, int essenceAmount,
                             float survivedTime, int goldAmount, Ptr<Rewards> rewards,
                             int dungeonCharacterLevel, int gemSpendAmount)
    : stageId(std::move(stageId)),
      chapterId(chapterId),
      isVictory(isVictory),
      killCounter(killCounter),
      bossKillCounter(bossKillCounter),
      dungeonCharacterLevel(dungeonCharacterLevel),
      playerExp(playerExp),
      gemSpendAmount(gemSpendAmount),
      survivedTime(survivedTime),
      goldAmount(goldAmount),
      essenceAmount(essenceAmount),
      rewards(std::move(rewards)) {}

DungeonResult::DungeonResult(const SerializationInfo& info) {
    // These three share one attempt, so the first failure skips those after it: with a bad
    // chapterId, the stage is kept but the rewards are not read.
    try {
        info.read("stageId", stageId);
        info.read("chapterId", chapterId);
        info.read("rewards", rewards);
    } catch (const Exception&) {
        LogUtil::logError(std::current_exception());
        // An empty map stands in for the rewards, and the counters below are read all the same.
        rewards = makePtr<Rewards>();
    }
    readOrZero(info, "isVictory", isVictory);
    readOrZero(info, "killCounter", killCounter);
    readOrZero(info, "bossKillCounter", bossKillCounter);
    readOrZero(info, "dungeonCharacterLevel", dungeonCharacterLevel);
    readOrZero(info, "goldAmount", goldAmount);
    readOrZero(info, "playerExp", playerExp);
    readOrZero(info, "essenceAmount", essenceAmount);
    readOrZero(info, "survivedTime", survivedTime);
    readOrZero(info, "gemSpendAmount", gemSpendAmount);
}

// The keys have to match those that the reading constructor asks for, or a value would be lost on
// the next load.
void DungeonResult::GetObjectData(SerializationWriter& w) const {
    w.orNull("stageId", stageId)("chapterId", chapterId)("isVictory", isVictory);
    w("killCounter", killCounter)("bossKillCounter", bossKillCounter);
    w("dungeonCharacterLevel", dungeonCharacterLevel)("goldAmount", goldAmount)("playerExp", playerExp);
    w("essenceAmount", essenceAmount)("survivedTime", survivedTime)("rewards", rewards);
    w("gemSpendAmount", gemSpendAmount);
}

List<RewardRecord> DungeonResult::doubleBlueprintsRewards() {
    List<RewardRecord> added;
    if (!rewards) return added;
    for (auto [key, reward] : *rewards) {
        if (reward.rewardType != ProductRewardCommandType::GiveItem) continue;
        if (!ItemUtil::checkItemIsBlueprint(reward.itemId())) continue;
        // Listed before the count is doubled, because the list is to tell the added part and not
        // the new total.
        added.push_back(reward);
        reward.setCount(reward.count() * 2);
    }
    return added;
}

// To be called once per result, since each call doubles again: 100 gold gives a record of 100 and
// leaves 200, and a second call would leave 400.
List<RewardRecord> DungeonResult::doubleAdRewards() {
    using enum GameConfig::CurrencyKey::Type;
    auto added = doubleBlueprintsRewards();
    added.push_back(RewardRecord::createCurrencyRewardRecord(SoftCurrency, goldAmount));
    added.push_back(RewardRecord::createCurrencyRewardRecord(Essence, essenceAmount));
    goldAmount *= 2;
    essenceAmount *= 2;
    return added;
}

}
