#pragma once
// The messages of the battle's bus, one kind for each of its channels. A handler may read one while it runs.
// Keys without a comment are kept for their numbers; nobody sends them.
#include <optional>

#include "battle/entities/unitentity.h"
#include "battle/events/propertychange.h"
#include "runtime/names.h"

namespace Tavik {

// A component has been set on an entity, or has left it. Goes out under the id of the component's type.
struct UnitComponentDataEvent {
    MEMBER_ENUM(Key, std::int32_t, Added, Removed);

    Key key{};
    UnitEntity entity;
    UnitComponentData* componentData = nullptr;
    bool operator==(const UnitComponentDataEvent&) const = default;
};

// Something happens to the battle as a whole.
struct DungeonEvent {
    MEMBER_ENUM(Key, std::int32_t,
                Start,  // value: the controller of the battle
                Pause,  // the same
                Resume,
                End,  // the same
                EnterBossFight,
                ExitBossFight,  // no value
    );

    Key key{};
    Ref<SceneComponent> value;
    bool operator==(const DungeonEvent& other) const {
        return key == other.key && value.id() == other.value.id();
    }
};

// Something happens to a unit.
struct UnitEntityEvent {
    MEMBER_ENUM(Key, std::int32_t, Created, Awake = 0, Registered, Dispose,
                PropertyChange,  // PropertyChangeArg<T>
                Appear = 100,
                Die,            // UnitEntity: the killer
                BossDisappear,  // DamageableUnit::DieEventData
                Damage,
                AddExp,  // int: how much
                AddWeapon, UpgradeWeapon, EvolveWeapon, );

    Key key{};
    UnitEntity entity;
    const IUnitEventValue* data = nullptr;

    // The payload; none when it is of another type.
    template <class T> const T* valueAs() const {
        auto* typed = dynamic_cast<const UnitEventData<T>*>(data);
        return typed ? &typed->value : nullptr;
    }
    // The record of a PropertyChange, whatever the type of its value.
    const IEntityComponentChangedArg* changedArg() const { return data ? data->changedArg() : nullptr; }
};

// Something happens to the player's character.
struct CharacterEntityEvent {
    MEMBER_ENUM(Key, std::int32_t, CreateEquipmentRequest = 90, WeaponAdded = 100, WeaponUpgraded,
                WeaponEvolved, WeaponRemoved,
                TreasureGet,  // value: how many
                AnvilGet,     // the same
                GoldGet,      // the same
                CreateUltimateSkillRequest,
                CastUltimateRequest,  // the player asks for it; no entity
                UltimateCasted,       // with the component of the ultimate
                AddSupportCharacterRequest, );

    Key key{};
    UnitEntity unitEntity;
    UnitComponentData* componentData = nullptr;
    std::optional<int> value;
    bool operator==(const CharacterEntityEvent&) const = default;
};

}
