#pragma once
// The home page of a newcomer. It sends him on to what he has not learnt yet: the first draw, then his team,
// and at last the first stage, which costs him nothing.
#include "screens/home/homepage.h"
#include "screens/router/pagestate.h"
#include "screens/tutorial/guide.h"

namespace Tavik {

class MainMenuHomeUITutorialState final
    : public MainBaseUIFlowState<MainMenuHomeUITutorialState, MainMenuHomePageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Home_Tutorial;
    MainMenuHomeUITutorialState() : MainBaseUIFlowState(ID, {.isTutorial = true, .showTopBar = true}) {}

    void onCharacterChanged(const CharacterRecord& character) { panel().setCurrentCharacter(character); }
    static void setUpTutorChapterDisplay(MainMenuHomePageUI& page);
    static void goToDungeon();

private:
    void pageUIOnPanelShowing(MainMenuHomePageUI& page, const Ptr<StateParam>&) override;
    void pageUIOnPanelHiding(MainMenuHomePageUI&) override;

    TutorialGuide _guide;
};

}
