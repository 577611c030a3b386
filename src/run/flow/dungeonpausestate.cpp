/*
 * Lays the pause screen over a battle that stays built. Each showing wires the buttons, resets the
 * view and then asks the world to pause. resumeGame goes back to the combat state without a
 * parameter, which makes it take up the same battle, while a battle that ends in the meantime
 * leads on to the result.
 */
#include "run/flow/dungeonpausestate.h"

#include "flow/options.h"
#include "platform/audio/audio.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "run/screens/result/dungeonresultui.h"

namespace Tavik {

void DungeonPauseState::onPanelShowing(const Ptr<StateParam>&) {
    auto& view = panel().pauseView;
    currentStateRegs += view.showPlayerStatClicked.register_([this] { showPlayerStat(); });
    currentStateRegs += view.soundClicked.register_([this] { toggleSoundMuted(); });
    currentStateRegs += view.vibrationClicked.register_([this] { toggleVibration(); });
    currentStateRegs += view.exitDungeonClicked.register_([this] { resumeGame(); });
    currentStateRegs += panel().closeDetailsClicked.register_([this] { closeDetail(); });
    currentStateRegs += panel().closePlayerStatClicked.register_([this] { closePlayerStat(); });
    currentStateRegs += panel().closePlayerDamageStatClicked().register_([this] { closePlayerDamageStat(); });
    panel().registerPauseViewEvent(&currentStateRegs);
    panel().resetView();

    DungeonSceneManager& battle = *DungeonSceneManager::instance();
    // Asked for before the callback below is registered, which is there for the changes that
    // follow: Respawn hides the panel, and a return to Paused brings it back.
    battle.dungeonWorldController->pauseDungeon();
    // The lead may have fallen in this very frame. Then the screen steps back until he has had his offer.
    currentStateRegs += battle.dungeonWorldController->afterStateChangeFromTo().register_(
        [this](const DungeonStateID*, const DungeonStateID* to) {
            if (*to == DungeonStateID::Respawn) panel().setEnabled(false);
            if (*to == DungeonStateID::Paused) panel().setEnabled(true);
        });
    currentStateRegs += battle.dungeonEnded.register_({this, &DungeonPauseState::exitDungeon});
}

// One switch moves the mute and both volumes together. Switching the sound on again sets the
// volumes to 1, whatever they were before; the icon is refreshed last, when the new values are in
// place.
void DungeonPauseState::toggleSoundMuted() {
    bool mute = !DungeonPauseUI::isSoundMuted();
    TavikAudio::setMutedAll(mute);
    OptionsController::instance().setBgmVolume(mute ? 0 : 1);
    OptionsController::instance().setSfxVolume(mute ? 0 : 1);
    panel().pauseView.updateButtonIcon();
}

void DungeonPauseState::toggleVibration() {
    auto& options = OptionsController::instance();
    options.setVibration(!options.vibration());
    panel().pauseView.updateButtonIcon();
}

void DungeonPauseState::exitDungeon(const Ptr<DungeonResult>& result) {
    goToState(GameStateID::Dungeon_Result, makePtr<ResultStateParam>(result));
}

}
