/*
 * Builds the actions of dynamic skills from table rows and carries them out. Factory::create picks
 * the class by the row's type, the constructor reads the parameters once, perform acts on a
 * caster, and clear ends what would otherwise last. When the check of its parameters fails, a
 * constructor here returns early and leaves an object with default fields. A modifier and a skill
 * deployer are held from one call to the next, which is why those two actions have a clear of
 * their own.
 */
#include "battle/dynamicskills/actions.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/equipment/equipmentsystem.h"
#include "battle/skills/deployermanager.h"
#include "battle/skills/tabledeployers.h"
#include "battle/stats/lifecomponents.h"
#include "battle/systems/buffsystem.h"
#include "battle/systems/characterstatsystem.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/units/targetableunit.h"
#include "data/table/commandstringutil.h"

namespace Tavik {

using namespace DynamicSkill;
using SourceType = HitChannel::SourceType;

// The constructors here ask this before they index cell.param, since the lines after it read the
// required entries without a test.
static bool hasParams(const DynamicSkillAction& cell, int count, std::string_view skillId) {
    return CommandStringUtil::checkParam(cell.param, count, cell.type, skillId);
}

// ---- Stats

AddBuffAction::AddBuffAction(const DynamicSkillAction& cell, std::string_view skillId) {
    if (!hasParams(cell, 4, skillId)) return;
    StatChange::operator=(parse(cell, skillId));
    // A duration that is not a number becomes 0 and does not stop the rest of the row from being
    // used.
    duration = CommandStringUtil::tryParseFloat(cell.param[3]).value_or(0);
}

void AddBuffAction::perform(UnitEntity caster) {
    if (UnitStat::getStatOf(caster))
        BuffSystem::createBuffRequest(propertyType, applyType, applyValue, duration, caster, caster);
}

void AddModifierAction::perform(UnitEntity caster) {
    // The handle is kept so that clear can end exactly this modifier and leave others on the same
    // stat alone.
    _mod = CharacterStatSystem::addModifierTo(caster, propertyType, applyType, applyValue);
}

void AddModifierAction::clear(UnitEntity) {
    // Empty when clear comes without a perform before it.
    if (_mod) _mod->expire();
}

// ---- Attacks

CastAttackSkillAction::CastAttackSkillAction(const DynamicSkillAction& cell, std::string_view skillId) {
    if (!hasParams(cell, 2, skillId)) return;
    skillPairInfo = SkillLevelPair(cell.param[0]);
    // Without an id no load begins, so _deployer stays empty and perform does nothing.
    if (skillPairInfo.id.empty()) return;
    hitChannelType =
        CommandStringUtil::tryParseEnum<SourceType>(cell.param[1], skillId).value_or(SourceType::None);

    AttackSkillDeployerManager::instance()
        .tryLazyGetClonedSkillDeployer<CharacterAttackSkillDeployer>(skillPairInfo.id)
        .onSuccess([this, life = std::weak_ptr<int>(_life)](const Ptr<CharacterAttackSkillDeployer>& loaded) {
            // The load may end after the action was cleared or destroyed. life has then expired,
            // and no member may be touched, so this test has to stay ahead of the first use of
            // this.
            if (!loaded || life.expired()) return;
            _deployer = loaded;
            AttackSkillDeployerManager::instance().tryUpdateDeployer(_deployer, skillPairInfo.id,
                                                                     skillPairInfo.level);
        });
}

void CastAttackSkillAction::perform(UnitEntity caster) {
    Ref<Unit> body = UnitBodyComponentData::of(caster);
    // A cast that comes before the deployer is loaded is dropped, not kept for later.
    if (!_deployer || !body) return;
    // The constructor knows no caster, so the owner is set at the first cast. The group id is
    // worked out at that moment too and is not renewed by later casts, even if the main weapon has
    // changed since.
    if (!_deployer->owner)
        _deployer->setOwner(body, {getAttackGroupId(hitChannelType, caster), hitChannelType});
    // A source that has no skills, as the log has said, gives the deployer no numbers to cast with.
    if (_deployer->skillStat) _deployer->castSkill({body->transformHolder, body->position().xy()});
}

void CastAttackSkillAction::clear(UnitEntity) {
    // Expires the token that the load callback checks, so a deployer that arrives late is not
    // taken up. As only the constructor starts a load, a cleared action does not cast again.
    _life = nullptr;
    // The member is emptied before the dismissal, so a second clear, or a perform that the
    // dismissal sets off, finds no deployer.
    if (auto deployer = std::exchange(_deployer, nullptr)) deployer->dismissDeployedSkill();
}

// Names the group that the attacks count towards. MainWeapon and UltimateSkill look up what the
// owner has at this moment, Weapon takes the id of the cast skill itself, and the three character
// skills use the name of the enum value.
std::string CastAttackSkillAction::getAttackGroupId(SourceType sourceType, UnitEntity owner) const {
    switch (sourceType) {
        case SourceType::MainWeapon: {
            auto* equipment = owner.tryGet<CharacterEquipmentComponentData>();
            return equipment && equipment->getMainWeapon() ? equipment->getMainWeapon()->id : "";
        }
        case SourceType::Weapon:
            return skillPairInfo.id;
        case SourceType::CharacterSkill1:
        case SourceType::CharacterSkill2:
        case SourceType::CharacterSkill3:
            return toText(sourceType);
        case SourceType::UltimateSkill: {
            auto* ultimate = owner.tryGet<CharacterUltimateComponentData>();
            return ultimate && ultimate->ultimateSkillState ? ultimate->ultimateSkillState->id : "";
        }
        default:
            return "";
    }
}

DoCombatEffectAction::DoCombatEffectAction(const DynamicSkillAction& cell, std::string_view skillId) {
    if (!hasParams(cell, 2, skillId)) return;
    auto& param = cell.param;
    auto type = CommandStringUtil::tryParseEnum<HitEffect::EffectType>(param[0], skillId);
    auto value = CommandStringUtil::tryParseFloat(param[1]);
    // A missing entry and a bad one differ. With two parameters the duration is 0 and the chance
    // 1; but a third one that cannot be read leaves the optional empty, and the whole action
    // becomes invalid.
    auto duration = param.size() > 2 ? CommandStringUtil::tryParseFloat(param[2]) : 0.0f;
    auto chance = param.size() > 3 ? CommandStringUtil::tryParsePercent(param[3]) : 1.0f;
    valid = type && value && duration && chance;
    if (valid) _effect = {*type, *value, *duration, std::clamp(*chance, 0.0f, 1.0f)};
}

void DoCombatEffectAction::perform(UnitEntity caster) {
    // With a chance of 0.25 the effect comes through for draws up to 0.25.
    if (!valid || Random::value() > _effect.chance) return;
    // A null body gives a null result from the cast as well, so the one test below covers both a
    // missing body and one that cannot be targeted.
    auto* body = dynamic_cast<TargetableUnit*>(UnitBodyComponentData::of(caster).orNull());
    if (!body) return;
    // The caster is both the source and the target, so the effect lands on the one who performs
    // the action.
    TargetingStats request(caster, body, nextHitReqIdx(), {"", SourceType::DynamicSkill}, 0, false);
    request.addEffect(_effect.type, _effect.value, _effect.duration);
    body->takeEffect(request);
}

// ---- The rest

ChangeMainWeaponAction::ChangeMainWeaponAction(const DynamicSkillAction& cell, std::string_view skillId) {
    if (hasParams(cell, 1, skillId)) weaponId = cell.param[0];
}

void ChangeMainWeaponAction::perform(UnitEntity caster) {
    // Only asks for the change; CharacterEquipmentSystem carries out the request.
    CharacterEquipmentSystem::createSetMainWeaponRequest(
        makePtr<CharacterEquipmentState>(EquipmentType::Weapon, weaponId, -1), caster);
}

NotifySkillCastAction::NotifySkillCastAction(const DynamicSkillAction& cell, std::string_view skillId) {
    // Text that is not a number counts as index 0, and the event is still fired.
    if (hasParams(cell, 1, skillId)) skillIdx = CommandStringUtil::tryParseInt(cell.param[0]).value_or(0);
}

void NotifySkillCastAction::perform(UnitEntity caster) {
    if (auto* condition = UnitStat::getConditionOf(caster))
        condition->conditionEvent.everyCharacterSkillCastCount.fire(skillIdx, caster);
}

void UnknownAction::perform(UnitEntity) {
    LogUtil::logWarning(formatText("{0}Not Implemented", typeName<UnknownAction>()));
}

void IdleAction::perform(UnitEntity) { LogUtil::logWarning(formatText("{0} Not Implemented", name)); }

// Type::None is an accepted row and yields an object like the others; only a value without a case
// reaches the throw, which carries the skill id to show where the bad row is. The switch has no
// default, so compilers can warn when a new type is not handled here.
Ptr<IAction> DynamicSkillAction::Factory::create(const DynamicSkillAction& action, std::string_view skillId) {
    // clang-format off
    switch (action.type) {
        case Type::None:                 return makePtr<UnknownAction>();
        case Type::AddBuff:              return makePtr<AddBuffAction>(action, skillId);
        case Type::AddDebuff:            return makePtr<AddDebuffAction>(action, skillId);
        case Type::AddModifier:          return makePtr<AddModifierAction>(action, skillId);
        case Type::AddWeapon:            return makePtr<AddWeaponAction>();
        case Type::AddSupply:            return makePtr<AddSupplyAction>();
        case Type::AddSubEmitter:        return makePtr<AddSubEmitterAction>();
        case Type::CastAttackSkill:      return makePtr<CastAttackSkillAction>(action, skillId);
        case Type::DoCombatEffect:       return makePtr<DoCombatEffectAction>(action, skillId);
        case Type::ChangeMainWeapon:     return makePtr<ChangeMainWeaponAction>(action, skillId);
        case Type::NotifySkillCastEvent: return makePtr<NotifySkillCastAction>(action, skillId);
    }
    // clang-format on
    throw ArgumentOutOfRangeException(std::string(skillId));
}

}
