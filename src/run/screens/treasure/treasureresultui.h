#pragma once
// The popup of a treasure chest: first the chest with its reels, then a card for each prize. It is shown with
// a TreasureResultUIParam, and hides at once without one.
#include "run/screens/cards/itemcard.h"
#include "run/screens/treasure/openboxview.h"
#include "ui/panel/panel.h"

namespace Tavik {

struct TreasureRewardCard : DungeonItemCardUIBase {
    StateControlElement<DungeonItemUIType> UIE_State_TypeIcon{*this, "UIE_State_TypeIcon"};
    void setDisplay(const DisplayDesc& desc) override;
};

struct OpenBoxResultView : UIElement {
    OpenBoxResultView(Parent parent, std::string_view path);

    ButtonElement closeButton{*this, "closeButton"};
    StaticUISequence<TreasureRewardCard> rewardResultList{*this, "rewardResultList"};
    VoEvent<> closeClicked;

    void setRewardResultList(const List<LevelUpSelectionSlotDesc>& rewards);
};

class TreasureResultUI : public PopupPanelElement {
public:
    OpenBoxView openBoxView{*this, "openBoxView"};
    OpenBoxResultView resultView{*this, "resultView"};

    void hidePanel() override;
    void onOpenBoxClick(OpenBoxState state);  // opens the chest, or skips the rest of its show
    void setAsCloseView();
    void showFinalResult();

protected:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;

private:
    int _rewardCount = 0;
};

}
