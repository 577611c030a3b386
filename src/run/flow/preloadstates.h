#pragma once
// The way into a run: behind the loading screen its monsters, heroes, ground and screens are fetched.
#include "core/names.h"
#include "flow/flowstate.h"
#include "mainbase/adventure/dungeonprepareparam.h"

namespace Tavik {

class DungeonPreloadState : public GameFlowState<GameStateID> {
public:
    static Future<std::any> preloadAssets(const DungeonPrepareParam& param);
    static Future<bool> preloadUIPanel();  // loads them, and binds one a frame
    // Notes where the stage plays. False for one that is in no table.
    static bool trySetInfoToParam(DungeonPrepareParam& param);

    void startCombat();
    void goHome();

protected:
    void preload(Ptr<DungeonPrepareParam> param);
    virtual void onFailed() = 0;  // the reason is in the log
    void onExit(const GameStateID* next) override;

private:
    void fail(const std::exception_ptr& failure);
    void onAllLoaded();

    Ptr<DungeonPrepareParam> _param;
    FutureControl<std::any> _assets{this};
    FutureControl<bool> _panels{this};
};

// Is entered with a DungeonPrepareParam. A run that cannot be loaded leads back to the main menu.
class DungeonStartState final : public DungeonPreloadState, public OneInstance<DungeonStartState> {
public:
    static constexpr const GameStateID& ID = GameStateID::Dungeon_Preload;
    const GameStateID& stateId() const override { return ID; }

private:
    void onEnter() override { preload(std::dynamic_pointer_cast<DungeonPrepareParam>(stateParam)); }
    void onFailed() override { goHome(); }
};

// A new player's first battle, with a team that is lent to him.
class TutorialDungeonPreloadState final : public DungeonPreloadState,
                                          public OneInstance<TutorialDungeonPreloadState> {
public:
    static constexpr auto STAGE_ID = "stage_Tutorial";
    static constexpr const GameStateID& ID = GameStateID::Dungeon_Preload_Tutorial;
    const GameStateID& stateId() const override { return ID; }

private:
    void onEnter() override;
    void onFailed() override {}  // the main menu would only send him here again
};

}
