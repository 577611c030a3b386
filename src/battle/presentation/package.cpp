/*
 * Makes the animation components and the three kinds of motion file known to the asset system.
 * Shared bases such as HeroAnimationController are not entered, only the classes built on them.
 */
#include "battle/presentation/package.h"

#include "battle/presentation/characteranimationcontroller.h"
#include "battle/presentation/flipbookanimationcontroller.h"
#include "battle/presentation/monsterskeletonanimationcontroller.h"
#include "battle/presentation/skeletonanimatorcontroller.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerPresentation() {
    ComponentTypes::add<CharacterSkeletonAnimationController, SupportCharacterSkeletonAnimationController,
                        UnitSkeletonAnimatorController>();
    ComponentTypes::add<MonsterUnitAnimationControlCenter, BossUnitFlipBookAnimationController,
                        MonsterUnitFlipBookAnimationController, MonsterUnitSkeletonAnimationController,
                        StaticMonsterUnitSkeletonAnimationController>();
    // Each record type has its own file ending, and none is the tail of another.
    // UnitAnimationTemplateSO has none, as it serves only as a base.
    Assets::addRecord<MonsterUnitAnimationTemplateSO>(".monstermotions.json");
    Assets::addRecord<BossUnitAnimationTemplateSO>(".bossmotions.json");
    Assets::addRecord<CharacterUnitAnimationTemplateSO>(".heromotions.json");
}

}
