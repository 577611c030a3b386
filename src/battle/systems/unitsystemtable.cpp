// The systems of the game. A frame updates them in this order, so buffs run out before the stats drop what
// has run out, and the dead are gone before monsters attack.
#include "battle/combat/combateffectsystem.h"
#include "battle/combat/damagesystem.h"
#include "battle/drops/dropitemsystem.h"
#include "battle/dynamicskills/characterskillsystem.h"
#include "battle/dynamicskills/characterultimatesystem.h"
#include "battle/dynamicskills/dynamicskillsystem.h"
#include "battle/effects/areaindicator.h"
#include "battle/equipment/equipmentsystem.h"
#include "battle/monsters/monsterattack.h"
#include "battle/systems/buffsystem.h"
#include "battle/systems/characterstatsystem.h"
#include "battle/systems/deathsystem.h"
#include "battle/systems/expiresystem.h"
#include "battle/systems/levelsystem.h"
#include "battle/systems/unitsystemmanager.h"
#include "battle/team/membercharactersystem.h"

namespace Tavik {

List<Ptr<UnitSystem>> createUnitSystems() {
    // clang-format off
    return {
        makePtr<DamageSystem>(),
        makePtr<BuffSystem>(),
        makePtr<CharacterStatSystem>(),
        makePtr<CombatEffectSystem>(),
        makePtr<DeathSystem>(),
        makePtr<DropItemSystem>(),
        makePtr<ExpireSystem>(),
        makePtr<LevelSystem>(),
        makePtr<CharacterEquipmentSystem>(),
        makePtr<CharacterSkillSystem>(),
        makePtr<CharacterUltimateSystem>(),
        makePtr<DynamicSkillSystem>(),
        makePtr<MemberCharacterSystem>(),
        makePtr<AttackAreaIndicatorSystem>(),
        makePtr<MonsterAttackSystem>(),
    };
    // clang-format on
}

}
