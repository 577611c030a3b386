/*
 * Offers reward cards in rounds, one for each level gained, and resumes combat after the last
 * pick. showRewardSelectionPlane moves _currentLevel up by one and draws for it. onRewardSelected
 * gives the reward, then either starts the next round or ends the state.
 */
#include "run/interruptions/levelupstate.h"

#include "battle/systems/unitsystemmanager.h"
#include "run/screens/hud/dungeonmainui.h"
#include "run/stage/stage.h"
#include "run/upgrades/leveluprewardgenerator.h"
#include "run/upgrades/leveluprewardhandler.h"

namespace Tavik {

DungeonMainUI& LevelUpRewardSelectState::panel() { return DungeonMainUI::get(); }

void LevelUpRewardSelectState::_onEnter(const DungeonStateID*, const std::any& param) {
    if (auto* levels = std::any_cast<Param>(&param)) {
        _param = *levels;
        // It starts at the level before the first offer, because showRewardSelectionPlane counts
        // up before it draws.
        _currentLevel = levels->previousLevel;
    }
    showRewardSelectionPlane();
    _registrationGroup +=
        panel().rewardSelected().register_({this, &LevelUpRewardSelectState::onRewardSelected});
    _registrationGroup += panel().rerollClicked().register_([this] { rerollSelectionClicked(); });
}

void LevelUpRewardSelectState::_onExit(const DungeonStateID*) { panel().hideSkillSelectPanel(); }

void LevelUpRewardSelectState::showRewardSelectionPlane() {
    ++_currentLevel;
    updateSelection();
    updateSkillRerollButton();
    panel().updateSkillPanelInventory(*context->characterTeam());
}

void LevelUpRewardSelectState::updateSelection() {
    auto& pool = *StageEquipmentPoolInfo::manager().get(stage().stageEquipmentPoolId());
    auto choices = LevelUpRewardGenerator::generate(*context->characterTeam(), pool, MAX_SELECT_SLOT_COUNT);
    panel().showSkillSelectPanel(_currentLevel, choices);
}

void LevelUpRewardSelectState::updateSkillRerollButton() {
    panel().setSkillSelectionRerollButton(stage().skillRerollCount);
}

void LevelUpRewardSelectState::onRewardSelected(const LevelUpSelectionSlotDesc& slot) {
    LevelUpRewardHandler::reward(slot, *context->characterTeam());
    // The systems take in the reward before the next cards are drawn from the team.
    UnitSystemManager::instance().update(0);
    // From level 4 to 6 there are two rounds: after the pick for 5, 5 < 6 opens another, and after
    // the pick for 6 combat resumes.
    if (_currentLevel < _param.currentLevel) return showRewardSelectionPlane();
    panel().hideSkillSelectPanel();
    request(DungeonStateID::ResumeCombat);
}

void LevelUpRewardSelectState::rerollSelectionClicked() {
    // A reroll draws anew for the same level. When it is refused the cards stay, and the button is
    // refreshed either way.
    if (stage().useSkillReroll()) updateSelection();
    updateSkillRerollButton();
}

}
