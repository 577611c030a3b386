#pragma once
// Turns the experience that the bus reports, `AddExp`, into levels.
#include "battle/entities/unitquery.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/systems/unitawakesystem.h"
#include "data/battle/stages/dungeoninfo.h"

namespace Tavik {

class LevelSystem final : public UnitAwakeSystem<LevelComponentData> {
public:
    List<Info<DungeonLevelInfo>> levelInfos;  // the lowest first

    void initialize(UnitWorld& world) override;
    void reset() override { levelInfos.clear(); }

    // With `init`, sets it back to level 1.
    void awake(UnitEntity entity, LevelComponentData& levelData, bool init) const;
    // Gains as many levels as the experience pays for, and keeps the rest. At the last level but one it only
    // piles up.
    void checkLevelUp(LevelComponentData& levelComponentData, int newExp) const;

protected:
    void onEnable() override;
    void onComponentSet(const UnitComponentDataEvent& data) override;
    void onComponentRemoved(const UnitComponentDataEvent&) override {}

private:
    void onAddExp(const UnitEntityEvent& event);

    UnitQuery _query;
};

}
