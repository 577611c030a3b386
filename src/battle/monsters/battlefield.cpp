#include "battle/monsters/battlefield.h"

#include "battle/monsters/monsterinstancemanager.h"
#include "battle/units/damageableunit.h"
#include "runtime/draw/camera.h"

namespace Tavik {

Ref<DamageableUnit> Battlefield::hero() {
    auto manager = MonsterInstanceManager::instance();
    return manager ? manager->targetPlayer : nullptr;
}

Rect Battlefield::view() {
    auto camera = Camera::main();
    return camera ? camera->view() : Rect();
}

bool Battlefield::isShown(Vec2) { return true; }

Vec2 Battlefield::insideStage(Vec2 position) { return position; }

}
