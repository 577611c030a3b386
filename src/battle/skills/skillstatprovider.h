#pragma once
// Where a cast gets its numbers. They are asked for at the moment of use, so a new level or a buff holds from
// the next shot on. AttackSkillLevelInfo tells what they mean.
//
// The source type of a deployer's hit channel picks the provider: see UnitStat::getSkillStatProvider.
#include <span>

#include "battle/combat/shapearea.h"
#include "data/battle/attackskillinfo.h"
#include "data/records/hiteffect.h"

namespace Tavik {

class UnitAttackSkillDeployer;

// What a projectile does besides its damage, by chance.
struct CombatEffect {
    HitEffect::EffectType type{};
    float value = 0, duration = 0;
    float chance = 0;  // 0 to 1
    void fields(FieldList& f) { f("type", type)("value", value)("duration", duration)("chance", chance); }
};

class ISkillStatProvider {
public:
    virtual ~ISkillStatProvider() = default;
    // The deployer owns its provider.
    virtual void init(UnitAttackSkillDeployer& deployer) = 0;

    virtual ShapeArea hitBox() const = 0;
    virtual float damageMultiplier() const = 0;
    virtual float castFrequency() const = 0;
    virtual float castProbability() const = 0;
    virtual float castDelay() const = 0;
    virtual int emitCount() const = 0;
    virtual float emitDelay() const = 0;
    virtual int hitLimit() const = 0;
    virtual float hitCooldown() const = 0;
    virtual float lifetime() const = 0;
    virtual float projectileSpeed() const = 0;
    virtual float emitRange() const = 0;
    virtual float coneAngle() const = 0;
    virtual SkillEmitOrigin emitOrigin() const = 0;
    virtual TransformationSpace positionSpace() const = 0;
    virtual DirectionType directionSpace() const = 0;
    virtual SkillEmitMode emitMode() const = 0;
    virtual bool emitRandom() const = 0;
    virtual RicochetType ricochet() const = 0;
    virtual float knockBackRange() const = 0;
    virtual float travelDistance() const = 0;
    virtual CoolDownRecoveryType coolDownRecoveryType() const = 0;
    virtual std::span<const CombatEffect> combatEffects() const = 0;
    virtual bool dismissOnUpgrade() const = 0;
};

// Answers with one row of numbers as it stands: that of the deployer's level, unless `row` names another.
class LevelRowStatProvider : public ISkillStatProvider {
public:
    void init(UnitAttackSkillDeployer& deployer) override { dep = &deployer; }

    ShapeArea hitBox() const override;
    float damageMultiplier() const override { return row().damageMultiplier; }
    float castFrequency() const override { return row().castFrequency; }
    float castProbability() const override { return row().castProbability; }
    float castDelay() const override { return row().castDelay; }
    int emitCount() const override { return row().emitCount; }
    float emitDelay() const override { return row().emitDelay; }
    int hitLimit() const override { return row().hitLimit; }
    float hitCooldown() const override { return row().hitCooldown; }
    float lifetime() const override { return row().lifetime; }
    float projectileSpeed() const override { return row().projectileSpeed; }
    float emitRange() const override { return row().emitRange; }
    float coneAngle() const override { return row().coneAngle; }
    SkillEmitOrigin emitOrigin() const override { return row().emitOrigin; }
    TransformationSpace positionSpace() const override { return row().positionSpace; }
    DirectionType directionSpace() const override { return row().directionSpace; }
    SkillEmitMode emitMode() const override { return row().emitMode; }
    bool emitRandom() const override { return row().emitRandom; }
    RicochetType ricochet() const override { return row().ricochet; }
    float knockBackRange() const override { return row().knockBackRange; }
    float travelDistance() const override { return row().travelDistance; }
    CoolDownRecoveryType coolDownRecoveryType() const override { return CoolDownRecoveryType::ByTime; }
    std::span<const CombatEffect> combatEffects() const override { return {}; }
    bool dismissOnUpgrade() const override { return row().dismissOnUpgrade; }

protected:
    virtual const AttackSkillLevelInfo& row() const;

    UnitAttackSkillDeployer* dep = nullptr;
};

}
