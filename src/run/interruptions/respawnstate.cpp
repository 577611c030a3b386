/*
 * Offers the fallen lead another life and ends in combat or in game over. A tap on a respawn
 * button is sent to the advert, token or gem payment, and each of them ends in respawnCharacter
 * once it has gone through. closeOffer is shared by the ways out and runs again in _onExit, so it
 * has to bear being called twice.
 */
#include "run/interruptions/respawnstate.h"

#include "battle/combat/dungeonrecorder.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/stats/characterstatcomponentdata.h"
#include "data/config/gameconfig.h"
#include "mainbase/adventure/secondlives.h"
#include "platform/audio/audio.h"
#include "platform/services/ads.h"
#include "run/screens/panelgroup.h"
#include "run/screens/result/dungeonresultui.h"
#include "run/stage/stage.h"

namespace Tavik {
namespace {

constexpr float KNOCK_BACK_SECONDS = 0.5f;

DungeonResultUI& panel() { return battlePanel<DungeonResultUI>(); }

}

void RespawnState::_onEnter(const DungeonStateID*, const std::any&) {
    // With no respawn left, the offer is never shown and no button is registered.
    if (stage().respawnRemainCount <= 0) return gotoGameOverState();
    panel().changeView(DungeonResultUI::GameOverUIState::Respawn);
    _registrationGroup +=
        panel().respawnButtonClicked().register_({this, &RespawnState::onRespawnCharacterClick});
    _registrationGroup += panel().gameOverButtonClicked().register_([this] { gameOverClick(); });
    panel().showPanel();
}

// At the end of the battle the panel stays, for the result.
void RespawnState::_onExit(const DungeonStateID* nextState) {
    closeOffer();
    if (!sameState(nextState, &DungeonStateID::GameOver)) panel().hidePanel();
}

// Nothing counts after this: no tap, no countdown, and no advert that is still running.
void RespawnState::closeOffer() {
    _registrationGroup.unregister();
    panel().respawnView.dispatchSchedulerTask();
    _advert.clear();
}

void RespawnState::onRespawnCharacterClick(RespawnType type) {
    // While an advert is running, a tap on any button is ignored, so that one life is not paid for
    // twice.
    if (!_advert.isCompleted()) return;
    switch (type) {
        case RespawnType::Ad:
            return watchAdsRespawn();
        case RespawnType::Item:
            return useTokenRespawn();
        case RespawnType::Gem:
            return useGemRespawn();
    }
}

void RespawnState::watchAdsRespawn() {
    if (!SecondLives::isAdvertLeft()) return;
    auto onWatched = [this](bool) {
        // The guard lives to the end of the callback, so it spans both the payment and the
        // counting in respawnCharacter.
        OneWrite write;
        SecondLives::payAdvert();
        respawnCharacter();
    };
    // The countdown must not run out during the advert. Only a failure starts it again, as a
    // success closes the offer.
    panel().respawnView.dispatchSchedulerTask();
    _advert.setFuture(TavikAds::showRewardedAds(AdsType::Mediation), onWatched,
                      [](const std::exception_ptr&) { panel().respawnView.continueDungeonCountDown(); });
}

void RespawnState::useTokenRespawn() {
    OneWrite write;
    // payTokens gets the count as it stood before this respawn. The count goes up only after the
    // payment, so a failed try leaves it alone.
    if (!SecondLives::payTokens(stage().tokenRespawnCount))
        return LogUtil::logError("Not Enough Item to Respawn");
    stage().addTokenRespawnCount();
    respawnCharacter();
}

void RespawnState::useGemRespawn() {
    if (!context->stage()) return LogUtil::logError("Stage is missing during Respawn");
    OneWrite write;
    // The cost is worked out before addGemRespawnCount, because the recorder needs what this life
    // cost and not the next one.
    int cost = GameConfig::Dungeon::getRespawnGemCost(stage().gemRespawnCount);
    if (!SecondLives::payGems(stage().gemRespawnCount)) return LogUtil::logError("Not Enough Gem to Respawn");
    stage().addGemRespawnCount();
    DungeonRecorder::instance().addGemSpendCount(cost);
    respawnCharacter();
}

void RespawnState::respawnCharacter() {
    // Without a stat component the healing, the knock-back and the sound are left out, but the
    // life is still counted as used.
    if (auto stat = context->characterEntity().tryGet<CharacterStatComponentData>()) {
        stat->heal(stat->MaxHealth);
        MonsterInstanceManager::instance()->setKnockBackAllEnemy(KNOCK_BACK_SECONDS);
        ViewAudio::playOneShot("revived");
    }
    // The life is counted twice over, in SecondLives and on the stage, and both have to be kept in
    // step.
    consumeDungeonRespawnTimes();
    stage().consumeRespawnCount();
    request(DungeonStateID::ResumeCombat);
    closeOffer();
    panel().hidePanel();
}

void RespawnState::consumeDungeonRespawnTimes() { SecondLives::take(); }

void RespawnState::gotoGameOverState() {
    // The offer closes before the request, so a late tap or advert cannot revive the lead once the
    // battle is ending.
    closeOffer();
    request(DungeonStateID::GameOver);
}

}
