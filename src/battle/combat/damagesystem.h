#pragma once
// The rule of damage: the sender's attack times the effect's value, half as much again when it is critical.
// There is no armour and no spread.
#include <functional>

#include "battle/combat/colliderbuffer.h"
#include "battle/combat/shapearea.h"
#include "battle/combat/targetingstats.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class DamageableUnit;
class UnitConditionComponentData;
class UnitStatComponentData;

class DamageSystem final : public UnitSystem {
public:
    // Takes the health, tells everybody, and starts the victim's death when none is left. An empty result
    // where the sender or the victim has no stats any more.
    static TakeEffectResult resolveDamageTaken(UnitEntity victim, DamageableUnit& victimUnit,
                                               UnitConditionComponentData* victimCond,
                                               const TargetingStats& req, float damageBase);

    // Its steps. `totalMultiplier` becomes 1, or 1.5 for a critical hit.
    static float calculateDamage(float damageBase, const UnitStatComponentData& dealerStat,
                                 const UnitStatComponentData& victimStat, float& totalMultiplier);
    static bool isCriticalHit(const UnitStatComponentData& dealerStat);
    static float applyCritical(float baseDamage, const UnitStatComponentData& dealerStat,
                               float& totalMultiplier);
    static void applyDamageToStat(UnitStatComponentData& stat, float dmg, TargetHitFlag& flags);
    // The victim's skills and the statistics hear of it; where he is no hero, a number is shown and a sound
    // played.
    static void onTargetDamagedEvent(UnitEntity victim, const Unit& victimUnit,
                                     UnitConditionComponentData* victimCond, const TargetingStats& req,
                                     float damageApplied, float totalMultiplier);
    static void onDealerDealtDamageEvent(UnitEntity dealer, const UnitStatComponentData& dealerStat,
                                         const TargetingStats& req, float calculatedDamage,
                                         float totalMultiplier);

    // Finds who is in an area. The scans answer how many they have written, and let the buffer grow until all
    // fit.
    struct Util {
        // A rectangle begins at the origin and runs along the direction. Cones find nobody.
        static int hitScan(const ShapeArea& hitBox, ColliderBuffer2D* hitsBuffer, const QueryFilter& filter2D,
                           Vec2 origin, Vec2 direction);
        // These take units of the world.
        static int hitScan_Circle(float radius, Vec2 pos, ColliderBuffer2D& hitsBuffer,
                                  const QueryFilter& filter2D);
        static int hitScan_Rect(Vec2 size, Vec2 centre, ColliderBuffer2D& hitsBuffer,
                                const QueryFilter& filter, Vec2 direction);
        static int hitScan_Cone() { return 0; }

        // Calls back for those of them that are targets, until `hitLoopFn` says that it is enough.
        static void tryHit(int hitScannedCount, ColliderBuffer2D& hitsBuffer,
                           const std::function<void(Ref<ITargetSceneObject>)>& onHitTargetCb,
                           const std::function<bool()>& hitLoopFn);
    };
};

}
