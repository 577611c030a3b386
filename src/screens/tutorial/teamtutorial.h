#pragma once
// Shows a newcomer how to raise a hero, to give him a companion, and to merge him with two of his kind. It is
// a play with five heroes of its own, on the real screens: nothing is stored but how far he has come.
#include "data/records/characterrecord.h"
#include "screens/router/pagestate.h"
#include "screens/team/teampage.h"
#include "screens/tutorial/guide.h"

namespace Tavik {

class MainMenuTeamUITutorialState final
    : public MainBaseUIFlowState<MainMenuTeamUITutorialState, MainBaseTeamPageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Team_Tutorial;
    MainMenuTeamUITutorialState() : MainBaseUIFlowState(ID, {.showMiniLoadingUI = true}) {}

    void updatePageTeamSetup(ITeamSelectUI& ui) const;
    List<std::string> getValidSupportPids(int supportStart, int supportEnd) const;
    // Marks it after so many frames, or after the usual pause. A flipped arrow stands below the mark.
    TaskCancelAction delayShowInvertMaskPanel(TutorialGuide::Target rect, bool showArrow, bool isFlip,
                                              int frameCount);

private:
    void pageUIOnPanelShowing(MainBaseTeamPageUI& page, const Ptr<StateParam>&) override;
    Future<std::any> beginHidePanelAsync(const GameStateID* next) override;

    // ---- The steps, in their order. Each answers a tap, and marks the next thing to press.

    void showHeroCard();
    void raiseHero();
    void leaveHeroCard();
    void pointAtEditButton();

    void showTeamCharacterFsPopup();
    void choosePlace();
    void fillPlace();

    void mergeCharacter();
    void chooseCore();
    void addMaterial();
    void askToMerge();
    void merge();
    void pointAtWayBack();
    void leaveMerging();
    void sendHome();

    // ---- What they share

    using Step = void (MainMenuTeamUITutorialState::*)();
    template <class... A> void waitFor(IVoEvent<A...>& event, Step step);
    template <class... A>
    void ask(TutorialGuide::Target target, IVoEvent<A...>& event, Step step, bool isFlip = false);
    void updateEditor(int teamPos);
    void pointAtMergeCard(int position, Step step);

    TutorialGuide _guide;
    List<CharacterRecord> _characters;  // the hero, his two companions, and two like him
    List<CharacterRecord> _materials;
    int _teamSize = 0;  // so many of the first are in the team
    Registration stepRegistration;
};

}
