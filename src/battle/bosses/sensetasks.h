#pragma once
// The tasks by which a boss finds out how things stand: whether it is time, how he is, and where the player
// is. Those that need a unit fail without one.
#include "battle/bosses/bosstask.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

// Equal is what differs by less than 0.1.
NAMED_ENUM(Comparison, std::int32_t, LessThan, LessThanOrEqualTo, EqualTo, NotEqualTo, GreaterThanOrEqualTo,
           GreaterThan);

// Succeeds at first, and then at most once in so many seconds.
struct SkillCooldownCondition final : Task {
    float cooldown = 0;
    double time = 0;  // from which on it succeeds again
    void fields(FieldList& f) { f("cooldown", cooldown); }
    TaskStatus onUpdate() override;
    void onReset() override { time = 0; }
};

// Compares the part of its health that a unit has left, from 0 to 1.
struct UnitHpCondition final : Task {
    using Operation = Comparison;
    SharedDamageableUnit targetUnit;
    Operation operation = {};
    runtime::Shared<float> targetHealth;
    void fields(FieldList& f) {
        f("targetUnit", targetUnit)("operation", operation)("targetHealth", targetHealth);
    }
    TaskStatus onUpdate() override;
};

// Compares the distance between two units with a range in world units, both squared.
struct RangeComparision final : Task {
    using Operation = Comparison;
    Operation operation = {};
    SharedDamageableUnit unit1, unit2;
    runtime::Shared<float> range;
    void fields(FieldList& f) { f("operation", operation)("unit1", unit1)("unit2", unit2)("range", range); }
    TaskStatus onUpdate() override;
};

// Puts the hero into `target`, and into the variable "player".
struct GetCharacter final : Task {
    SharedDamageableUnit target;
    void fields(FieldList& f) { f("target", target); }
    TaskStatus onUpdate() override;
};

// From now on the boss hurts that unit by touching it.
struct SetBossTarget final : MonsterActionBehaviour {
    SharedDamageableUnit target;
    void fields(FieldList& f) { f("target", target); }
    TaskStatus onUpdate() override;
};

// Chooses a point by where the target unit is. Each step is optional, and they apply in this order.
struct GetCharacterPos final : MonsterTargetUnitActionBehaviour {
    runtime::Shared<Vec2> storePos;
    bool isRandomCircle = false;  // anywhere so far from it, in world units
    float minRadius = 0, maxRadius = 0;
    bool isSetOffset = false;
    bool isOffsetRelativeByDir = false;  // up is then away from the boss
    runtime::Shared<Vec2> offset;
    float minDistance = 0, maxDistance = 0;  // from the boss, in table units; 0 is no limit
    bool isClampInsideBossWall = false, isClampInsideStageBoundary = false;
    void fields(FieldList& f);

    float minScaledDistance() const;
    float maxScaledDistance() const;
    TaskStatus onUpdate() override;
};

// In any direction, and between so near and so far.
Vec2 randomWay(float shortest, float longest);

}
