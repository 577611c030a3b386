#pragma once
// A run in the real game, with short cuts to the moments that would else have to be played for. Each waits
// until the screen of its moment is up.
//
//   Game game;
//   Runner run(game);
//   run.start("stage_1");
//   run.levelUp();
//   run.pickCard(0);
#include "battle/team/unitteam.h"
#include "players/game.h"
#include "run/states/dungeonstateid.h"

namespace Tavik {

class CharacterUltimateComponentData;
class CharacterUnit;
class DungeonStateMachine;
class MonsterUnit;
class Stage;

class Runner {
public:
    // The panels, as the driver names them.
    static constexpr auto HUD = "DungeonMainUI", PAUSE = "PauseUI", RESULT = "ResultUI",
                          CHEST = "TreasureResultUI", ANVIL = "DungeonAnvilUI";

    explicit Runner(Game& game) : _game(game) {}

    void start(const std::string& stageId = "stage_1");  // starts the game, straight into that stage
    // From the main menu. The second does not wait.
    void enter(const std::string& stageId = "stage_1", bool paysStamina = false);
    void depart(const std::string& stageId = "stage_1", bool paysStamina = false);
    void waitForFight();
    void waitFor(const DungeonStateID& state, double limit = 10);
    bool isIn(const DungeonStateID& state) const;

    // ---- What the player does

    void pickCard(int index);
    void pause();
    void goHome();  // from the result, as far as the home page

    // ---- What happens to him

    void levelUp(int levels = 1);
    enum ChestKind { ITEMS = 1, GOLD = 2 };
    void findChest(ChestKind kind = ITEMS);
    void findAnvil();
    void chargeUltimate();
    void callInSupports();
    void meetBoss();  // winds the stage on to its final boss; all before him fall by themselves
    void fall();      // the offer of a second life follows, or the result
    void win();

    // ---- The battle. All of these throw outside of one.

    DungeonStateMachine& machine() const;
    Stage& stage() const;
    UnitTeam& team() const;
    CharacterUnit& lead() const;
    CharacterUltimateComponentData& ultimate() const;
    List<Ref<MonsterUnit>> bosses() const;  // for whose end the stage's clock waits

private:
    Game& _game;
};

}
