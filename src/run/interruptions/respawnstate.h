#pragma once
// The lead has fallen. As long as the stage allows another life, the player may pay for one; else the battle
// is over.
#include "core/names.h"
#include "run/states/statebase.h"

namespace Tavik {

enum class RespawnType;

class RespawnState : public StateBase {
public:
    using RespawnType = Tavik::RespawnType;
    static constexpr const DungeonStateID& Id = DungeonStateID::Respawn;
    const DungeonStateID& state() const override { return Id; }

    void onRespawnCharacterClick(RespawnType type);
    // Where he cannot pay, the offer stays open.
    void watchAdsRespawn();
    void useTokenRespawn();
    void useGemRespawn();

    void respawnCharacter();  // with full health, and the monsters are thrown back
    static void consumeDungeonRespawnTimes();
    void gameOverClick() { gotoGameOverState(); }
    void gotoGameOverState();

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
    void _onExit(const DungeonStateID* nextState) override;

private:
    void closeOffer();
    FutureControl<bool> _advert{this};
};

}
