/*
 * Splits the text options of a wave into way of moving, weapon and range; bosses keep the
 * defaults.
 */
#include "battle/monsters/monsterspawnparam.h"

namespace Tavik {

MonsterSpawnParam::MonsterSpawnParam(bool isMovable, bool isBoss, bool isImmortal, bool isIgnoreSpawnOverlap,
                                     MovementOptions options)
    : isMovable(isMovable),
      isBoss(isBoss),
      isImmortal(isImmortal),
      isIgnoreSpawnOverlap(isIgnoreSpawnOverlap) {
    using Type = MonsterMoveBehaviorComponent::MovementType;
    if (isBoss) return;
    movementType = Type::FollowPlayer;
    auto named = options.empty() ? std::nullopt : runtime::enumParse<Type>(options.front(), true);
    if (!named) return;
    // SurroundShoot is 12: 12 & 8 makes it shoot, and 12 without the 8 leaves 4, Surround.
    shootProjectile = int(*named) & int(Type::Shoot);
    movementType = Type(int(*named) & ~int(Type::Shoot));
    if (options.size() < 2) return;

    if (movementType != Type::Idle && movementType != Type::FollowPlayer)
        movementOptions = options.subspan(1);
    // Weapon and range are counted from the end, as the numbers before them vary.
    skillId = options[options.size() - 2];
    attackRange = parseNumber<float>(options.back()).value_or(0);
}

}
