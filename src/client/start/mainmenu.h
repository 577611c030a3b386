#pragma once
// The door of the main menu, after the start and after every run: loads the save, brings the services up and
// fetches the atlases of the icons.
#include "core/names.h"
#include "flow/flowstate.h"

namespace Tavik {

class MainMenuGameFlowState final : public SingletonGameFlowState<MainMenuGameFlowState> {
public:
    const GameStateID& stateId() const override { return GameStateID::MainMenu; }

    bool isShowTutorials = false;

private:
    void onEnter() override;
    void onExit(const GameStateID*) override {}
    void enter();
};

}
