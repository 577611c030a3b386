/*
 * Queues changes of equipment and applies them one at a time. The create methods only append;
 * carryOutRequests pops a request and carryOut picks the function for its kind. That function
 * writes the state into the CharacterEquipmentComponentData of the entity, then passes the state
 * it gets back to WeaponControlComponent for a weapon, or binds new skills for a supply. The queue
 * exists from initialize to onDisable, and a request made outside that time is dropped.
 */
#include "battle/equipment/equipmentsystem.h"

#include <deque>

#include "battle/battlescoped.h"
#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/stats/lifecomponents.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/weaponinfo.h"

namespace Tavik {

namespace {

using Request = CharacterEquipmentSystem::EquipmentRequest;

// None outside of a battle.
std::optional<std::deque<Request>>& requestQueue() {
    // The holder is allocated once and never deleted, so no destructor runs on it at exit. An
    // optional without a value means that requests are not accepted; an empty deque only means
    // that none is waiting.
    static auto& ofTheBattle = *new BattleScoped<std::optional<std::deque<Request>>>;
    return *ofTheBattle;
}

void enqueue(Request request) {
    if (requestQueue()) requestQueue()->push_back(std::move(request));
}

CharacterEquipmentComponentData& equipmentOf(const Request& request) {
    return request.requestEntity.getRef<CharacterEquipmentComponentData>();
}

// The team has no body, and so nobody to tell.
void tellWeapons(const Request& request,
                 void (WeaponControlComponent::*notify)(const Ptr<CharacterEquipmentState>&),
                 const Ptr<CharacterEquipmentState>& result) {
    auto* link = request.requestEntity.tryGet<UnitBodyComponentData>();
    auto* weapons = link && link->body ? link->body->getUnitComponent<WeaponControlComponent>() : nullptr;
    if (weapons) (weapons->*notify)(result);
}

// The component answers the very state that was asked for, or none.
bool validate(const Request& request, const Ptr<CharacterEquipmentState>& result) {
    if (!result)
        LogUtil::logError(
            formatText("Equipment Result State is missing during Validation of {0}!", request.requestType));
    return bool(result);
}

// The old deployer has to go first: it is unbound while the supply still knows it, and the supply
// is free to take a new one without the override warning.
void replaceSupplySkills(CharacterEquipmentState& supply, UnitEntity owner) {
    supply.removeDynamicSkillDeployer(owner);
    for (const SkillLevelPair& pair : supply.getInfo()->getLevelInfo(supply.level).skills) {
        Info<DynamicSkillInfo> skill;
        // An unknown skill id is logged and the loop goes on, so the other skills of the level are
        // still added.
        if (!DynamicSkillInfo::manager().tryGetValue(pair.id, skill))
            LogUtil::logError("Unable to get Dynamic Skill Info " + pair.id);
        else if (auto* level = skill->getLevelInfo(pair.level))
            ITeamSkills::current()->addSkill(supply, owner, *level);
    }
}

void add(const Request& request) {
    Ptr<CharacterEquipmentState> result = equipmentOf(request).addEquipment(*request.state);
    if (!validate(request, result)) return;
    if (result->type == EquipmentType::Weapon)
        return tellWeapons(request, &WeaponControlComponent::entityWeaponAdded, result);
    // The state may be a copy of one that another holds, whose skills are not this one's to take away.
    result->dynamicSkillDeployer = nullptr;
    // With the deployer emptied above, the removal in here finds nothing to unbind, and only the
    // skills of the current level are added.
    replaceSupplySkills(*result, request.requestEntity);
}

void upgrade(const Request& request) {
    Ptr<CharacterEquipmentState> result = equipmentOf(request).setEquipment(*request.state);
    if (!validate(request, result)) return;
    if (result->type == EquipmentType::Weapon)
        return tellWeapons(request, &WeaponControlComponent::entityWeaponUpgrade, result);
    // Unlike in add, the deployer is left in place, so the skills of the former level are unbound
    // before those of the new level come.
    replaceSupplySkills(*result, request.requestEntity);
}

void evolve(const Request& request) {
    if (request.state->type == EquipmentType::Supply)
        return LogUtil::logError("Supply equipment cannot be evolved: " + request.state->id);
    // Checked before the level is touched, so a state that is in no table keeps its level.
    if (!request.state->getInfo()) return;
    // This writes into the state that the caller handed over, not into a copy. Its finalFormIndex
    // stays as given, and -1 later reads as the first form.
    request.state->level = EVO_LEVEL;
    Ptr<CharacterEquipmentState> result = equipmentOf(request).setEquipment(*request.state);
    if (validate(request, result)) tellWeapons(request, &WeaponControlComponent::entityWeaponEvolved, result);
}

void setMainWeapon(const Request& request) {
    // The current request has already left the queue, so a match is a later one of the same type
    // for the same entity. With A and then B queued for one hero, A finds B and is ignored, then B
    // finds none and is applied.
    if (std::ranges::count(*requestQueue(), request) > 0)
        return LogUtil::logWarning("Ignoring current MainWeaponSetRequest " + request.state->id);
    auto weapon = castPtr<const WeaponInfo>(request.state->getInfo());
    if (!weapon) return;  // the table has complained; the hero keeps what he has
    Ptr<CharacterEquipmentState> result = equipmentOf(request).setMainWeapon(*weapon, 1, true, -1);
    // The result goes on without validate: if it is none, entityMainWeaponSet turns it away
    // through isWeapon.
    tellWeapons(request, &WeaponControlComponent::entityMainWeaponSet, result);
}

void carryOut(const Request& request) {
    // Tested when the request is carried out and not when it is made, because the entity may have
    // become invalid while the request waited.
    if (!request.state || request.state->type == EquipmentType::None || !request.requestEntity.isValid())
        return;
    switch (request.requestType) {
        case Request::Type::Add:
            return add(request);
        case Request::Type::Upgrade:
            return upgrade(request);
        case Request::Type::Evolve:
            return evolve(request);
        case Request::Type::SetMainWeapon:
            return setMainWeapon(request);
        case Request::Type::None:
        case Request::Type::Remove:
            return;
    }
}

}

void CharacterEquipmentSystem::createAddRequest(State equipmentState, UnitEntity entity) {
    enqueue({equipmentState, Request::Type::Add, entity});
}

void CharacterEquipmentSystem::createUpgradeRequest(State equipmentState, UnitEntity entity) {
    enqueue({equipmentState, Request::Type::Upgrade, entity});
}

void CharacterEquipmentSystem::createEvolveRequest(State equipmentState, UnitEntity entity) {
    enqueue({equipmentState, Request::Type::Evolve, entity});
}

void CharacterEquipmentSystem::createSetMainWeaponRequest(State equipmentState, UnitEntity entity) {
    enqueue({equipmentState, Request::Type::SetMainWeapon, entity});
}

void CharacterEquipmentSystem::requestMainWeapon(const std::string& weaponId, UnitEntity entity) {
    if (WeaponInfo::manager().containsKey(weaponId))
        createSetMainWeaponRequest(makePtr<CharacterEquipmentState>(EquipmentType::Weapon, weaponId, 1, -1),
                                   entity);
}

// Opens the queue. If one is already there, emplace replaces it with an empty one.
void CharacterEquipmentSystem::initialize(UnitWorld&) { requestQueue().emplace(); }

void CharacterEquipmentSystem::update(float) {
    if (enable) carryOutRequests();
}

// Does not look at enable, so a direct call works through the queue even while update would not.
void CharacterEquipmentSystem::carryOutRequests() {
    auto& queue = requestQueue();
    // The queue is tested anew in each round, because carrying out a request may add others or end
    // the queue. Requests added on the way are handled in this same call.
    while (queue && !queue->empty()) {
        Request request = std::move(queue->front());
        // Popped before it is carried out, so that setMainWeapon counts later requests only and a
        // reset on the way cannot pull the request from under its handler.
        queue->pop_front();
        carryOut(request);
    }
}

void CharacterEquipmentSystem::reset() {
    // Drops what waits but leaves the queue open for new requests, whereas onDisable closes it.
    if (requestQueue()) requestQueue()->clear();
}

void CharacterEquipmentSystem::onDisable() { requestQueue().reset(); }

}
