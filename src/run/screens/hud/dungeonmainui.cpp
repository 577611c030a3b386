/*
 * Drives the display over the battle. One repeating task on the battle's scheduler moves the
 * experience bar and fires _timePassed, which also drives the low-health warning, so both stop
 * when the panel is hidden. The main bar is shared between experience and boss health, and its
 * current state decides who may draw on it. While a level-up choice is open, the experience bar is
 * held full.
 */
#include "run/screens/hud/dungeonmainui.h"

#include "battle/clock/dungeontime.h"
#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterunit.h"
#include "run/screens/panelgroup.h"
#include "run/screens/runningbattle.h"

namespace Tavik {
namespace {

constexpr double EXP_BAR_INTERVAL = 0.01, WARNING_SECONDS = 3;
// Climbing from 0.5 to 0.75 takes a quarter of a second.
constexpr float EXP_BARS_A_SECOND = 1;
constexpr float UNNOTICED = 0.01f;  // of a bar or a gauge
constexpr float DYING_BELOW = 0.25f;

// Both sides become float before the division, which keeps the fraction. expToNextLevel must not
// be zero.
float expRatioOf(const LevelComponentData& level) {
    return float(level.exp()) / float(level.expToNextLevel());
}
float healthRatioOf(UnitStatComponentData& stat) { return stat.currentHealth / stat.MaxHealth; }

}

DungeonMainUI& DungeonMainUI::get() { return battlePanel<DungeonMainUI>(); }

DungeonMainUI::DungeonMainUI() {
    hideStartGameAnimation();
    hideDyingUIEffect();
    tutorialPart.setEnabled(false);
    pauseGameButton.setLeftClick(pauseGameClicked);
    // The click only sends a request; whether the ultimate is cast is decided by whoever handles
    // the event.
    ultButton.setLeftClick([] {
        DungeonEventSystem::instance()->dispatchCharacterEntityEvent(
            CharacterEntityEvent::Key::CastUltimateRequest);
    });
}

// The repeating task holds this object, so it must be cancelled before the object goes.
DungeonMainUI::~DungeonMainUI() { stopUpdateExpBar(); }

void DungeonMainUI::resetDisplay() {
    setLevelUpRewardPanelVisible(false);
    // Zeroed before hideBossHpDisplay, which redraws from _curExpRatio if a boss had the bar.
    _curExpRatio = targetExpRatio = 0;
    hideBossHpDisplay();
    warning.setCurrentState(DeactivateWarningKey);
    ultimateCutscene.setEnabled(false);
    hideDyingUIEffect();
    setTimerText("00:00");
    setKillCounterText("0");
    setCoinText("0");
}

void DungeonMainUI::onPanelShown(const Ptr<StateParam>& param, int prevState) {
    UIPanelElement::onPanelShown(param, prevState);
    startUpdateExpBar();
}

void DungeonMainUI::hidePanel() {
    UIPanelElement::hidePanel();
    stopUpdateExpBar();
    stopExpRGBMode();
}

Registration DungeonMainUI::initializeCharacterInfo(UnitEntity characterEntity) {
    if (auto level = characterEntity.tryGet<LevelComponentData>()) {
        setLevelText(level->level());
        targetExpRatio = expRatioOf(*level);
        setExpBar(targetExpRatio);
    }
    followUltimate(characterEntity);

    // Checked on each tick instead of on damage, so healing clears the warning too. 20 of 100
    // health gives 0.2 and switches it on; exactly 25 does not. A lead without stats never counts
    // as dying.
    return _timePassed.register_([this, characterEntity] {
        auto stat = characterEntity.tryGet<CharacterStatComponentData>();
        bool isDying = stat && healthRatioOf(*stat) < DYING_BELOW;
        if (isDying != dyingUIEffect.enabled()) dyingUIEffect.setEnabled(isDying);
    });
}

// ---- experience

void DungeonMainUI::setLevelText(int level) {
    // exchange stores the new level and returns the old one, so an unchanged level is not drawn
    // again.
    if (std::exchange(_shownLevel, level) == level) return;
    mainBarDisplay.setLevel(level, DungeonUIBarElement::LARGE_LETTERS);
    subBarDisplay.setLevel(level, DungeonUIBarElement::SMALL_LETTERS);
}

void DungeonMainUI::startUpdateExpBar() {
    // A second call while the task runs does nothing, so there are never two tasks.
    if (std::exchange(_isExpBarTaskInited, true)) return;
    // Starts the clock afresh, so time spent hidden doesn't push the bar forward.
    _lastExpBarTime = DungeonTime::time();
    _updateExpBarTask = DungeonTime::dungeonScheduler().addRepeatingTask(0, EXP_BAR_INTERVAL, [this] {
        updateExpBar();
        _timePassed.fire();
    });
}

void DungeonMainUI::stopUpdateExpBar() {
    _updateExpBarTask.dispatch();
    // Without this, startUpdateExpBar would refuse to start again.
    _isExpBarTaskInited = false;
}

void DungeonMainUI::updateExpBar() {
    double now = DungeonTime::time();
    // The time is taken before the early return, so a pause in the climb isn't made up in one jump
    // afterwards.
    auto passed = float(now - std::exchange(_lastExpBarTime, now));
    if (_isExpBarInAnimation || std::abs(_curExpRatio - targetExpRatio) < UNNOTICED) return;
    // The cap also handles a falling target: from 0.9 to 0.1, the smaller value is 0.1 and the bar
    // drops at once.
    _curExpRatio = std::min(_curExpRatio + passed * EXP_BARS_A_SECOND, targetExpRatio);
    setExpBar(_curExpRatio);
}

void DungeonMainUI::setExpBar(float fillAmount) {
    // The sub bar is drawn regardless, so it is already right when a boss takes the main one.
    if (mainBarDisplay.currentState() == DungeonBarType::exp) mainBarDisplay.setBarFillAmount(fillAmount);
    subBarDisplay.setBarFillAmount(fillAmount);
}

void DungeonMainUI::startExpRGBMode() {
    if (std::exchange(_isExpBarInAnimation, true)) return;
    // Only the picture is full; _curExpRatio keeps its value for stopExpRGBMode to return to.
    setExpBar(1);
    auto player = DungeonPlayerController::instance();
    _currentCharacter = player ? player->currentCharacter() : nullptr;
}

void DungeonMainUI::stopExpRGBMode() {
    _isExpBarInAnimation = false;
    // hidePanel calls this even when no choice was open, and the lead's entity may be gone by now.
    if (!_currentCharacter || !_currentCharacter->entity.isValid()) return;
    // Reads the experience anew, then draws the old ratio, from which updateExpBar goes on to the
    // target.
    targetExpRatio = expRatioOf(_currentCharacter->entity.getRef<LevelComponentData>());
    setExpBar(_curExpRatio);
}

// ---- bosses and warnings

void DungeonMainUI::showBar(DungeonBarType type) {
    // Read before the state is overwritten.
    bool wasBoss = mainBarDisplay.currentState() == DungeonBarType::boss;
    mainBarDisplay.setCurrentState(type);
    subBarDisplay.setEnabled(type == DungeonBarType::boss);
    // Else it would show what the boss had left until the next orb is collected.
    if (wasBoss && type == DungeonBarType::exp) setExpBar(_curExpRatio);
}

void DungeonMainUI::showBossWave(UnitEntity monsterEntity) {
    // Comes first, because updateBossHp ignores values unless the main bar is in its boss state.
    showBossDisplay();
    if (auto stat = monsterEntity.tryGet<BossStatComponentData>()) updateBossHp(healthRatioOf(*stat));
}

void DungeonMainUI::updateBossHp(float bossHpRatio) {
    if (mainBarDisplay.currentState() == DungeonBarType::boss) mainBarDisplay.setBarFillAmount(bossHpRatio);
}

void DungeonMainUI::showWarning(const std::string& kind) {
    warning.setCurrentState(kind);
    FrameTimeScheduler::Shared().addTask(WARNING_SECONDS,
                                         [this] { warning.setCurrentState(DeactivateWarningKey); });
}

// ---- the ultimate

void DungeonMainUI::followUltimate(UnitEntity characterEntity) {
    auto ultimate = characterEntity.tryGet<CharacterUltimateComponentData>();
    if (!ultimate) return;
    regsUntilHide += ultimate->onUltChargeChanged.register_({this, &DungeonMainUI::setUltChargeBar});
    // The event reports only changes, so the present charge is drawn by hand.
    setUltChargeBar(ultimate->ultCharge(), ultimate->maxUltCharge);

    const CharacterCardInfo& card = RunningBattle::leadCard();
    ultTypeIcon.setCurrentState(card.ultimateType);
    ultPicture.setSpriteName(card.ultimateSkillId);
    fill.setSpriteName(card.ultimateSkillId);
}

void DungeonMainUI::setUltChargeBar(float charge, float max) {
    // Within a hundredth of full counts as ready: 99.5 of 100 does, 98 does not. max must not be
    // zero.
    bool isReady = std::abs(charge / max - 1) < UNNOTICED;
    ultButton.setInteractable(isReady);
    ultButton.setCurrentState(isReady ? ActiveInactiveState::active : ActiveInactiveState::inactive);
    fill.setFill(charge / max);
}

// ---- hints for new players

void DungeonMainUI::showTutorialPart(bool enable) {
    tutorialPart.setEnabled(enable);
    // Goes back to the first hint whichever way the part is switched.
    showTutorialControlImage(true);
}

void DungeonMainUI::showTutorialControlImage(bool enable) {
    tutorialControlImage.setEnabled(enable);
    tutorialPromptText.setText(
        LocalizationKey{enable ? "ui_dungeon_tap_to_move" : "ui_dungeon_move_to_collect_exp"}.localized());
}

// ---- the choice after a level-up

void DungeonMainUI::showSkillSelectPanel(int curLevel, const List<LevelUpSelectionSlotDesc>& skillSlotDesc) {
    // Fills the bar before it is hidden, and remembers the lead whose experience is read when the
    // choice closes.
    startExpRGBMode();
    levelUpRewardSelectionPanel.setSkillSelection(skillSlotDesc);
    levelUpRewardSelectionPanel.setLevel(curLevel);
    setLevelUpRewardPanelVisible(true);
}

void DungeonMainUI::hideSkillSelectPanel() {
    stopExpRGBMode();
    setLevelUpRewardPanelVisible(false);
    levelUpRewardSelectionPanel.reset();
}

void DungeonMainUI::updateSkillPanelInventory(const UnitTeam& team) {
    // Weapons belong to the separate heroes, while supplies are shared by the team.
    levelUpRewardSelectionPanel.setInventoryIcon_Weapon(team.activeCharacters());
    levelUpRewardSelectionPanel.setInventoryIcon_Supply(team.teamEquipment->supplySlots);
}

void DungeonMainUI::setLevelUpRewardPanelVisible(bool show) {
    mainBarDisplay.setEnabled(!show);
    // The sub bar returns only if a boss still holds the main bar; otherwise experience would show
    // twice.
    subBarDisplay.setEnabled(!show && mainBarDisplay.currentState() == DungeonBarType::boss);
    levelUpRewardSelectionPanel.showView(show);
    levelUpRewardSelectionBlocking.setEnabled(show);
}

}
