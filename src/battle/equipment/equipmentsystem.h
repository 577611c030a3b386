#pragma once
// What heroes and the team hold changes by request only. The requests of a battle are carried out in their
// order, in the next update of the systems: first the component changes, then the weapon or the skills
// follow.
//
//   auto boots = makePtr<CharacterEquipmentState>(Supply, "supply_boots", 1, -1);
//   CharacterEquipmentSystem::createAddRequest(boots, hero);
#include "battle/equipment/equipmentstate.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class CharacterEquipmentSystem : public UnitSystem, public IUnitUpdateSystem {
public:
    using State = Ptr<CharacterEquipmentState>;

    struct EquipmentRequest {
        MEMBER_ENUM(Type, std::uint8_t, None, Add, Remove, Upgrade, Evolve, SetMainWeapon);

        State state;
        Type requestType{};
        UnitEntity requestEntity;

        // The same thing asked for the same entity, whatever the state.
        bool operator==(const EquipmentRequest& other) const {
            return requestType == other.requestType && requestEntity.index == other.requestEntity.index;
        }
    };

    // Requests are lost before the systems are initialised and after they have stopped.
    static void createAddRequest(State equipmentState, UnitEntity entity);
    static void createUpgradeRequest(State equipmentState, UnitEntity entity);
    static void createEvolveRequest(State equipmentState, UnitEntity entity);
    // The weapon takes over the level of the one it replaces. Of several for one entity the last wins.
    static void createSetMainWeaponRequest(State equipmentState, UnitEntity entity);
    // The same at level 1, for a weapon that the table may not have: then nothing happens.
    static void requestMainWeapon(const std::string& weaponId, UnitEntity entity);
    // For who cannot wait for the next update.
    static void carryOutRequests();

    void initialize(UnitWorld& world) override;
    void update(float deltaTime) override;
    void reset() override;

protected:
    void onDisable() override;
};

}
