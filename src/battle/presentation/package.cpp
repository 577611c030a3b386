#include "battle/presentation/package.h"

#include "battle/presentation/animationtemplates.h"

namespace Tavik {

void registerPresentation() {
    Assets::addRecord<MonsterUnitAnimationTemplateSO>(".monstermotions.json");
    Assets::addRecord<BossUnitAnimationTemplateSO>(".bossmotions.json");
    Assets::addRecord<CharacterUnitAnimationTemplateSO>(".heromotions.json");
}

}
