/*
 * Keeps a pointer to the wave's row for what is fixed, and its own fields for what changes in
 * battle. `setup` must come before the getters, which go through `row()` and throw without it,
 * also after `clear`. The spawner takes pattern and monster from here, while the deployer updates
 * the position and the living ids.
 */
#pragma once
// A wave in a battle: its row, where it comes from, and which of its monsters are alive.
#include "run/stage/spawning/monsterspawner.h"

namespace Tavik {

class WaveEntity {
public:
    static constexpr float spawnRadius = 10;

    // The row must outlast it.
    void setup(const WaveInfo& info) {
        _waveInfo = &info;
        spawnedMonsterIds.clear();
        monsterConfigTemplate = monsterConfigOf(info);
        // `monsterConfigOf` also serves events and does not set the wave's id.
        monsterConfigTemplate.waveId = info.waveId;
    }
    void clear() { *this = {}; }

    const std::string& waveId() const { return row().waveId; }
    const std::string& enemy() const { return row().enemy; }
    SpawnPattern spawnPattern() const { return row().pattern; }
    const List<std::string>& movement() const { return row().movement; }
    float startTime() const { return row().startTime; }
    float period() const { return row().endTime - row().startTime; }
    float interval() const { return row().interval; }
    int minEnemyCount() const { return row().minimum; }
    int maxEnemyCount() const { return row().maximum; }

    MonsterConfig monsterConfigTemplate;
    Vec2 position;

    List<std::uint32_t> spawnedMonsterIds;
    int currentEnemyCount() const { return int(spawnedMonsterIds.size()); }
    void addSpawned(std::uint32_t unitId) { spawnedMonsterIds.push_back(unitId); }
    // Does nothing for an unknown id, so the same monster may be reported twice.
    void removeSpawned(std::uint32_t unitId) { std::erase(spawnedMonsterIds, unitId); }

private:
    const WaveInfo& row() const {
        if (!_waveInfo) throw NullReferenceException();
        return *_waveInfo;
    }
    const WaveInfo* _waveInfo = nullptr;
};

namespace WaveEntityFactory {

inline List<Ptr<WaveEntity>> create(const List<WaveInfo>& rows) {
    List<Ptr<WaveEntity>> waves;
    // By reference, since each wave keeps the address of its row: `rows` must not be changed or
    // destroyed while they live.
    for (auto& row : rows) waves.emplace_back(makePtr<WaveEntity>())->setup(row);
    return waves;
}

inline void release(List<Ptr<WaveEntity>>& waves) {
    // The caller's list is empty before the first wave is cleared. Whoever still holds a wave
    // finds it without a row.
    for (auto& wave : std::exchange(waves, {})) wave->clear();
}

}

}
