#pragma once
// Fires the weapons of a hero. It never decides which he holds: CharacterEquipmentSystem tells it. The first
// one that it gets is the main weapon, whose casts are shown by the hero and counted for his skills.
#include "battle/equipment/equipmentstate.h"
#include "battle/team/charactercomponent.h"
#include "battle/units/targetableunit.h"

namespace Tavik {

class WeaponControlComponent : public CharacterComponent<TargetableUnit>,
                               public Unit::Component::ILateFrameComponent {
public:
    using Weapon = Ptr<DungeonWeaponInstance>;
    using State = Ptr<CharacterEquipmentState>;
    using SourceType = HitChannel::SourceType;

    Weapon mainWeaponInstance;  // or none
    const List<Weapon>& weapons() const { return _weapons; }
    Weapon getRuntimeWeapon(const std::string& id) const;  // or none
    void updateAllSkill(float deltaTime);

    // A second weapon of an id is refused with an error in the log.
    void addWeaponFromState(const CharacterEquipmentState& state);
    void addRuntimeWeapon(const Weapon& instance, SourceType sourceType,
                          SourceType customMainWeaponSourceType);
    void registerMainWeapon(const Weapon& weaponInstance, SourceType srcType);
    // The first also clears the weapon, which ends its casts under way; the second lets them finish.
    void removeRuntimeWeapon(Weapon instance);
    void removeRuntimeWeaponFromState(const CharacterEquipmentState& state);
    // Drops all weapons, also those that are still loading.
    void clear();

    // What has just changed in the equipment of the entity.
    void entityWeaponAdded(const State& state);
    void entityWeaponUpgrade(const State& state);
    void entityWeaponEvolved(const State& state);
    void entityMainWeaponSet(const State& mainWeapon);

    void onMainWeaponCast(DungeonWeaponInstance& weapon);

    int tickPriority() const override { return 5; }
    void lateUpdate(float deltaTime) override;
    void onEntitySet(UnitEntity entity) override;
    void onUnitRecycling() override { clear(); }
    void onUnitDispose() override { clear(); }

private:
    bool refusesSecond(const std::string& id) const;
    void forget(Weapon instance);

    List<Weapon> _weapons;
    Ptr<int> _life = makePtr<int>();  // a weapon that loads is for this life only
    Registration _mainWeaponCasts;
};

}
