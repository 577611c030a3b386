/*
 * Builds a small battle that runs without a stage, and fills it with dummies. The fixture's
 * constructor seeds the random numbers, loads a table of levels and starts the unit systems on its
 * world; a scene object then updates those systems each frame. A hero or monster is a scene object
 * that enlist ties to an entity with stats, registers as a target and adds to a list shared by the
 * dummies. Their aiming walks that list, and what happens to them is kept in their fields for a
 * test to read.
 */
#pragma once
// A running battle without a stage: the world, its systems, and dummies that stand in for heroes and
// monsters.
#include <fstream>

#include "battle/battlerow.h"
#include "battle/combat/targetlookuptable.h"
#include "battle/presentation/emptyfield.h"
#include "battle/projectiles/actioneventhandler.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "battle/stats/unitconditioncomponentdata.h"
#include "battle/systems/deathsystem.h"
#include "battle/systems/unitsystemmanager.h"
#include "battle/units/damageableunit.h"
#include "battle/units/movement.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/table/loadtable.h"
#include "runtime/physics/collider.h"
#include "runtime/random.h"

namespace Tavik {

struct DummyStats : UnitStatComponentData {
    using UnitStatComponentData::UnitStatComponentData;
    // Held here because getStatRef must return a reference that lasts; other types of stat go on
    // to basicStat.
    ModifiableUnitStat weight{UnitStat::PropertyType::KnockBackResistantScaler, 1};
    ModifiableUnitStat& getStatRef(UnitStat::PropertyType type) override {
        return type == weight.stat.propertyType ? weight : basicStat(type);
    }
};

// Stands where it is put, aims at the other side, and notes what happens to it.
struct Dummy : DamageableUnit, ICanAutoTarget, ICanBeKnockBack {
    // Static, so it outlasts a single fixture, and nothing in this header empties it. That is why
    // isFoe tests the Ref before it looks behind it.
    static inline std::vector<Ref<Dummy>> everybody;

    Movement movement;
    int hits = 0;
    // In dungeon time, and -1 until a damaging hit has landed.
    double lastHitAt = -1;
    // Empty until onDead, so a test can tell a unit that is still dying from one that is dead.
    std::optional<DieEventData> death;

    UnitStatComponentData& stats() const { return *statData(); }
    float lostHealth() const { return stats().MaxHealth - stats().health(); }
    // The order matters: stats() dereferences statData(), so a dummy without stats has to be ruled
    // out first.
    bool isFoe(const Ref<Dummy>& other) const {
        return other && other->entity.tag != entity.tag && other->statData() && other->stats().isAlive();
    }

    void onEffectTaken(const TakeEffectResult& result) override {
        if (!hasFlag(result.flags, TargetHitFlag::Damaged)) return;
        ++hits;
        lastHitAt = DungeonTime::time();
    }
    // The body is switched off before the death is resolved, so it is out of the physics during
    // the delay. A death without a murderer is put down to the dummy itself.
    void onDying(const DieEventData& event) override {
        if (movement.rb) movement.rb->setEnabled(false);
        UnitEntity killer = event.murderer ? event.murderer->entity : entity;
        DeathSystem::resolveDead(entity, killer, position(), position(), event.dieDelay);
    }
    void onDead(const DieEventData& event) override { death = event; }
    void applyKnockBack(float range, Vec2 from) override { movement.applyKnockBack_Instant_Rb(range, from); }

    // A foe replaces the closest so far when it is strictly nearer, so of two at distance 3 the
    // one enlisted first wins. The result is null when no foe is left.
    Ref<ITargetSceneObject> getClosestTarget(Vec3 at, Ref<ITargetSceneObject> excluded) override {
        Ref<Dummy> closest;
        for (auto& other : everybody)
            if (isFoe(other) && other != excluded &&
                (!closest || (other->position() - at).length() < (closest->position() - at).length()))
                closest = other;
        return closest;
    }
    // Draws a point between -5 and 5 on both axes and takes the foe closest to it, so a foe that
    // stands apart is chosen more often than one in a cluster. The braces fix the order of the two
    // draws, which keeps a seeded run repeatable.
    Ref<ITargetSceneObject> getRandomTarget(Ref<ITargetSceneObject>) override {
        return getClosestTarget({Random::range(-5.0f, 5.0f), Random::range(-5.0f, 5.0f)}, nullptr);
    }
};

struct TrainingGround : EmptyField {
    static constexpr float ATTACK = 10;

    struct SystemDriver : SceneComponent {
        static constexpr auto FRAME_ROW = BattleRow::StateMachine;
        void onFrame() override { UnitSystemManager::instance().update(DungeonTime::deltaTime()); }
    };

    TrainingGround() {
        Random::seed(1);
        loadTable<DungeonLevelInfo>(R"([{"level": "1 .. 4", "expToNextLevel": "10 +10"}])");
        ActionEventHandler::setActiveHandler(makePtr<GloamrunActionEventHandler>());
        UnitSystemManager::instance().initialize(world);
        UnitSystemManager::instance().start();
        runtime::createObject("systems").add<SystemDriver>();
    }

    // Reads the game's own table, from the file that the row type's DATA_PREFIX names. A file that
    // cannot be opened yields an empty text here, and loadTable is called with that.
    template <class Row> static void loadGameTable() {
        std::ifstream file(gameAssets() + "/tables/" + std::string(Row::DATA_PREFIX) + ".json");
        loadTable<Row>(std::string(std::istreambuf_iterator<char>(file), {}));
    }

    Dummy& addHero(Vec2 at = {}, float health = 100) {
        auto& object = place("Character", at);
        object.add<runtime::CircleCollider>().setRadius(0.3f);
        using Stats = CharacterStatComponentData;
        return enlist(object, UnitEntity::Tag::Character,
                      makePtr<Stats>("hero", Stats::Config{health, ATTACK, 6, 0}));
    }
    Dummy& addMonster(Vec2 at, float health = 1000, std::string_view layer = "Monster") {
        auto& object = place(layer, at);
        object.add<CrowdBody>();
        return enlist(object, UnitEntity::Tag::Monster, makePtr<DummyStats>("monster", health, ATTACK, 3, 0));
    }
    static SceneObject& place(std::string_view layer, Vec2 at) {
        auto& object = runtime::createObject(std::string(layer));
        object.layer = runtime::layerOf(layer);
        object.transform().setAt(at);
        return object;
    }
    // The entity is set before the dummy is registered, so whoever finds it in the lookup table or
    // in the list finds it with its stats.
    template <class Stats> Dummy& enlist(SceneObject& object, UnitEntity::Tag tag, Ptr<Stats> stats) {
        auto& dummy = object.add<Dummy>();
        dummy.movement.init(dummy);
        dummy.setEntityRef(world.createEntity(tag, std::move(stats), makePtr<UnitConditionComponentData>()));
        TargetLookUpTable::registerTarget(dummy, object);
        Dummy::everybody.push_back(dummy);
        return dummy;
    }

    // Has no damage added to it yet; blow starts from this and adds some.
    static TargetingStats request(Dummy& sender, int number, float safeFor = 0) {
        return {sender.entity, sender, number, {"sword", HitChannel::SourceType::MainWeapon}, safeFor, false};
    }
    static TargetingStats blow(Dummy& sender, int number, float multiplier, float safeFor = 0) {
        TargetingStats hit = request(sender, number, safeFor);
        hit.addDamage(multiplier);
        return hit;
    }

    // Although declared last, it is initialised before the constructor's body runs, which hands it
    // to UnitSystemManager.
    UnitWorld world = UnitWorld::create();
};

}
