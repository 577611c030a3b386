#pragma once
// Something that lies on the ground. When the lead comes near it swings away from him, flies to him, and
// tells its listeners that it has arrived. DropItemFactory makes them and takes them back.
#include <functional>

#include "battle/battlerow.h"
#include "battle/effects/vfxtemplate.h"
#include "battle/team/charactercomponent.h"
#include "core/events/relay.h"
#include "data/battle/pickupsinfo.h"
#include "runtime/physics/collider.h"

namespace Tavik {

class CharacterUnit;

class DropItemSceneObject : public SimpleRecyclable, public IPickupable {
public:
    static constexpr auto FRAME_ROW = BattleRow::Drops;
    using Condition = std::function<bool(const Ref<Unit>& picker)>;

    VFXTemplate vfxTemplate;  // shown where it takes off
    void fields(FieldList& f);

    std::string pickupId;
    PickupItemType type = PickupItemType::Exp;
    int quantity = 0;
    bool isPicked = false;  // it is in the air
    float duration = 1;     // of its flight

    // For every life. Without a condition it keeps the one that it had.
    void initialize(std::string id, PickupItemType itemType, int amount, Condition condition = {});
    void setPickupCondition(Condition condition) { _pickUpConditionFn = std::move(condition); }
    virtual bool isPickable(const Ref<Unit>& picker) const;
    Ref<Collider> collider();

    // Until it goes back to its pool.
    void registerPickUpEvent(Callback<Ref<DropItemSceneObject>, Ref<Unit>> action);

    // Only for the lead. Experience and gold come from anywhere, all else from close by.
    void onPickUp(Ref<Unit> picker) override;
    // One frame of the flight.
    void pickUpAnimation(const Ref<CharacterUnit>& player);
    static Vec2 pointOnBezierCurve(Vec3 p1, Vec3 p2, Vec3 p3, float t);

    void onCreated() override;
    void onFrame() override;  // it is enabled only in the air
    void clear() override;

private:
    void takeOff(const Ref<CharacterUnit>& player, Vec2 away);
    void endFlight();

    Ref<Collider> _collider;
    Condition _pickUpConditionFn;
    Ref<CharacterUnit> _player;  // to whom it flies
    float _time = 0;
    Vec2 _originPos, _checkPoint;
    Relay<Ref<DropItemSceneObject>, Ref<Unit>> _pickUpEvent;
};

}
