#pragma once
// Monsters that shoot: each has a weapon of its own, which it casts at intervals while the hero is in range.
#include "battle/entities/unitcomponentdata.h"
#include "battle/entities/unitquery.h"
#include "battle/systems/unitsystem.h"
#include "battle/weapons/skillsource.h"
#include "runtime/names.h"

namespace Tavik {

class DungeonWeaponInstance;
class MonsterUnit;
class TargetableUnit;

// A monster's weapon, by its id in the weapon table.
struct MonsterSkillState final : ISkillSource {
    explicit MonsterSkillState(std::string weaponId) { id = std::move(weaponId); }
    SkillSourceType skillSourceType() const override { return SkillSourceType::Weapon; }

    bool operator==(const MonsterSkillState& other) const { return id == other.id && level == other.level; }
    std::string toText() const;
};

class MonsterAttackComponentData final : public UnitComponentData {
public:
    // The range is in world units. A weapon that cannot be made is logged, and the monster never fires.
    static Ptr<MonsterAttackComponentData> getInstance(const std::string& skillId, float attackRange,
                                                       MonsterUnit& monsterUnit);

    void update(float deltaTime, Vec3 targetPos);
    void attack(float deltaTime);  // at once
    void reset() override;

    float castFrequency = 0, timer = 0;  // seconds between two casts, and since the last
    Ref<TargetableUnit> targetUnit;
    Ref<MonsterUnit> body;
    Ptr<DungeonWeaponInstance> weaponInstance;  // none until it has loaded

private:
    void onDispose() override;
    void arm(const Ptr<DungeonWeaponInstance>& weapon);
    bool hasLivingBody() const;
    float _attackRange = 0;
};

class MonsterAttackSystem final : public UnitSystem, public IUnitUpdateSystem {
public:
    void initialize(UnitWorld& world) override;
    void update(float deltaTime) override;

private:
    UnitQuery _query;
};

}
