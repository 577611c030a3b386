#pragma once
// The base of the two states in which the fight runs. Its frame takes one interruption from the queue, or
// else advances the stage; then it runs the systems. Entering it lets the battle's time run, leaving it stops
// that.
#include <deque>

#include "battle/events/battleevents.h"
#include "run/stage/bossfightcontroller.h"
#include "run/states/actioncache.h"
#include "run/states/statebase.h"

namespace Tavik {

class IBattleHud;
class Unit;

class BattleState : public StateBase {
public:
    // Level-ups, chests and the like, in the order in which they have come.
    static std::deque<ActionCache>& ActionQueue();

    void onLateFrame() override;
    void clear() override;

    void resumeGame();
    void pauseGame();
    // Both freeze the battle at once: the first for the offer of a second life, the second for the victory.
    void gameOver();
    void gameClear();
    void characterDeath(Ref<CharacterUnit>, Ref<Unit>) { gameOver(); }
    void onUltCast(const CharacterEntityEvent&) { request(DungeonStateID::UltimateCast); }

    // These fill the queue.
    static void treasureGet(const CharacterEntityEvent& event);
    static void anvilGet(const CharacterEntityEvent& event);
    static void handlePropertyChanged(const UnitEntityEvent& event);

    // While bosses are on the field the display shows what is left of all of them.
    void setMonsterBar();
    void showBossHpBar(UnitEntity bossEntity);
    void updateBossHp(float newHp, float maxHp);

    // These tell the display, when there is something new to see.
    void dungeonTimeChanged(float time);
    void dungeonKillChanged(std::uint32_t count);
    void dungeonGoldChanged(int count);

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
    void _onExit(const DungeonStateID* nextState) override;
    void internalUpdate(float deltaTime) override;

    IBattleHud* panel = nullptr;

private:
    void AddEvent();
    void take(const ActionCache& action);
    void enterBossFight(const ActionCache& action);
    void showLevel() const;

    struct Shown {
        std::optional<int> seconds, gold;
        std::uint32_t kills = 0;
        std::optional<BossFightController::Health> bosses;
    } _shown;
};

}
