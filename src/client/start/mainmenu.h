#pragma once
// The door of the main menu, after the start and after every run: loads the save, brings the services and the
// panels up, pays out the run, counts the login and leads on to the home page.
#include "flow/flowstate.h"
#include "ui/panel/registry.h"

namespace Tavik {

class MainMenuGameFlowState final : public SingletonGameFlowState<MainMenuGameFlowState> {
public:
    const GameStateID& stateId() const override { return GameStateID::MainMenu; }

    bool isShowTutorials = false;

private:
    void onEnter() override;
    void onExit(const GameStateID*) override;
    void enter();
    void loadMainMenuUI();
    void handleUICompleted(const List<LoadedPanel>& panels);
    void welcomePlayer();
};

}
