/*
 * Plays the burst and the sound for a level-up or a merge, and opens the rewards popup for a
 * merge's result.
 */
#include "screens/parts/celebration.h"

#include "gameui/rewards/rewardsconfirmpopup.h"
#include "platform/audio/audio.h"
#include "screens/router/popups.h"

namespace Tavik {

void Celebration::ofLevelUp() {
    emit();
    ViewAudio::playOneShot("dungeon_levelup");
}

void Celebration::ofMerge(const StateID& page, const List<RewardRecord>& result) {
    showResult(page, result);
    emit();
    ViewAudio::playOneShot("reward");
}

void showResult(const StateID& page, const List<RewardRecord>& result) {
    RewardsConfirmPopup::showResult(MAIN_BASE, page, result);
}

// Asks the popup itself, so no flag has to be reset when it closes.
bool isResultShown() { return menuPopup<RewardsConfirmPopup>().enabled(); }

}
