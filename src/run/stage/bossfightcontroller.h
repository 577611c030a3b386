#pragma once
// Keeps track of a boss fight: that one runs, who is left of it, and its arena. When the last boss is gone
// the battle is won, if he was the final one; else the field is emptied and the stage goes on.
#include "battle/events/battleevents.h"
#include "core/names.h"
#include "core/schedule/cancel.h"
#include "reactive/event.h"

namespace Tavik {

class BossEvent;

class BossFightController {
public:
    ~BossFightController() { clear(); }

    bool inBossFight = false;  // from when it is announced
    bool finalBoss = false;
    bool isMiniBossFight = false;        // which runs among the ordinary combat
    List<UnitEntity> bossMonsters;       // who are on the field
    VoEvent<BossEvent*> bossFightBegin;  // they have come; without an event for mini-bosses
    VoEvent<> bossDied;                  // the final one

    void init();
    void stop();   // a boss who is announced stays away
    void clear();  // also drops the listeners

    // Both do nothing while a fight runs. The first is for mini-bosses, who are there already; the second
    // announces a boss, who comes three seconds of battle later.
    void tryBeginBossFight(const List<UnitEntity>& monsters);
    void tryBeginBossFight(BossEvent& event, Vec2 offset, bool isFinal);
    void delaySpawnBoss(BossEvent& event, Vec2 offset, float delay);
    // Only those count who will tell of their end. When there is none, the fight is over at once.
    void onEnterBossFight(const List<UnitEntity>& monsters, BossEvent* event);
    void handleBossDie(const UnitEntityEvent& message);
    void exitBossFight();

    // What is left of all who have come, and what they had at first.
    struct Health {
        float left = 0, full = 0;
        bool operator==(const Health&) const = default;
    };
    Health health() const;

    // ---- The arena: a square that the bosses don't leave

    bool isBossBoundarySet = false;
    std::pair<Vec2, Vec2> bossBoundary;  // its lower left and upper right
    void setBossBoundary(Vec2 origin, float radius);
    // The nearest place that keeps that distance from the arena's edge, or from the walls of the map.
    Vec2 clampInsideBossWallBoundary(Vec2 position, float buffer) const;
    static Vec2 clamInsideStageBoundary(Vec2 position, float buffer);

private:
    void onLastBossGone();
    void removeBossBoundary();

    float _fullHealth = 0;
    TaskCancelAction _spawnBossTask;
    Registration _bossSubscription;
};

}
