/*
 * Tells how heroes and monsters differ in look, targets and numbers, though both draw on the
 * preloaded levels. A hero's numbers start from the row of the level and are scaled by the owner's
 * stats as they stand at that moment. The main weapon builds on these results and adds stats of
 * its own, so its factors pile up. Monsters take their look from the first level.
 */
#include "battle/skills/tabledeployers.h"

#include "battle/skills/behaviour.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/units/gloamrunlayerid.h"
#include "battle/units/unit.h"

namespace Tavik {

using Property = UnitStat::PropertyType;

// ---- heroes

Ptr<SkillTemplateSO> CharacterAttackSkillDeployer::templateSO() const {
    return levelPreloadedCache ? levelPreloadedCache->getTemplate(currentlevel) : nullptr;
}

LayerMask CharacterAttackSkillDeployer::hitLayerMask() const {
    return GloamrunLayerID::LayerID().MonsterAndGhostAndWallMask;
}

// The preloaded levels are shared between the copies, while the behaviour and the sub-deployers
// are cloned, because a behaviour keeps state of its own, such as its tracked projectiles.
UnitAttackSkillDeployer::Shared CharacterAttackSkillDeployer::clone() {
    auto cloneOf = [](const auto& original) { return original ? original->clone() : nullptr; };
    auto copy = makePtr<CharacterAttackSkillDeployer>();
    copy->id = id;
    copy->levelPreloadedCache = levelPreloadedCache;
    copy->currentlevel = currentlevel;
    copy->setSkillBehaviour(cloneOf(behaviour));
    copy->subDeployer_OnEmit = cloneOf(subDeployer_OnEmit);
    copy->subDeployer_OnExpire = cloneOf(subDeployer_OnExpire);
    copy->subDeployer_OnHit = cloneOf(subDeployer_OnHit);
    return copy;
}

// The fallback has to be neutral for the sum it enters: 1 for a factor, 0 for something added.
float CharacterAttackSkillDeployer::SkillStatProvider::statOfOwner(Property type, float otherwise) const {
    auto* stats = dep->owner ? UnitStat::getStatOf(dep->owner->entity) : nullptr;
    return stats ? stats->getStatRef(type).stat.finalValue : otherwise;
}

ShapeArea CharacterAttackSkillDeployer::SkillStatProvider::hitBox() const {
    return LevelRowStatProvider::hitBox().multiply(statOfOwner(Property::ProjectileHitBoxScaler));
}

float CharacterAttackSkillDeployer::SkillStatProvider::castFrequency() const {
    return row().castFrequency * statOfOwner(Property::CastFrequency);
}

float CharacterAttackSkillDeployer::SkillStatProvider::lifetime() const {
    return row().lifetime * statOfOwner(Property::ProjectileLifetimeScaler);
}

float CharacterAttackSkillDeployer::SkillStatProvider::projectileSpeed() const {
    return row().projectileSpeed * statOfOwner(Property::ProjectileSpeed);
}

float CharacterAttackSkillDeployer::SkillStatProvider::knockBackRange() const {
    return row().knockBackRange * statOfOwner(Property::KnockBackScaler);
}

ShapeArea UnitStat::MainWeaponSkillStatProvider::hitBox() const {
    return SkillStatProvider::hitBox().multiply(statOfOwner(Property::MainWeaponHitBoxScaler));
}

// Both factors count: 1.2 for casts in general and 1.5 for the main weapon make 1.8 times the
// row's frequency.
float UnitStat::MainWeaponSkillStatProvider::castFrequency() const {
    return SkillStatProvider::castFrequency() * statOfOwner(Property::MainWeaponCastFrequency);
}

int UnitStat::MainWeaponSkillStatProvider::emitCount() const {
    constexpr float MOST = 10000;
    // Bounded so that the conversion to int stays in range. A negative stat takes shots away, and
    // with fewer than one left isAbleToCast refuses the cast.
    float extra = std::clamp(statOfOwner(Property::MainWeaponExtraEmitCount, 0), -MOST, MOST);
    return row().emitCount + int(std::nearbyint(extra));  // halves go to the even neighbour
}

// ---- monsters

Ptr<SkillTemplateSO> MonsterAttackSkillDeployer::templateSO() const {
    return levelPreloadedCache ? levelPreloadedCache->getTemplate(1) : nullptr;
}

LayerMask MonsterAttackSkillDeployer::hitLayerMask() const {
    return GloamrunLayerID::maskOf(GloamrunLayerID::LayerID().CharacterLayer);
}

}
