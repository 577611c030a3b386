/*
 * Takes an item through one life on the ground: initialize arms it, onPickUp decides whether it
 * may go, takeOff fixes the curve, and onFrame moves it until the listeners hear of its arrival.
 * isPicked and the enabled state change together, in takeOff and endFlight, so a resting item does
 * no work per frame. The collider goes off at take-off and comes back in initialize.
 */
#include "battle/drops/dropitemsceneobject.h"

#include "battle/effects/vfxmanager.h"
#include "battle/team/characterunit.h"
#include "battle/units/gloamrunlayerid.h"
#include "platform/audio/audio.h"

namespace Tavik {

// Orbs and coins come by the hundred. One chime in every frame would be a buzz; with gaps it is a trickle.
static void chime(bool isOneOfMany) {
    constexpr double GAP = 0.09;
    static double nextAt = 0;
    // Unscaled time keeps the gap at 0.09 seconds even when the game runs slow. Single finds skip
    // this test, but they still push nextAt on for orbs and coins.
    if (isOneOfMany && Time::unscaledTime() < nextAt) return;
    nextAt = Time::unscaledTime() + GAP;
    ViewAudio::playOneShot("getexp");
}

void DropItemSceneObject::fields(FieldList& f) {
    SimpleRecyclable::fields(f);
    f("vfxTemplate", vfxTemplate);
}

void DropItemSceneObject::onCreated() { object().layer = GloamrunLayerID::LayerID().InteractableLayer; }

void DropItemSceneObject::initialize(std::string id, PickupItemType itemType, int amount,
                                     Condition condition) {
    pickupId = std::move(id);
    type = itemType;
    quantity = amount;
    endFlight();
    // takeOff switched it off, so without this a reused item could not be touched.
    if (collider()) collider()->setEnabled(true);
    if (condition) setPickupCondition(std::move(condition));
}

void DropItemSceneObject::clear() {
    endFlight();  // an orb that grows is replaced, even in the air
    _pickUpEvent.RemoveAll();
}

bool DropItemSceneObject::isPickable(const Ref<Unit>& picker) const {
    return !_pickUpConditionFn || _pickUpConditionFn(picker);
}

Ref<Collider> DropItemSceneObject::collider() {
    if (!_collider) _collider = object().get<Collider>();
    return _collider;
}

void DropItemSceneObject::registerPickUpEvent(Callback<Ref<DropItemSceneObject>, Ref<Unit>> action) {
    _pickUpEvent.AddListener(std::move(action));
}

void DropItemSceneObject::onPickUp(Ref<Unit> picker) {
    constexpr float CLOSE_BY = 1.9998f;  // a hero's reach before anything widens it
    auto* player = dynamic_cast<CharacterUnit*>(picker.orNull());
    if (isPicked || !player || !isPickable(picker)) return;
    Vec2 away = transform().at() - player->position().xy();
    bool comesFromAfar = type == PickupItemType::Exp || type == PickupItemType::Gold;
    if (!comesFromAfar && away.length() > CLOSE_BY) return;

    chime(comesFromAfar);
    takeOff(player, away);
    VFXmanager::emit({.emitPos = _originPos, .template_ = vfxTemplate});
}

void DropItemSceneObject::takeOff(const Ref<CharacterUnit>& player, Vec2 away) {
    constexpr float SWING = 2, SHORTEST_FLIGHT = 0.15f;
    _player = player;
    _time = 0;
    _originPos = transform().at();
    // The control point lies 2 units further out: from (3, 0), with the player at the origin, the
    // item first heads for (5, 0).
    _checkPoint = _originPos + away.normalized() * SWING;
    // From 1 unit away or more, a random value of 0.5 gives 0.15 + 0.5 * 0.15 = 0.225 seconds. It
    // is never zero, and pickUpAnimation divides by it.
    duration = SHORTEST_FLIGHT + std::min(away.length(), 1.0f) * Random::value() * SHORTEST_FLIGHT;
    isPicked = true;
    if (collider()) collider()->setEnabled(false);
    setEnabled(true);
}

void DropItemSceneObject::onFrame() { pickUpAnimation(_player); }

void DropItemSceneObject::pickUpAnimation(const Ref<CharacterUnit>& player) {
    if (!player) return endFlight();
    _time += DungeonTime::deltaTime();
    float flown = std::min(_time / duration, 1.0f);
    // The end of the curve is read afresh in each frame, so the item also reaches a player who
    // runs.
    transform().setPosition(pointOnBezierCurve(_originPos, _checkPoint, player->position(), flown));
    if (_time < duration) return;
    // This must come before the listeners, who may put the item back into its pool: they find it
    // at rest, and nothing here changes it afterwards.
    endFlight();
    _pickUpEvent.Dispatch(this, player);
}

void DropItemSceneObject::endFlight() {
    isPicked = false;
    setEnabled(false);
}

Vec2 DropItemSceneObject::pointOnBezierCurve(Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    return lerp(lerp(p1.xy(), p2.xy(), t), lerp(p2.xy(), p3.xy(), t), t);
}

}
