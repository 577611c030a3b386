/*
 * Looks up three child objects once, at registration, and writes to them late in each update. The
 * arrow gets an angle. The health bar gets a fill and the two colours of the band its ratio falls
 * in, and the cooldown bar gets the ratio of the main weapon.
 */
#include "battle/team/infodisplaycomponent.h"

#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "battle/weapons/weaponinstance.h"
#include "core/scenetools/sceneextensions.h"
#include "runtime/draw/spriterenderer.h"

namespace Tavik {

namespace {

struct HealthBand {
    Color bar, frame;
};
constexpr HealthBand DYING{{0.72f, 0.18f, 0.12f, 1}, {0.43f, 0.06f, 0.09f, 1}};
constexpr HealthBand HURT{{0.84f, 0.56f, 0, 1}, {0.43f, 0.23f, 0.06f, 1}};
constexpr HealthBand WELL{{0.17f, 0.72f, 0.12f, 1}, {0.09f, 0.43f, 0.06f, 1}};

}

void CharacterInfoDisplayComponent::onRegisterComponent(Unit& hero) {
    auto find = [&](std::string_view name) {
        return TransformExtension::findChildDepthFirst(hero.transform(), name);
    };
    _aim = find("aim");
    // Both bars are used later without a test, so the hero must have them with a SpriteRenderer.
    _healthBar = find("hp")->object().get<SpriteRenderer>();
    _cooldownBar = find("skillCooldownBar")->object().get<SpriteRenderer>();
}

void CharacterInfoDisplayComponent::lateUpdate(float) {
    // A facing angle of 90 leaves the arrow unturned.
    if (_aim) _aim->setAngle(owner->transformHolder->angle - 90);  // the arrow is drawn pointing up
    if (auto* stats = owner->entity.tryGet<CharacterStatComponentData>())
        showHealth(stats->MaxHealth > 0 ? stats->health() / stats->MaxHealth : 0);
    auto& weapon = character()->weaponControlComp->mainWeaponInstance;
    _cooldownBar->values.set(runtime::FILL_AMOUNT, weapon ? weapon->getCurrentCooldownRatio() : 0.f);
}

void CharacterInfoDisplayComponent::showHealth(float ratio) {
    // A limit belongs to the band above it: a ratio of 0.2 is HURT already and 0.4 is WELL, so 30
    // health of 100 shows HURT.
    const HealthBand& band = ratio < 0.2f ? DYING : ratio < 0.4f ? HURT : WELL;
    _healthBar->values.set(runtime::FILL_AMOUNT, ratio);
    _healthBar->values.set(runtime::BAR_COLOR, band.bar);
    _healthBar->values.set(runtime::FRAME_COLOR, band.frame);
}

}
