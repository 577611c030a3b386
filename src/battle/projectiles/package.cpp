/*
 * Adds the component types of projectiles, with their helpers and effect visuals, to
 * ComponentTypes in one call.
 */
#include "battle/projectiles/package.h"

#include "battle/combat/effectvisual.h"
#include "battle/projectiles/overlife.h"
#include "battle/projectiles/projectiledirectional.h"
#include "battle/projectiles/projectileextras.h"
#include "battle/projectiles/projectilefollow.h"
#include "battle/projectiles/projectileorbital.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerProjectiles() {
    // The base Projectile is not in the list; ProjectileStatic, which adds nothing to it, is the
    // kind for a shot that stays in place.
    ComponentTypes::add<ProjectileStatic, ProjectileImmediate, ProjectileFollow,
                        ProjectileFollowDirectDamage>();
    ComponentTypes::add<ProjectileDirectional, ProjectileDirectionalDamage,
                        ProjectileDirectionalRicochetDamage>();
    ComponentTypes::add<ProjectileOrbital, ProjectileOrbitalDamage>();
    ComponentTypes::add<RotateProjectile, ScaleBoxCollider, ScaleCircleCollider, ScalePolygonCollider>();
    ComponentTypes::add<OverLife, ActionEventVisual, EffectVisual>();
}

}
