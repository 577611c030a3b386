#include "battle/presentation/package.h"

#include "battle/presentation/characteranimationcontroller.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerPresentation() {
    ComponentTypes::add<CharacterSkeletonAnimationController, SupportCharacterSkeletonAnimationController>();
    Assets::addRecord<MonsterUnitAnimationTemplateSO>(".monstermotions.json");
    Assets::addRecord<BossUnitAnimationTemplateSO>(".bossmotions.json");
    Assets::addRecord<CharacterUnitAnimationTemplateSO>(".heromotions.json");
}

}
