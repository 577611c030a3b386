/*
 * Keeps the runtime weapons of a unit and updates them in each late frame while enabled. A state
 * becomes a weapon through the factory, whose success callback hands the instance to
 * addRuntimeWeapon. If there is no main weapon at that moment, the instance takes that role by way
 * of registerMainWeapon. The notifications from the equipment side add, upgrade, evolve or replace
 * weapons by id, and clear drops them along with loads under way.
 */
#include "battle/equipment/weaponcontrolcomponent.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/stats/unitconditioncomponentdata.h"
#include "battle/weapons/weaponfactory.h"

namespace Tavik {

static bool isWeapon(const WeaponControlComponent::State& state) {
    return state && state->type == EquipmentType::Weapon;
}

WeaponControlComponent::Weapon WeaponControlComponent::getRuntimeWeapon(const std::string& id) const {
    // One match is enough, since addRuntimeWeapon refuses a second weapon of the same id.
    auto found = std::ranges::find_if(_weapons, [&](const Weapon& weapon) { return weapon->id == id; });
    return found != _weapons.end() ? *found : nullptr;
}

void WeaponControlComponent::lateUpdate(float deltaTime) {
    if (enabled) updateAllSkill(deltaTime);
}

void WeaponControlComponent::updateAllSkill(float deltaTime) {
    // By index, and held: a cast may end the battle, which takes all weapons away.
    for (std::size_t i = 0; i < _weapons.size(); ++i) Weapon(_weapons[i])->update(deltaTime);
}

void WeaponControlComponent::onEntitySet(UnitEntity entity) {
    // Comes before the checks, so weapons of a former entity go even when the new one has no
    // equipment or is no character.
    clear();
    auto* equipment = entity.tryGet<CharacterEquipmentComponentData>();
    if (!equipment || entity.tag != UnitEntity::Tag::Character) return;
    for (const State& state : equipment->weaponSlots.states()) addWeaponFromState(*state);
}

bool WeaponControlComponent::refusesSecond(const std::string& id) const {
    if (!getRuntimeWeapon(id)) return false;
    LogUtil::logError(formatText("{0} already has this weaponInstance {1}", owner->object().name, id));
    return true;
}

void WeaponControlComponent::addWeaponFromState(const CharacterEquipmentState& state) {
    // Tested before the factory is asked, to spare a needless creation. addRuntimeWeapon tests
    // again, as a weapon of the same id may have arrived in between.
    if (refusesSecond(state.id)) return;
    auto weapon = DungeonWeaponInstanceFactory::createRuntimeWeapon<CharacterAttackSkillDeployer>(state);
    // The callback may run after clear or after this component is gone. Both destroy the int
    // behind _life, so the weak pointer has expired and `this` is not touched.
    weapon.onSuccess([this, life = std::weak_ptr<int>(_life)](const Weapon& instance) {
        if (instance && !life.expired())
            addRuntimeWeapon(instance, SourceType::Weapon, SourceType::MainWeapon);
    });
}

void WeaponControlComponent::addRuntimeWeapon(const Weapon& instance, SourceType sourceType,
                                              SourceType customMainWeaponSourceType) {
    if (refusesSecond(instance->id)) return;
    // registerMainWeapon calls back into this method, and the second pass goes on to the lines
    // below. The custom source type matters only on this path; otherwise sourceType is used.
    if (!mainWeaponInstance) return registerMainWeapon(instance, customMainWeaponSourceType);
    instance->setOwner(owner, sourceType);
    _weapons.push_back(instance);
}

void WeaponControlComponent::registerMainWeapon(const Weapon& weaponInstance, SourceType srcType) {
    if (!weaponInstance) return LogUtil::logError("Weapon Instance is null");
    // Must be set before the call below: addRuntimeWeapon would otherwise find no main weapon and
    // come back here without end.
    mainWeaponInstance = weaponInstance;
    addRuntimeWeapon(weaponInstance, srcType, SourceType::MainWeapon);
    if (srcType != SourceType::MainWeapon)
        LogUtil::logWarning(formatText(
            "[Type: {0}] of {1} has registered as main weapon, Stat Calculation may be different than usual.",
            srcType, weaponInstance->id));
    // The registration is kept so that forget and clear can drop it together with the main weapon.
    _mainWeaponCasts =
        weaponInstance->weaponCasted.register_({this, &WeaponControlComponent::onMainWeaponCast});
}

void WeaponControlComponent::onMainWeaponCast(DungeonWeaponInstance&) {
    if (auto* condition = UnitStat::getConditionOf(owner->entity))
        condition->conditionEvent.everyMainWeaponCastCount.fire(owner->entity);
    auto* hero = dynamic_cast<IMainWeaponCastCallBack*>(owner.orNull());
    // The main weapon is tested again because a handler of the event above may have removed it.
    if (hero && mainWeaponInstance) hero->onMainWeaponCast(*mainWeaponInstance);
}

// Taken by value on purpose: entityMainWeaponSet passes mainWeaponInstance itself on, and a
// reference to it would turn null here before the list is searched.
void WeaponControlComponent::forget(Weapon instance) {
    if (instance == mainWeaponInstance) {
        mainWeaponInstance = nullptr;
        _mainWeaponCasts = {};
    }
    std::erase(_weapons, instance);
}

void WeaponControlComponent::removeRuntimeWeapon(Weapon instance) {
    // Also covers null, as when no main weapon is set: the list has no such entry and nothing
    // happens.
    if (std::ranges::count(_weapons, instance) == 0) return;
    // Leaves the list first, so whatever clearing the weapon sets off no longer finds it here.
    forget(instance);
    instance->clear();
}

void WeaponControlComponent::removeRuntimeWeaponFromState(const CharacterEquipmentState& state) {
    if (Weapon instance = getRuntimeWeapon(state.id)) forget(instance);
}

void WeaponControlComponent::clear() {
    // A new token makes the callbacks of pending loads expire, so they cannot add weapons after
    // this.
    _life = makePtr<int>();
    mainWeaponInstance = nullptr;
    _mainWeaponCasts = {};
    // The list is emptied before the weapons are cleared, so a nested call to clear finds nothing
    // left to do.
    for (const Weapon& weapon : std::exchange(_weapons, {})) weapon->clear();
}

void WeaponControlComponent::entityWeaponAdded(const State& state) {
    if (state && state->type == EquipmentType::Supply) LogUtil::log("added supply : " + state->id);
    if (!isWeapon(state)) return;
    addWeaponFromState(*state);
    LogUtil::log("added weapon : " + state->id);
}

void WeaponControlComponent::entityWeaponUpgrade(const State& state) {
    if (!isWeapon(state)) return;
    // The instance stays the same and only takes the new state, so it keeps its place in the list
    // and its role as main weapon.
    if (Weapon weapon = getRuntimeWeapon(state->id)) weapon->onUpgradeWeaponState(*state);
    LogUtil::log("level up skill " + state->id + " to " + state->getLevelString());
}

void WeaponControlComponent::entityWeaponEvolved(const State& state) {
    if (!isWeapon(state)) return;
    if (Weapon weapon = getRuntimeWeapon(state->id)) weapon->onEvolveWeaponState(*state);
    LogUtil::log("evolve skill " + state->id + " to Max");
}

void WeaponControlComponent::entityMainWeaponSet(const State& mainWeapon) {
    if (!isWeapon(mainWeapon)) return;
    // The old one goes first. This frees the main role for the new weapon, and lets a weapon of
    // the same id in, which would otherwise be refused.
    removeRuntimeWeapon(mainWeaponInstance);
    addWeaponFromState(*mainWeapon);
}

}
