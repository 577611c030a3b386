// The systems of the game. A frame updates them in this order, so buffs run out before the stats drop what
// has run out, and the dead are gone before monsters attack.
#include "battle/systems/unitsystemmanager.h"

namespace Tavik {

List<Ptr<UnitSystem>> createUnitSystems() {
    return {
        // makePtr<DamageSystem>(),
        // makePtr<BuffSystem>(),
        // makePtr<CharacterStatSystem>(),
        // makePtr<CombatEffectSystem>(),
        // makePtr<DeathSystem>(),
        // makePtr<DropItemSystem>(),
        // makePtr<ExpireSystem>(),
        // makePtr<LevelSystem>(),
        // makePtr<CharacterEquipmentSystem>(),
        // makePtr<CharacterSkillSystem>(),
        // makePtr<CharacterUltimateSystem>(),
        // makePtr<DynamicSkillSystem>(),
        // makePtr<MemberCharacterSystem>(),
        // makePtr<AttackAreaIndicatorSystem>(),
        // makePtr<MonsterAttackSystem>(),
    };
}

}
