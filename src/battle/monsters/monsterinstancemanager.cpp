/*
 * Runs the monsters of a battle out of one slot list. A frame first counts down the throw-back,
 * then either pushes those who are no bosses away from the player or lets them bite and move, and
 * ticks the behaviour trees last. A monster's instanceIndex is both its slot and the sign that it
 * takes part: registering sets it, unregistering makes it -1, and the loops pass over whoever has
 * a negative one. Moving notes whether the player is touched, and the bite of a later frame goes
 * by that note.
 */
#include "battle/monsters/monsterinstancemanager.h"

#include "battle/combat/targetlookuptable.h"
#include "battle/map/dungeonchunkentity.h"
#include "battle/monsters/monsterfactory.h"
#include "battle/monsters/monsterunit.h"
#include "battle/monsters/surroundings.h"
#include "battle/space/geometry.h"
#include "runtime/behaviour/behaviourtree.h"

namespace Tavik {

static Ref<MonsterInstanceManager> theManager;

Ref<MonsterInstanceManager> MonsterInstanceManager::instance() { return theManager; }

void MonsterInstanceManager::onCreated() {
    // A second manager leaves before it listens, so that buried monsters are handled only once.
    if (theManager) return runtime::destroy(object());
    theManager = this;
    listening += DungeonChunkEntity::monsterEnterChunkEvent().register_(
        [this](const DungeonChunkEntity::Monsters& buried) { handleMonsterEnterChunk(buried); });
}

void MonsterInstanceManager::onDestroyed() { _monsterList.dispose(); }

// The last slot first. Monsters may come and go meanwhile.
template <class Action> void MonsterInstanceManager::forEachMonster(Action action) {
    // The span is taken once, so a monster added behind its end waits for the next pass.
    auto slots = _monsterList.asSpan();
    for (int i = slots.size(); i-- > 0;)
        if (Ref<MonsterUnit> monster = slots[i]; monster && monster->instanceIndex >= 0) action(*monster);
}

// ---- the frame

void MonsterInstanceManager::onFrame() {
    if (!DungeonTime::enabled()) return;
    float deltaTime = DungeonTime::deltaTime();
    // Counted down before the update, so the frame in which it runs out already gives normal
    // turns.
    if (_knockBackTimer > 0) _knockBackTimer -= deltaTime;
    updateAllEnemy(deltaTime);
    runtime::BehaviourTree::tickAll(deltaTime);
}

void MonsterInstanceManager::updateAllEnemy(float deltaTime) {
    constexpr int FOR_ONE_FRAME = 1024;
    constexpr float FIRST_SPEED = 5;  // units a second, of those who are thrown back
    // Whole division: 1,023 slots give 0 + 1, a turn in every frame, and 2,500 give 2 + 1, one in
    // every third.
    int everyFrames = monsterContainerCount() / FOR_ONE_FRAME + 1;
    // The push fades evenly: with 0.4 of 0.5 seconds left it is 5 * 0.4 / 0.5 = 4. Before the
    // first throw-back both values are zero, hence the safe division.
    float speed = VoMath::safeDivide(FIRST_SPEED * _knockBackTimer, _knockBackDuration);
    forEachMonster([&](MonsterUnit& monster) {
        if (monster.entity.tag == UnitEntity::Tag::Boss) return;
        if (_knockBackTimer <= 0) return giveTurn(monster, everyFrames, deltaTime);
        monster.isCollidingPlayer = false;  // or its next turn would begin with a bite from afar
        monster.monsterMoveComponent->interrupt();
        if (targetPlayer)
            monster.movement.applyKnockBack_ByVelocity_Rb(speed, targetPlayer->targetingPosition());
    });
}

void MonsterInstanceManager::giveTurn(MonsterUnit& monster, int everyFrames, float deltaTime) {
    // The bite comes before the tests below, so it does not wait for the turn to move.
    if (monster.isCollidingPlayer && targetPlayer) monster.attackTarget(*targetPlayer);
    if (monster.instanceIndex < 0) return;  // what its bite set off was the end of it

    // Staggers the first moves of a crowd by slot: in slot 250 the count must pass 250 % 100 + 1 =
    // 51. The old count is compared here, the raised one in the next test.
    bool hasWokenUp = monster.updatedFrame++ > monster.instanceIndex % 100 + 1;
    if (!hasWokenUp || monster.updatedFrame % everyFrames != 0) return;
    monster.onShowingChunk(Surroundings::isShown(monster.transform().at()));
    // The time since its last turn, or dashes would outlast their warnings in a dense crowd.
    monster.updateMovement(deltaTime * float(everyFrames), targetPlayer.orNull());
}

void MonsterInstanceManager::onLateFrame() {
    forEachMonster([](MonsterUnit& monster) { monster.lateMove(); });
}

// ---- coming and going

void MonsterInstanceManager::registerMonster(MonsterUnit& monsterUnit) {
    // One callback serves all, since the monster comes as its argument.
    static const Callback<MonsterUnit&> onRecycle = [](MonsterUnit& monster) { returnMonsterUnit(monster); };
    monsterUnit.object().setParent(&object());
    TargetLookUpTable::registerTarget(monsterUnit, monsterUnit.object());
    monsterUnit.setInstanceIndex(_monsterList.add(monsterUnit));
    monsterUnit.registerOnRecycle(onRecycle);
}

void MonsterInstanceManager::unregisterMonster(MonsterUnit& monster) {
    int slot = monster.instanceIndex;
    if (slot < 0) return;
    // Marked first, so that a second call returns above and cannot free a slot that another
    // monster has taken since.
    monster.instanceIndex = monster.updatedFrame = -1;
    if (theManager) theManager->_monsterList.remove(slot);
}

void MonsterInstanceManager::returnMonsterUnit(MonsterUnit& monsterUnit) {
    TargetLookUpTable::unregisterTarget(monsterUnit.object());
    unregisterMonster(monsterUnit);
}

void MonsterInstanceManager::killAllMonster() {
    forEachMonster([](MonsterUnit& monster) {
        // Who is dying already must not start to die again.
        if (!monster.isDying()) monster.startDie(monster, true);
    });
}

void MonsterInstanceManager::recycleAll() {
    forEachMonster([](MonsterUnit& monster) {
        monster.entity.destroy();
        monster.recycle();
    });
    _monsterList.clear(false);
}

void MonsterInstanceManager::clearAll() {
    forEachMonster([](MonsterUnit& monster) { monster.recycle(); });
    _monsterList.clear(true);
}

void MonsterInstanceManager::handleMonsterEnterChunk(std::span<const Ref<SceneObject>> collidersCache) {
    auto hero = Surroundings::hero();
    for (auto& object : collidersCache) {
        auto monster = object ? object->get<MonsterUnit>() : nullptr;
        if (!monster || monster->instanceIndex < 0 || monster->isDying()) continue;
        // Without a hero the search goes around the monster's own place. The factory moves `place`
        // to the spot it has found.
        Vec2 place = monster->transform().at(), center = hero ? hero->targetingPosition() : place;
        if (MonsterFactory::tryGetSafeSpawnPosition(place, center, monster->colliderRadius(), false))
            monster->spawnTo(place);
        else
            monster->startDie(monster, false);
    }
}

}
