#pragma once
// The talent tree: one long ladder, climbed from the bottom, node by node for gold.
#include "gameui/icons/itemamount.h"
#include "screens/talents/talentnode.h"
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

class TalentTreePopup final : public PopupPanelElement {
public:
    TalentTreePopup();

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void initTalentList();
    void showTalentList();
    void setProgress(SliderElement& slider, std::uint32_t progress);
    void onMainTalentNodeClick(TalentTreeListItem& item);
    void onUnlockTalentNodeClick(TalentTreeListItem& item);
    void cancelSelection();

    ButtonElement _backButton{*this, "backButton"};
    ItemAmountUIElement _coinDisplay{*this, "coinBar"};
    StaticUISequence<TalentTreeListItem> _talents{*this, "talentList"};
    ScrollRectElement _scroll{_talents, ""};
    ButtonElement _cancelButton{_talents, "cancelButton"};
    // How far the account's level reaches, the skills, and what is bought.
    SliderElement _mainSlider{_talents, "mainSlider"}, _bigSlider{_talents, "bigSlider"};
    SliderElement _backgroundFill{_talents, "backgroundFill"};
    TalentTreeListItem* _selected = nullptr;  // its information is open
};

// Has a place in the catalogue, and no page shows it.
struct MainMenuTalentPageUI final : UIPanelElement {};

}
