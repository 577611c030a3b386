/*
 * Turns one hit into lost health, and finds which objects lie in an area. A hit runs in a fixed
 * order: the damage is worked out, taken from the victim's stats, told to the victim's side and
 * then the dealer's, and only after that does the death start. The scans fill a buffer of the
 * caller's and answer a count; tryHit needs that count with the same buffer, and turns objects
 * into targets through TargetLookUpTable. No state is kept here between calls.
 */
#include "battle/combat/damagesystem.h"

#include "battle/combat/battlesound.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/combat/targetlookuptable.h"
#include "battle/effects/damagepopupevent.h"
#include "battle/space/geometry.h"
#include "battle/stats/unitconditioncomponentdata.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/units/damageableunit.h"
#include "runtime/random.h"

namespace Tavik {

TakeEffectResult DamageSystem::resolveDamageTaken(UnitEntity victim, DamageableUnit& victimUnit,
                                                  UnitConditionComponentData* victimCond,
                                                  const TargetingStats& req, float damageBase) {
    // Both stats are looked up before anything changes, so when one is missing there is no damage,
    // no event and no sound.
    auto* dealerStat = UnitStat::getStatOf(req.senderEntity);
    auto* victimStat = UnitStat::getStatOf(victim);
    if (!dealerStat || !victimStat) return {};

    float multiplier = 1;
    float damage = calculateDamage(damageBase, *dealerStat, *victimStat, multiplier);
    TargetHitFlag flags{};
    applyDamageToStat(*victimStat, damage, flags);
    // Both events get the calculated damage, not what the stat had left to lose.
    onTargetDamagedEvent(victim, victimUnit, victimCond, req, damage, multiplier);
    onDealerDealtDamageEvent(req.senderEntity, *dealerStat, req, damage, multiplier);
    // Death starts after the events, so their listeners run before startDie is called.
    if (hasFlag(flags, TargetHitFlag::LethalHit)) victimUnit.startDie(req.senderUnit, true);
    // The result carries the change in health, so 30 damage is reported as -30.
    return {req, flags, -damage};
}

float DamageSystem::calculateDamage(float damageBase, const UnitStatComponentData& dealerStat,
                                    const UnitStatComponentData&, float& totalMultiplier) {
    totalMultiplier = 1;
    // With an Attack of 20 and a base of 1.5 this is 30; a critical hit makes it 45 and the
    // multiplier 1.5.
    float damage = dealerStat.Attack * damageBase;
    return isCriticalHit(dealerStat) ? applyCritical(damage, dealerStat, totalMultiplier) : damage;
}

bool DamageSystem::isCriticalHit(const UnitStatComponentData& dealerStat) {
    // The second test makes a chance of 1 or more certain, whatever number was drawn. The draw
    // comes first, so it is used up even then.
    return Random::value() < dealerStat.CriticalChance || dealerStat.CriticalChance >= 1;
}

float DamageSystem::applyCritical(float baseDamage, const UnitStatComponentData&, float& totalMultiplier) {
    constexpr float BONUS = 0.5f;
    // The bonus is added, not multiplied in. It agrees with the factor below because
    // calculateDamage has set the multiplier to 1 beforehand.
    totalMultiplier += BONUS;
    return baseDamage * (1 + BONUS);
}

void DamageSystem::applyDamageToStat(UnitStatComponentData& stat, float dmg, TargetHitFlag& flags) {
    auto [hit, killed] = stat.takeDamage(dmg);
    // Flags are added to those already set: a blow that hits and kills leaves Damaged and
    // LethalHit, 2 + 4 = 6.
    setFlagRef(flags, hit ? TargetHitFlag::Damaged : TargetHitFlag::DeadBeforeHit);
    if (killed) setFlagRef(flags, TargetHitFlag::LethalHit);
}

static void playHitSound(UnitEntity::Tag victim) {
    if (victim == UnitEntity::Tag::Monster || victim == UnitEntity::Tag::Boss) playBattleSound("monster_hit");
    if (victim == UnitEntity::Tag::MapObject) playBattleSound("map_obj_hit");
}

void DamageSystem::onTargetDamagedEvent(UnitEntity victim, const Unit& victimUnit,
                                        UnitConditionComponentData* victimCond, const TargetingStats& req,
                                        float damageApplied, float totalMultiplier) {
    if (damageApplied <= 0) return;
    if (victimCond)
        victimCond->conditionEvent.OnReceiveDamage.fire(
            {.caster = victim, .float1 = damageApplied, .float2 = totalMultiplier});
    if (!req.hitChannel.id.empty())
        DungeonRecorder::instance().updateDamageStat(req.hitChannel, damageApplied);
    // Characters leave only here, so their skills and the damage statistics have already heard of
    // the hit.
    if (victim.tag == UnitEntity::Tag::Character) return;
    DamagePopUpEvent::emitDamagePopUp(damageApplied, victimUnit.position(), totalMultiplier);
    if (req.playEffectDefaultSound) playHitSound(victim.tag);
}

void DamageSystem::onDealerDealtDamageEvent(UnitEntity dealer, const UnitStatComponentData&,
                                            const TargetingStats&, float calculatedDamage,
                                            float totalMultiplier) {
    // A multiplier above 1 is the sign of a critical hit: 1.5 goes on, 1 stops here.
    if (calculatedDamage <= 0 || totalMultiplier <= 1) return;
    if (auto* condition = UnitStat::getConditionOf(dealer))
        condition->conditionEvent.everyCriticalHitCount.fire(dealer);
}

// ---- scans

template <class Query> static int untilAllFit(ColliderBuffer2D& buffer, Query query) {
    constexpr int MOST = 9999;
    int count = query();
    // A full buffer cannot show whether something was left out, so the whole query runs again with
    // twice the room: 16 found in 16 places leads to 32. The max lets an empty buffer start at 1,
    // and a count above 9999 ends the growth.
    while (count >= buffer.size() && count <= MOST) {
        buffer.resize(std::max(1, 2 * buffer.size()), false);
        count = query();
    }
    return count;
}

int DamageSystem::Util::hitScan(const ShapeArea& hitBox, ColliderBuffer2D* hitsBuffer,
                                const QueryFilter& filter2D, Vec2 origin, Vec2 direction) {
    if (!hitsBuffer) return 0;
    switch (hitBox.shapeType) {
        case ShapeArea::AreaShapeType::Circle:
            return hitScan_Circle(hitBox.getRadius(1, true), origin, *hitsBuffer, filter2D);
        case ShapeArea::AreaShapeType::Rect:
            return hitScan_Rect(hitBox.getWidthHeight(1, true),
                                hitBox.getRectBoundCentre(origin, direction, 1, true), *hitsBuffer, filter2D,
                                direction);
        default:
            return 0;
    }
}

int DamageSystem::Util::hitScan_Circle(float radius, Vec2 pos, ColliderBuffer2D& hitsBuffer,
                                       const QueryFilter& filter2D) {
    return untilAllFit(hitsBuffer, [&] { return hitsBuffer.overlapCircle2D(pos, radius, filter2D); });
}

int DamageSystem::Util::hitScan_Rect(Vec2 size, Vec2 centre, ColliderBuffer2D& hitsBuffer,
                                     const QueryFilter& filter, Vec2 direction) {
    // Measured against +y, because the height of the size is its y and has to lie along the
    // direction.
    float angle = AngleExtension::angle0360(direction, {0, 1});
    return untilAllFit(hitsBuffer, [&] { return hitsBuffer.overlapBox2D(centre, size, angle, filter); });
}

void DamageSystem::Util::tryHit(int hitScannedCount, ColliderBuffer2D& hitsBuffer,
                                const std::function<void(Ref<ITargetSceneObject>)>& onHitTargetCb,
                                const std::function<bool()>& hitLoopFn) {
    // A count larger than the buffer would read past its end, so the whole call is refused.
    if (hitScannedCount > hitsBuffer.size()) return LogUtil::logError("hitScannedCount > hitsBuffer.Length");
    for (int i = 0; i < hitScannedCount; ++i) {
        Ref<ITargetSceneObject> target;
        if (!TargetLookUpTable::tryGetTarget(hitsBuffer.buffer()[i], target)) continue;
        if (onHitTargetCb) onHitTargetCb(target);
        // Asked after each target, not before, so the first target found is hit even if the limit
        // is already reached. Objects without a target are skipped and do not ask.
        if (hitLoopFn && hitLoopFn()) return;
    }
}

}
