/*
 * Adds up what a battle brings. Adding gold or kills changes the totals and sets a mark;
 * boardCastUpdate later clears the marks and fires the events, so many changes between two calls
 * give one event with the final total. Damage and rewards have no mark and are read directly.
 */
#include "battle/combat/dungeonrecorder.h"

#include "battle/battlescoped.h"
#include "runtime/names.h"
#include "runtime/random.h"

namespace Tavik {

DungeonRecorder& DungeonRecorder::instance() {
    static auto& ofTheBattle = *new BattleScoped<DungeonRecorder>([](auto& it) { it.clearData(); });
    return *ofTheBattle;
}

void DungeonRecorder::clearData() {
    _counter = {};
    _weaponDamageStat.clear();
    rewardsRecord.clear();
}

void DungeonRecorder::addGold(int amt) {
    _counter.gold += amt;
    _hasGoldChanged = true;
}

void DungeonRecorder::addKillGold() {
    ++_counter.killGold;
    _hasGoldChanged = true;
}

void DungeonRecorder::tryAddKillGold() {
    // The chance depends on kill gold alone, not on gold picked up: 0.3 at 1999, 0.1 from 2000,
    // 0.01 from 10000.
    float chance = _counter.killGold < 2000 ? 0.3f : _counter.killGold < 10000 ? 0.1f : 0.01f;
    if (Random::value() < chance) addKillGold();
}

void DungeonRecorder::addKillCount(std::uint32_t count) {
    _counter.killCount += count;
    _hasKillCountChanged = true;
}

void DungeonRecorder::addBossKillCount(std::uint32_t count) {
    _counter.bossKillCount += count;
    addKillCount(count);
}

void DungeonRecorder::updateDamageStat(const HitChannel& hitChannel, float addDamage) {
    _weaponDamageStat[hitChannel.id] += addDamage;
}

float DungeonRecorder::getDamageStat(std::string_view weaponId) const {
    auto total = _weaponDamageStat.find(weaponId);
    return total != _weaponDamageStat.end() ? total->second : 0;
}

void DungeonRecorder::addRewards(const Rewards& rewardInfos) {
    for (auto& reward : rewardInfos)
        if (reward) addReward(*reward);
}

void DungeonRecorder::addReward(const RewardInfo& rewardInfo) {
    addReward(rewardInfo.getItemId(), rewardInfo.rewardType, rewardInfo.getQuantity(), rewardInfo.getGrade());
}

void DungeonRecorder::addReward(const std::string& itemId, ProductRewardCommandType rewardType, int add,
                                int grade) {
    // Item "a" of grade 2 gets the key "a_2", so grades are counted apart. A known key only has
    // its count raised.
    std::string key = formatText("{0}_{1}", itemId, grade);
    if (RewardRecord* known = rewardsRecord.find(key))
        known->setCount(known->count() + add);
    else
        rewardsRecord.add(key, RewardRecord(itemId, rewardType, add, grade, 1));
}

void DungeonRecorder::boardCastUpdate() {
    // The mark is cleared before the event fires, so gold added by a listener is told at the next
    // call.
    if (std::exchange(_hasGoldChanged, false)) dungeonGoldChanged.fire(_counter.totalGold());
    if (std::exchange(_hasKillCountChanged, false)) dungeonKillChanged.fire(+_counter.killCount);
}

}
