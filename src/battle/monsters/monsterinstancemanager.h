#pragma once
// Keeps the monsters of a battle and gives each its turn: to bite, and to choose its way. Then the bosses
// think. From 1,024 monsters on each has its turn in every second frame only, from 2,048 in every third.
#include <span>

#include "battle/battlerow.h"
#include "core/lists/freelistcore.h"
#include "runtime/names.h"

namespace Tavik {

class DamageableUnit;
class MonsterUnit;

class MonsterInstanceManager : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = BattleRow::Monsters;
    // That of the scene; none where there is no battle. A second one destroys its object.
    static Ref<MonsterInstanceManager> instance();

    Ref<DamageableUnit> targetPlayer;  // whom they chase
    void setTarget(Ref<DamageableUnit> playerChar) { targetPlayer = playerChar; }
    float speedMultiplier = 1;  // of all monsters
    void setSpeedMultiplier(float multiplier) { speedMultiplier = std::max(multiplier, 0.0f); }

    // Both tell how many slots are claimed, the empty ones between the monsters too.
    int monsterContainerCount() const { return _monsterList.lastIndex(); }
    int aliveMonsterCount() const { return monsterContainerCount(); }

    // From now on it has its turns and can be hit, until it is recycled.
    void registerMonster(MonsterUnit& monsterUnit);
    static void unregisterMonster(MonsterUnit& monster);
    static void returnMonsterUnit(MonsterUnit& monsterUnit);  // also takes it from the targets

    // For so long all but the bosses are thrown back from the player, and do nothing else.
    void setKnockBackAllEnemy(float duration) { _knockBackTimer = _knockBackDuration = duration; }
    // All die before the player's eyes, and leave nothing.
    void killAllMonster();
    // All vanish: the first with their entities, the second leaves those alone.
    void recycleAll();
    void clearAll();
    // Those on whom a piece of the map has been put down go to a free place, or vanish.
    void handleMonsterEnterChunk(std::span<const Ref<SceneObject>> collidersCache);

    void updateAllEnemy(float deltaTime);

    void onCreated() override;
    void onFrame() override;
    void onLateFrame() override;
    void onDestroyed() override;

private:
    template <class Action> void forEachMonster(Action action);
    void giveTurn(MonsterUnit& monster, int everyFrames, float deltaTime);

    FreeListCore<Ref<MonsterUnit>> _monsterList;
    float _knockBackTimer = 0, _knockBackDuration = 0;
};

}
