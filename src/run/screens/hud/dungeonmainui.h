#pragma once
// The heads-up display: time, kills and gold, the bar, the stick and the ultimate's button, and the warnings
// and choices that come over the field. It holds no rules. The states of the battle tell it what to show;
// only the lead's gauge and health it follows by itself.
#include "data/roster/characters/charactercardinfo.h"
#include "run/battlehud.h"
#include "run/screens/hud/bar.h"
#include "run/screens/hud/ultimatecutscene.h"
#include "run/screens/levelup/leveluppanel.h"
#include "ui/panel/panel.h"

namespace Tavik {

class CharacterUnit;

class DungeonMainUI : public UIPanelElement, public IBattleHud {
public:
    static constexpr auto DeactivateWarningKey = "deactive";

    static DungeonMainUI& get();  // the game's own
    DungeonMainUI();
    ~DungeonMainUI() override;

    UIElement controlGamePad{*this, "controlGamePad"};
    UIElement startGameAnimation{*this, "startGameAnimation"};
    ButtonElement pauseGameButton{*this, "pauseGameButton"};
    DungeonUIBarElement mainBarDisplay{*this, "mainBarDisplay"};
    DungeonUIBarElement subBarDisplay{*this, "subBarDisplay"};  // the experience, while a boss has the other
    TextElement killCounterText{*this, "killCounterText"}, coinAmountText{*this, "coinAmountText"};
    StateControlElement<std::string> warning{*this, "warning"};
    UltimateCutscenePanel ultimateCutscene{*this, "ultimateCutscene"};
    UIElement dyingUIEffect{*this, "dyingUIEffect"};
    StateButtonElement<ActiveInactiveState> ultButton{*this, "ultButton"};
    SpriteElement ultPicture{ultButton, "picture"}, fill{ultButton, "fill"};
    StateControlElement<CharacterUltimateType> ultTypeIcon{ultButton, "icon"};
    UIElement tutorialPart{*this, "tutorialPart"};
    UIElement tutorialControlImage{tutorialPart, "tutorialControlImage"};
    TextElement tutorialPromptText{tutorialPart, "tutorialPromptText"};
    LevelUpRewardSelectionPanelUI levelUpRewardSelectionPanel{*this, "levelUpRewardSelectionPanel"};
    UIElement levelUpRewardSelectionBlocking{*this, "levelUpRewardSelectionBlocking"};

    VoEvent<> pauseGameClicked;

    void initialize() { resetDisplay(); }
    void resetDisplay() override;
    void hidePanel() override;
    // Shows the lead's level and gauge. The edges of the screen warn of his health for as long as the handle
    // is kept.
    [[nodiscard]] Registration initializeCharacterInfo(UnitEntity characterEntity);

    // ---- Numbers

    void setTimerText(const std::string& text) override { setProperty("timerText", text); }
    void setKillCounterText(const std::string& text) override { killCounterText.setText(text); }
    void setCoinText(const std::string& text) override { setProperty("coinAmountText", text); }
    void setLevelText(int level) override;

    // ---- Experience. The bar climbs to its target by the battle's clock, and falls to it at once.

    float targetExpRatio = 0;
    void setTargetExpRatio(float ratio) override { targetExpRatio = ratio; }
    void startUpdateExpBar();
    void stopUpdateExpBar();
    void setExpBar(float fillAmount);

    // ---- Bosses and warnings

    void showBossWave(UnitEntity monsterEntity) override;
    void showBossDisplay() override { showBar(DungeonBarType::boss); }
    void hideBossHpDisplay() override { showBar(DungeonBarType::exp); }
    void updateBossHp(float newHp, float maxHp) override { updateBossHp(newHp / maxHp); }
    void updateBossHp(float bossHpRatio);
    void showWarning(const std::string& kind) override;  // for three seconds: "swarm", "miniBoss" or "boss"

    // ---- The ultimate

    void setUltChargeBar(float charge, float max);
    void showUltimateCutscene() { ultimateCutscene.show(); }
    void setCharacterPortrait() override { ultimateCutscene.setCharacterPortrait(); }

    // ---- What is only switched on and off

    void showStartGameAnimation() { startGameAnimation.setEnabled(true); }
    void hideStartGameAnimation() { startGameAnimation.setEnabled(false); }
    void showControl() override { controlGamePad.setEnabled(true); }
    void hideControl() override { controlGamePad.setEnabled(false); }
    void showDyingUIEffect() { dyingUIEffect.setEnabled(true); }
    void hideDyingUIEffect() { dyingUIEffect.setEnabled(false); }
    void showTutorialPart(bool enable) override;
    void showTutorialControlImage(bool enable);

    // ---- The choice after a level-up

    IVoEvent<LevelUpSelectionSlotDesc>& rewardSelected() {
        return levelUpRewardSelectionPanel.rewardSelected;
    }
    IVoEvent<>& rerollClicked() { return levelUpRewardSelectionPanel.rerollClicked; }
    void showSkillSelectPanel(int curLevel, const List<LevelUpSelectionSlotDesc>& skillSlotDesc);
    void hideSkillSelectPanel();
    void updateSkillPanelInventory(const UnitTeam& team);
    void setSkillSelectionRerollButton(int left) { levelUpRewardSelectionPanel.setRerollButton(left); }
    void setLevelUpRewardPanelVisible(bool show);

protected:
    void onPanelShown(const Ptr<StateParam>& param, int prevState) override;

private:
    void showBar(DungeonBarType type);
    void updateExpBar();
    // Between these two the bar stays full.
    void startExpRGBMode();
    void stopExpRGBMode();
    void followUltimate(UnitEntity characterEntity);

    int _shownLevel = 0;
    float _curExpRatio = 0;
    double _lastExpBarTime = 0;
    bool _isExpBarTaskInited = false, _isExpBarInAnimation = false;
    TaskCancelAction _updateExpBarTask;
    VoEvent<> _timePassed;  // in the battle, while the display is shown
    Ref<CharacterUnit> _currentCharacter;
};

// Marks the main canvas of a run's screen.
class DungeonMainUICanvas : public SceneComponent {};

}
