#pragma once
// The stats and the condition of all whom the heroes hit: monsters, bosses, and things that break.
#include "battle/stats/unitconditioncomponentdata.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "reactive/event.h"

namespace Tavik {

class MonsterStatComponentData : public UnitStatComponentData {
public:
    struct Config {
        float baseExp = 0, baseKnockBackResistanceScaler = 0;
        float baseMaxHealth = 0, baseMoveSpeed = 0, baseAttack = 0;
        std::string assetPath = {}, waveId = {};
    };
    MonsterStatComponentData(std::string id, const Config& config);

    ModifiableUnitStat& getStatRef(UnitStat::PropertyType propertyType) override;

    const std::string assetPath, waveId;
    const float expBase;
    ModifiableUnitStat KnockBackResistantScaler;  // what is left of a push
};

class BossStatComponentData final : public MonsterStatComponentData {
public:
    using MonsterStatComponentData::MonsterStatComponentData;
    void setHealth(float value) override;

    VoEvent<float, float> onHpChanged;  // his health, and all that he can have
};

// It has health, and no stat that anything could change.
class MapObjectStatComponentData final : public UnitStatComponentData {
public:
    MapObjectStatComponentData(std::string id, float health)
        : UnitStatComponentData(std::move(id), health, 0, 0, 0) {}
    ModifiableUnitStat& getStatRef(UnitStat::PropertyType) override { return ModifiableUnitStat::Empty; }
};

class MonsterConditionComponentData final : public UnitConditionComponentData {
public:
    static Ptr<MonsterConditionComponentData> getInstance() {
        return DataFactory<MonsterConditionComponentData>::createInstance();
    }
};

}
