#pragma once
// The tasks that move a boss. None of them takes him off the stage; most can also keep him inside the wall of
// his arena. Speeds and distances are table units, unless they say otherwise.
#include "battle/bosses/bosstask.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

// Runs straight to a goal that is fixed at the start. It takes as long as the way needs, also when the player
// stops him.
class RushBehaviour : public MonsterTargetUnitActionBehaviour {
public:
    bool isClampInsideBossWall = false;
    float speed = 1;
    float minDistance = 5;     // a nearer goal is pushed away
    float extraDistance = 0;   // by which he overshoots it
    bool passThrough = false;  // else he stops at the player
    void fields(FieldList& f);

    float minScaledDistance() const;
    TaskStatus onUpdate() override;

protected:
    void headFor(Vec2 goal);

private:
    Vec2 _goal;
    float _dashTimer = 0;
};

// To where the target unit is.
struct Dash final : RushBehaviour {
    void onStart() override;
};

struct MoveToPosActionBehavior final : RushBehaviour {
    runtime::Shared<Vec2> targetPos;
    void fields(FieldList& f);
    void onStart() override { headFor(valueOf(targetPos)); }
};

// Walks after the target unit for a while.
struct MoveTowardsPlayer final : MonsterTargetUnitActionBehaviour {
    float progressTime = 0;  // 0: one step
    float speed = 0;         // 0: his own
    void fields(FieldList& f);
    void onStart() override { exitTime = progressTime; }
    TaskStatus onUpdate() override;

private:
    float exitTime = 0;
};

struct TeleportToPos final : MonsterActionBehaviour {
    runtime::Shared<Vec2> targetPos;
    bool isClampInsideBoundary = false;  // of the arena
    void fields(FieldList& f) { f("targetPos", targetPos)("isClampInsideBoundary", isClampInsideBoundary); }
    TaskStatus onUpdate() override;
};

// To anywhere so far from the player, in world units, and inside the arena.
struct TeleportTowardsPlayer final : MonsterActionBehaviour {
    float minDistance = 5, maxDistance = 10;
    void fields(FieldList& f) { f("minDistance", minDistance)("maxDistance", maxDistance); }
    TaskStatus onUpdate() override;
};

}
