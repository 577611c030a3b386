#include "data/packages.h"

#include "battle/units/characterassetconfig.h"
#include "platform/packages.h"
#include "runtime/assets/assets.h"
#include "runtime/packages.h"
#include "runtime/physics/physics.h"

namespace Tavik {

void registerGame() {
    enum Layer { Default, UI, Monster, Ghost, Character, Interactable, Wall, Count };
    runtime::setLayerNames({{Default, "Default"},
                            {UI, "UI"},
                            {Monster, "Monster"},
                            {Ghost, "Ghost"},
                            {Character, "Character"},
                            {Interactable, "Interactable"},
                            {Wall, "Wall"}});
    // Monsters push each other and stop at walls and heroes; ghosts pass through everything.
    for (int other = 0; other < Count; ++other) runtime::Physics::setLayersCollide(Ghost, other, false);

    runtime::registerRuntime();
    registerPlatform();
    runtime::Assets::addRecord<CharacterAssetConfig>(".character.json");
}

}
