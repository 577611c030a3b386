/*
 * Binds the parts of the result screen by their names and passes its clicks on as events.
 * initialize ties the buttons to those events and is needed before they do anything; setResult
 * fills the rest and can be called again for another result.
 */
#pragma once
// How a run has ended: the team in triumph or in sorrow, its numbers, and what it brings home.
#include "gameui/icons/rewardicons.h"
#include "ui/animation/skeletongraphic.h"
#include "ui/element/states.h"

namespace Tavik {

struct DungeonResult;

// The text of a state is also the name of the motion that the team plays.
NAMED_ENUM(GameResultState, std::int32_t, victory, defeat);

class DungeonResultView : public UIElement {
public:
    using GameResultState = Tavik::GameResultState;
    using UIElement::UIElement;

    static constexpr auto KillCounterTextLabel = "killCounter", SurvivedTimeTextLabel = "survivedTime",
                          StageNumTextLabel = "stageNum", BestRecordTextLabel = "bestRecord";

    StateControlElement<GameResultState> topBarImage{*this, "topBarImage"}, topBg{*this, "topBg"},
        stageRec{*this, "stageRec"};
    SkeletonGraphicElement characterModel{*this, "characterModel"};
    SkeletonGraphicElement leftCompanion{*this, "leftCompanion"}, rightCompanion{*this, "rightCompanion"};
    RewardSquareIconElementListNew rewardList{*this, "rewardList"};
    ButtonElement goHomeButton{*this, "goHomeButton"};
    ButtonElement playerStatButton{*this, "playerStatButton"};
    ButtonElement adDoubleCoinButton{*this, "adButton"};

    // What follows a click is left to the listeners; the view itself changes nothing.
    VoEvent<> goHomeButtonClicked, showPlayerDamageStatClicked, doubleCoinClicked;

    void initialize();
    void setResult(const DungeonResult& result);
    // Builds the list from the start, so a second call doesn't add to the first.
    void showRewards(const DungeonResult& result);  // gold, essence, and then what was found

private:
    void showTeam(GameResultState outcome);
    void showNumbers(const DungeonResult& result);
};

}
