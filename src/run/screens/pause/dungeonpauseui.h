#pragma once
// The pause: what the team holds, who has dealt how much damage, switches for sound and vibration, and the
// ways on and home.
#include "run/screens/cards/inventory.h"
#include "run/screens/stats/playerstatview.h"
#include "ui/panel/panel.h"

namespace Tavik {

class DungeonPauseUI : public UIPanelElement {
public:
    enum class PauseUIState { Pause, SkillDetail, PlayerStat };

    class PauseViewUI : public UIElement {
    public:
        using UIElement::UIElement;

        ButtonElement resumeGameButton{*this, "resumeGameButton"};
        ButtonElement playerStatButton{*this, "playerStatButton"};
        ButtonElement exitDungeonButton{*this, "exitDungeonButton"};
        ButtonElement soundButton{*this, "soundButton"};
        StateControlElement<std::string> soundButtonIcon{soundButton, "soundButtonIcon"};
        ButtonElement UIE_Button_Vibration{*this, "UIE_Button_Vibration"};
        StateControlElement<std::string> UIE_State_Vibration_Icon{UIE_Button_Vibration,
                                                                  "UIE_State_Vibration_Icon"};
        EquipmentInventoryUI weaponInventory{*this, "weaponInventory"},
            passiveInventory{*this, "passiveInventory"};

        VoEvent<> resumeGameClicked, showPlayerStatClicked, soundClicked, vibrationClicked;
        VoEvent<> exitDungeonClicked;  // and confirmed
        auto& weaponSelected() { return weaponInventory.skillSelected; }
        auto& passiveSelected() { return passiveInventory.skillSelected; }

        void initialize();
        void updateButtonIcon();  // as the options are now
        void OnExitDungeon();     // asks first

    private:
        FutureControl<bool> _answer{this};
    };

    AnimatorElement animator{*this, ""};
    PauseViewUI pauseView{*this, "pauseView"};
    DungeonPlayerStatViewUI playerStatView{*this, "playerStatView"};
    ButtonElement closePlayerStatButton{*this, "closePlayerStatButton"};
    UIElement skillDetailsView{*this, "skillDetailsView"};
    ButtonElement closeSkillDetailsButton{skillDetailsView, "closeButton"};
    TextElement skillDetailsNameText{skillDetailsView, "nameText"},
        skillDetailsDescText{skillDetailsView, "descText"};
    SpriteElement skillDetailsIcon{skillDetailsView, "icon"};

    VoEvent<> closeDetailsClicked, closePlayerStatClicked;
    IVoEvent<>& closePlayerDamageStatClicked() { return playerStatView.closeClicked; }

    static bool isSoundMuted();  // both music and effects

    void initialize();
    void resetView();
    void setTutorial(bool isTutorial) { pauseView.exitDungeonButton.setEnabled(!isTutorial); }
    void changePauseUIState(PauseUIState state);
    void setPlayerDungeonAttackDamageStat(const DungeonPlayerStatParam& param) {
        playerStatView.setupStat(param);
    }

    // A tap on a card shows its details, for as long as the group lasts; without one, until the panel hides.
    void registerPauseViewEvent(RegistrationGroup* group);
    void showDetail(const IEquipmentLevelInfo& skillData);

protected:
    void onPanelShown(const Ptr<StateParam>& param, int prevState) override;

private:
    void showOverPause(PauseUIState state);
};

}
