#pragma once
// The states that only lead somewhere: into the fight, back to it, and out of it.
#include "run/states/statebase.h"

namespace Tavik {

// Empties the field and lays out the map.
class PrepareState final : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::Preparing;
    const DungeonStateID& state() const override { return Id; }

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

// Shows the team, and sets the stage and the display to their beginning.
class GameStartState : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::GameStart;
    const DungeonStateID& state() const override { return Id; }

    void startGame(bool withAnimation);  // there is none: the fight begins at once either way
    static void setUnitTeamMeshesEnable(const UnitTeam* team, bool enable);

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

// Where every interruption ends: it knows which of the two fights goes on.
class ResumeCombatState final : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::ResumeCombat;
    const DungeonStateID& state() const override { return Id; }

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

// Ends the stage, whose result stops the battle.
class GameOverState : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::GameOver;
    const DungeonStateID& state() const override { return Id; }

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

}
