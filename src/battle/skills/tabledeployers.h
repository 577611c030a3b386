#pragma once
// The deployers of the skills in the table: one for heroes, one for monsters that shoot, each with the
// providers of its numbers.
#include "battle/skills/deployer.h"
#include "data/records/unitstat.h"

namespace Tavik {

class CharacterAttackSkillDeployer final : public UnitAttackSkillDeployer {
public:
    // The row of its level, made better by the stats of its owner.
    class SkillStatProvider : public LevelRowStatProvider {
    public:
        ShapeArea hitBox() const override;
        float castFrequency() const override;
        float lifetime() const override;
        float projectileSpeed() const override;
        float knockBackRange() const override;

    protected:
        // `otherwise` for an owner who has left the battle.
        float statOfOwner(UnitStat::PropertyType type, float otherwise = 1) const;
    };

    Ptr<SkillTemplateSO> templateSO() const override;
    LayerMask hitLayerMask() const override;  // monsters and walls
    // Without an owner, and ready to cast.
    Shared clone() override;
};

// Three more stats count for the weapon of the hero who leads.
class UnitStat::MainWeaponSkillStatProvider final : public CharacterAttackSkillDeployer::SkillStatProvider {
public:
    ShapeArea hitBox() const override;
    float castFrequency() const override;
    int emitCount() const override;
};

// No stat changes an ultimate.
class UnitStat::UltimateSkillStatProvider final : public LevelRowStatProvider {};

// At all levels it has the look and the hit box of the first.
class MonsterAttackSkillDeployer final : public UnitAttackSkillDeployer {
public:
    class SkillStatProvider final : public LevelRowStatProvider {
    public:
        ShapeArea hitBox() const override { return dep->levelPreloadedCache->getHitBox(1); }
        bool dismissOnUpgrade() const override { return false; }
    };

    Ptr<SkillTemplateSO> templateSO() const override;
    LayerMask hitLayerMask() const override;  // heroes
    // Itself. The manager sees to it that each monster has its own all the same.
    Shared clone() override { return shared_from_this(); }
};

}
