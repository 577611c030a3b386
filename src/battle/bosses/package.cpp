/*
 * Registers the component types, the tree tasks and the sprite sheet record that bosses need, all
 * in one call.
 */
#include "battle/bosses/package.h"

#include "battle/bosses/attacktasks.h"
#include "battle/bosses/bossanimationcontroller.h"
#include "battle/bosses/bossskills.h"
#include "battle/bosses/bossunit.h"
#include "battle/bosses/movetasks.h"
#include "battle/bosses/sensetasks.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerBosses() {
    using namespace Gloamrun::Dungeon::Monster::Behaviour;
    using runtime::TaskTypes;
    ComponentTypes::add<BossUnit, BossUnitSkeletonAnimationController, MonsterSkillConfigHolder>();
    // Only tasks that a tree can hold are listed; shared bases such as `RushBehaviour` are left
    // out. A new task in one of the task headers needs its entry here as well.
    TaskTypes::add<SkillCooldownCondition, UnitHpCondition, RangeComparision>();
    TaskTypes::add<GetCharacter, SetBossTarget, GetCharacterPos>();
    TaskTypes::add<Dash, MoveToPosActionBehavior, MoveTowardsPlayer, TeleportToPos, TeleportTowardsPlayer>();
    TaskTypes::add<FireProjectile, PlaySkeletonAnimation, ShowTargetFromUnitToPosAction,
                   ShowTargetToUnitAction>();
    Assets::addRecord<MonsterSpriteSheetData>(".spritesheet.json");
}

}
