/*
 * Runs the pause panel: most buttons pass a press straight on as an event, and changePauseUIState
 * lays the statistics or the details of a skill over the pause view, or takes them away. Leaving
 * the dungeon goes through a confirmation first. A tap on an inventory card ends in showDetail,
 * once registerPauseViewEvent has been called. resetView brings the panel back to its first state.
 */
#include "run/screens/pause/dungeonpauseui.h"

#include "flow/options.h"
#include "run/screens/cards/itemdisplay.h"
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

void DungeonPauseUI::PauseViewUI::initialize() {
    resumeGameButton.setLeftClick(resumeGameClicked);
    playerStatButton.setLeftClick(showPlayerStatClicked);
    soundButton.setLeftClick(soundClicked);
    UIE_Button_Vibration.setLeftClick(vibrationClicked);
    exitDungeonButton.setLeftClick([this] { OnExitDungeon(); });
}

void DungeonPauseUI::PauseViewUI::updateButtonIcon() {
    soundButtonIcon.setCurrentState(isSoundMuted() ? "mute" : "sound");
    UIE_State_Vibration_Icon.setCurrentState(OptionsController::instance().vibration() ? "on" : "mute");
}

void DungeonPauseUI::PauseViewUI::OnExitDungeon() {
    auto text = [](const char* key) { return LocalizationKey{key}.localized(); };
    ConfirmPopupData question(text("ui_dungeon_pause_exit_prompt"), ConfirmPopupType::normal,
                              text("ui_dungeon_pause_exit_heading"), text("ui_dungeon_pause_exit_button"));
    _answer.setFuture(ConfirmPopupPanelUI::instance().inquire(question), [this](bool isSure) {
        // A refusal fires nothing, and the pause stays as it is.
        if (isSure) exitDungeonClicked.fire();
    });
}

bool DungeonPauseUI::isSoundMuted() {
    auto& options = OptionsController::instance();
    // Effects at 0 with music at 0.5 do not count as muted.
    return options.sfxVolume() <= 0 && options.bgmVolume() <= 0;
}

void DungeonPauseUI::initialize() {
    pauseView.initialize();
    playerStatView.initialize();
    closeSkillDetailsButton.setLeftClick(closeDetailsClicked);
    closePlayerStatButton.setLeftClick(closePlayerStatClicked);
}

void DungeonPauseUI::onPanelShown(const Ptr<StateParam>& param, int prevState) {
    UIPanelElement::onPanelShown(param, prevState);
    pauseView.updateButtonIcon();
}

void DungeonPauseUI::resetView() {
    animator.setAnimatorState("open");
    pauseView.setEnabled(true);
    // Goes round changePauseUIState, whose closeStat trigger would come on top of the opening
    // animation.
    showOverPause(PauseUIState::Pause);
    // Gives the exit button back, so setTutorial(true) has to come after resetView.
    setTutorial(false);
}

// The details of a skill have no trigger of their own, but a return from them to the pause fires
// closeStat just as one from the statistics does.
void DungeonPauseUI::changePauseUIState(PauseUIState state) {
    if (state == PauseUIState::PlayerStat) animator.setTrigger("openStat");
    if (state == PauseUIState::Pause) animator.setTrigger("closeStat");
    showOverPause(state);
}

void DungeonPauseUI::showOverPause(PauseUIState state) {
    playerStatView.setEnabled(state == PauseUIState::PlayerStat);
    closePlayerStatButton.setEnabled(state == PauseUIState::PlayerStat);
    skillDetailsView.setEnabled(state == PauseUIState::SkillDetail);
}

void DungeonPauseUI::registerPauseViewEvent(RegistrationGroup* group) {
    // Each call adds another pair of listeners, so a second one before the first group ends would
    // run showDetail twice for a tap.
    RegistrationGroup& keeper = group ? *group : regsUntilHide;
    for (auto* selected : {&pauseView.weaponSelected(), &pauseView.passiveSelected()})
        keeper +=
            selected->register_([this](const IEquipmentLevelInfo* skillData) { showDetail(*skillData); });
}

void DungeonPauseUI::showDetail(const IEquipmentLevelInfo& skillData) {
    auto row = equipmentOf(skillData);
    // At level 1 the text is that of the equipment itself, at other levels that of the level.
    std::string description = skillData.level == 1 ? row->displayDesc() : skillData.desc();
    skillDetailsView.setProperty("name", row->displayName());
    skillDetailsView.setProperty("description", "Id: " + row->id() + "\n" + description);

    // What the player reads goes without the id.
    auto card = DungeonItemCardImpl::asHeld(skillData);
    skillDetailsNameText.setText(card.name);
    skillDetailsDescText.setText(description);
    skillDetailsIcon.setSpriteName(card.iconPath);
    changePauseUIState(PauseUIState::SkillDetail);
}

}
