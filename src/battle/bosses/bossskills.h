#pragma once
// The skills of a boss stand in his template, and his tree fires them by name:
//
//   {"MonsterSkillConfigHolder": {"skillConfigs": [
//       {"skillId": "feathers", "emitCount": 5, "coneAngle": 60, ...}]}}
#include "battle/monsters/monstermovement.h"
#include "battle/skills/deployer.h"
#include "battle/skills/skilltemplate.h"

namespace Tavik {

// Its numbers are those of a level in the skill table. What the table names by a text stands here itself.
struct UnitSkillConfigSO : AttackSkillLevelInfo {
    UnitSkillConfigSO() { castProbability = 1; }
    void fields(FieldList& f);

    std::string skillId;
    Asset<SkillTemplateSO> template_;
    ShapeArea hitBox;
    std::vector<CombatEffect> combatEffects;
    Ptr<UnitSkillConfigSO> onHit, onEmit, onExpire;  // cast by its projectiles at these moments
    float knockBackSpeed = 0, hitEffectChance = 0;   // not read
};

class MonsterSkillConfigHolder : public SceneComponent {
public:
    std::vector<Ptr<UnitSkillConfigSO>> skillConfigs;  // empty entries are passed over
    void fields(FieldList& f);
};

// It hits heroes only, and has no cooldown: it casts when the tree says so.
class BossAttackSkillDeployer final : public UnitAttackSkillDeployer {
public:
    class SkillStatProvider final : public LevelRowStatProvider {
    public:
        ShapeArea hitBox() const override { return row().hitBox; }
        std::span<const CombatEffect> combatEffects() const override { return row().combatEffects; }
        bool dismissOnUpgrade() const override { return true; }  // so that its shots go with the boss

    protected:
        const UnitSkillConfigSO& row() const override;
    };

    void setCachedSkillData(Ptr<UnitSkillConfigSO> refData) { _cacheUnitSkillData = std::move(refData); }
    Ptr<SkillTemplateSO> templateSO() const override { return _cacheUnitSkillData->template_; }
    LayerMask hitLayerMask() const override;
    Shared clone() override { return shared_from_this(); }

private:
    Ptr<UnitSkillConfigSO> _cacheUnitSkillData;
};

struct MonsterSkillDeployerBuilder {
    // With its sub-deployers, which all hit in its name. None, and an error in the log, without a record.
    static Ptr<BossAttackSkillDeployer> BuildDeployer(const Ptr<UnitSkillConfigSO>& unitSkillConfigSo,
                                                      Ref<Unit> owner);
    static Ptr<AttackSkillBehaviour> getBehaviour(SkillOrbitType type);
};

class MonsterSkillControlComponent final : public MonsterComponent {
public:
    // From the holder, or else from the unit. False for a skill that the boss does not have.
    bool castSkill(const Unit& unit, const std::string& skillId, Ptr<TransformHolder2D> customHolder2D = {});

    void onRegisterComponent(Unit& boss) override;
    void onUnitRecycling() override;  // his shots vanish with him

private:
    OrderedMap<std::string, Ptr<BossAttackSkillDeployer>> _deployerMap;
};

}
