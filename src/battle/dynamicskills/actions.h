#pragma once
// What a dynamic skill does. Each action reads its cell of the table once, when it is made; what it cannot
// read is logged, and leaves an action that does no harm.
//
//   auto haste = DynamicSkillAction::Factory::create(
//       {Type::AddBuff, {"MoveSpeed", "PercentAdd", "25%", "5"}});
//   haste->perform(hero);
#include "battle/combat/requestnumbers.h"
#include "battle/entities/unitentity.h"
#include "battle/skills/skillstatprovider.h"
#include "data/records/statchange.h"
#include "data/table/skilllevelpair.h"

namespace Tavik {

namespace DynamicSkill {

class IAction {
public:
    virtual ~IAction() = default;
    virtual void perform(UnitEntity caster) = 0;
    // The skill is taken away: undoes what must not outlive it.
    virtual void clear(UnitEntity /*owner*/) {}
};

// Changes a stat for a while. Each time adds one more.
class AddBuffAction : public IAction, public StatChange {
public:
    AddBuffAction(const DynamicSkillAction& cell, std::string_view skillId);
    void perform(UnitEntity caster) override;

    float duration = 0;
};

class AddDebuffAction final : public AddBuffAction {
public:
    AddDebuffAction(const DynamicSkillAction& cell, std::string_view skillId) : AddBuffAction(cell, skillId) {
        applyValue = -applyValue;
    }
};

// Changes a stat for as long as the skill is there. Only the last change is taken back.
class AddModifierAction final : public IAction, public StatChange {
public:
    AddModifierAction(const DynamicSkillAction& cell, std::string_view skillId)
        : StatChange(parse(cell, skillId)) {}
    void perform(UnitEntity caster) override;
    void clear(UnitEntity owner) override;

private:
    Ptr<UnitStat::Modifier> _mod;
};

// Casts an attack skill from where the caster stands; not while that is still loading.
class CastAttackSkillAction final : public IAction {
public:
    CastAttackSkillAction(const DynamicSkillAction& cell, std::string_view skillId);
    void perform(UnitEntity caster) override;
    void clear(UnitEntity owner) override;
    // Under which name its damage is counted; may be empty.
    std::string getAttackGroupId(HitChannel::SourceType sourceType, UnitEntity owner) const;

    SkillLevelPair skillPairInfo;
    HitChannel::SourceType hitChannelType{};

private:
    Ptr<UnitAttackSkillDeployer> _deployer;
    Ptr<int> _life = makePtr<int>();  // a load that ends after `clear` finds it gone
};

// Heals, hurts or slows the caster himself, by chance.
class DoCombatEffectAction final : public IAction {
public:
    DoCombatEffectAction(const DynamicSkillAction& cell, std::string_view skillId);
    void perform(UnitEntity caster) override;
    std::uint16_t nextHitReqIdx() { return _hitReqIdx.next(); }

    bool valid = false;

private:
    CombatEffect _effect;
    RequestNumbers _hitReqIdx;
};

// For good: the old weapon does not come back with the end of the skill.
class ChangeMainWeaponAction final : public IAction {
public:
    ChangeMainWeaponAction(const DynamicSkillAction& cell, std::string_view skillId);
    void perform(UnitEntity caster) override;

    std::string weaponId;
};

// Counts on a channel, for the skills that wait for EveryCharacterSkillCastCount.
class NotifySkillCastAction final : public IAction {
public:
    NotifySkillCastAction(const DynamicSkillAction& cell, std::string_view skillId);
    void perform(UnitEntity caster) override;

    int skillIdx = 0;
};

// Tables may name these four. All they do is warn that they do nothing.
struct UnknownAction final : IAction {
    void perform(UnitEntity caster) override;
};
struct IdleAction : IAction {
    explicit IdleAction(std::string_view name) : name(name) {}
    void perform(UnitEntity caster) override;
    std::string_view name;
};
struct AddWeaponAction final : IdleAction {
    AddWeaponAction() : IdleAction(typeName<AddWeaponAction>()) {}
};
struct AddSupplyAction final : IdleAction {
    AddSupplyAction() : IdleAction(typeName<AddSupplyAction>()) {}
};
struct AddSubEmitterAction final : IdleAction {
    AddSubEmitterAction() : IdleAction(typeName<AddSubEmitterAction>()) {}
};

}

struct DynamicSkillAction::Factory {
    // `skillId` is for the log. Throws ArgumentOutOfRangeException for a type that there is not.
    static Ptr<DynamicSkill::IAction> create(const DynamicSkillAction& action, std::string_view skillId = {});
};

}
