#pragma once
// The bases of the tasks from which the trees of bosses are made. A tree knows two units by name: its own is
// "$boss", and the hero is "$player" once GetCharacter has run.
#include "battle/bosses/bossunit.h"
#include "runtime/behaviour/task.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

using SharedDamageableUnit = runtime::Shared<Ref<DamageableUnit>>;

constexpr TaskStatus successIf(bool holds) { return holds ? TaskStatus::Success : TaskStatus::Failure; }

class MonsterActionBehaviour : public Task {
public:
    void onAwake() override { bossUnit = object().get<BossUnit>(); }

protected:
    Vec2 bossPosition() const { return bossUnit->targetingPosition(); }

    Ref<BossUnit> bossUnit;
};

class MonsterTargetUnitActionBehaviour : public MonsterActionBehaviour {
public:
    void fields(FieldList& f) { f("_targetUnit", _targetUnit); }

protected:
    // The player, where the task names nobody else. None before he is known.
    Ref<DamageableUnit> targetUnit() {
        if (!valueOf(_targetUnit)) _targetUnit = {"player"};
        return valueOf(_targetUnit);
    }

private:
    SharedDamageableUnit _targetUnit;
};

}
