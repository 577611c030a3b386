/*
 * Searches a circle around the owner through physics and calls onPickUp, with the owner as
 * argument, on what it finds there that is an IPickupable.
 */
#include "battle/team/interactcomponent.h"

#include "battle/combat/shapearea.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "battle/units/gloamrunlayerid.h"
#include "runtime/physics/physics.h"

namespace Tavik {

float CharacterInteractComponent::scanRadius() const {
    constexpr float RANGE_WITHOUT_STATS = 6;
    auto* stats = owner->entity.tryGet<CharacterStatComponentData>();
    // The scale applies to the fallback too: without stats the radius is 6 times DUNGEON_SCALE.
    return (stats ? stats->PickUpRangeScaler : RANGE_WITHOUT_STATS) * DUNGEON_SCALE;
}

void CharacterInteractComponent::update(float) {
    if (DungeonTime::frameCount() % 2 != 0) return;
    LayerMask things = GloamrunLayerID::maskOf(GloamrunLayerID::LayerID().InteractableLayer);
    int count = Physics::overlapCircle(owner->position().xy(), scanRadius(), {things}, _scanBuffer);
    // The buffer outlives the call, so just the first `count` entries belong to this scan.
    for (Ref<Collider> collider : std::span(_scanBuffer).first(count))
        if (auto thing = collider ? collider->object().get<IPickupable>() : nullptr) thing->onPickUp(owner);
}

}
