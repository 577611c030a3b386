/*
 * Gives a picked-up thing its effect. applyPickupItem hands the type to takeEffect, which tells
 * the bus, heals, charges the ultimate or calls in the orbs, and then fires the unit's pick-up
 * counter. A magnet leads back to the field through pickUpAllExp, where the orbs merely set out;
 * their experience is not granted here.
 */
#include "battle/drops/pickupsystem.h"

#include "battle/drops/dropitemfactory.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterunit.h"

namespace Tavik {

static void heal(Unit& unit, int percent) {
    constexpr int REQUEST_OF_FOOD = 3;
    auto* eater = dynamic_cast<TargetableUnit*>(&unit);
    auto* stats = UnitStat::getStatOf(unit.entity);
    // Healing needs a body that can take effects and stats to measure by; if either is missing,
    // nothing happens.
    if (!eater || !stats) return;
    TargetingStats meal(unit.entity, unit, REQUEST_OF_FOOD, {"Heal", HitChannel::SourceType::PickUpItem}, 0,
                        true);
    // The quantity of food is a percentage of full health: 30 with a MaxHealth of 200 heals 60.
    meal.addEffect(HitEffect::EffectType::Heal, stats->MaxHealth * float(percent) / 100, 0);
    eater->takeEffect(meal);
}

// False for what nobody can pick up.
static bool takeEffect(PickupItemType type, int quantity, Unit& unit) {
    using Key = CharacterEntityEvent::Key;
    auto bus = DungeonEventSystem::instance();
    switch (type) {
        case PickupItemType::Exp:
            bus->dispatchUnitEntityEvent(unit.entity, UnitEntityEvent::Key::AddExp, quantity);
            return true;
        case PickupItemType::Gold:
            bus->dispatchCharacterEntityEvent(Key::GoldGet, unit.entity, nullptr, quantity);
            return true;
        case PickupItemType::Treasure:
            bus->dispatchCharacterEntityEvent(Key::TreasureGet, unit.entity, nullptr, quantity);
            return true;
        case PickupItemType::Anvil:
            bus->dispatchCharacterEntityEvent(Key::AnvilGet, unit.entity, nullptr, quantity);
            return true;
        case PickupItemType::Food:
            heal(unit, quantity);
            return true;
        case PickupItemType::Magnet:
            PickupSystem::pickUpAllExp();
            return true;
        case PickupItemType::UltCharger:
            unit.entity.getRef<CharacterUltimateComponentData>().addProgress(float(quantity));
            return true;
        case PickupItemType::SupportCharacter:
            LogUtil::logWarning("Support Character Pickup is not implemented yet.");
            return true;
        default:
            return false;
    }
}

void PickupSystem::applyPickupItem(PickupItemType type, int quantity, const Ref<Unit>& unit) {
    if (!unit) return;
    UnitEntity entity = unit->entity;
    // False stops the count for types such as None and Material. True means that the type is
    // known, not that it changed anything: food still counts for a unit that could not be healed.
    if (!takeEffect(type, quantity, *unit)) return;
    if (auto* condition = UnitStat::getConditionOf(entity))
        condition->conditionEvent.everyPickUpCount.fire(entity);
}

void PickupSystem::pickUpAllExp() {
    auto player = DungeonPlayerController::instance();
    Ref<Unit> hero = player ? player->currentCharacter() : nullptr;
    // onPickUp only starts a flight, and listeners hear of it in a later frame, so they do not
    // change the list during this loop. Without a hero the orbs stay where they are, as do those
    // whose condition refuses him.
    for (auto& orb : DropItemFactory::instance().getAllExpItems())
        if (orb) orb->onPickUp(hero);
}

}
