/*
 * Turns `AddExp` events into levels by way of a table sorted by level. Enabling starts the units
 * already present and listens for later ones; each gain then ends in `checkLevelUp`, which writes
 * to the component.
 */
#include "battle/systems/levelsystem.h"

#include "battle/events/dungeoneventsystem.h"

namespace Tavik {

void LevelSystem::initialize(UnitWorld& world) {
    levelInfos = DungeonLevelInfo::manager().values();
    std::stable_sort(levelInfos.begin(), levelInfos.end(),
                     [](auto& a, auto& b) { return a->level < b->level; });
    if (world.isValid()) _query = world.createQuery().has<LevelComponentData>();
}

void LevelSystem::onEnable() {
    UnitAwakeSystem::onEnable();
    // Components set before the subscription raised no event here, so their units are started by
    // hand.
    for (auto [entity, level] : _query.getComponentDataAndEntity<LevelComponentData>())
        awake(entity, level, true);
    _disposableBag.add(DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::AddExp, {this, &LevelSystem::onAddExp}));
}

void LevelSystem::onComponentSet(const UnitComponentDataEvent& data) {
    awake(data.entity, componentOf(data), true);
}

void LevelSystem::onAddExp(const UnitEntityEvent& event) {
    auto& level = event.entity.getRef<LevelComponentData>();
    // Summed in 64 bits and capped, so a huge gain stops at INT_MAX instead of overflowing.
    if (const int* gain = event.valueAs<int>())
        checkLevelUp(level, int(std::min<std::int64_t>(std::int64_t(level.exp()) + *gain, INT_MAX)));
}

void LevelSystem::awake(UnitEntity, LevelComponentData& levelData, bool init) const {
    if (init) levelData.awake(int(levelInfos.size()), levelInfos[0]->expToNextLevel);
}

void LevelSystem::checkLevelUp(LevelComponentData& levelComponentData, int newExp) const {
    const int rows = int(levelInfos.size());
    int level = levelComponentData.level(), need = levelComponentData.expToNextLevel();
    if (newExp < need || level >= rows - 1) return levelComponentData.setExp(newExp);

    // `level` counts from 1, so index `level` is the next level's row. With needs of 10, 20, 30
    // and four rows, 35 experience at level 1 leaves 25 at level 2, then 5 at level 3.
    for (; newExp >= need && level < rows; ++level) {
        newExp -= need;
        need = levelInfos[level]->expToNextLevel;
    }
    levelComponentData.levelUp(level, newExp, need);
}

}
