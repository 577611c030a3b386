#pragma once
// Stamina, and all that may be done only so often in a day. GameConfig::Energy has the kinds, their rules and
// the keys by which saves name them; a key that is unknown holds nothing and never refills.
#include "data/config/gameconfig.h"
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

class EnergyService : public IMainBaseService, public IServiceEventOnPlayerLoggedIn {
public:
    using EnergyInfo = Tavik::EnergyInfo;
    using Kind = GameConfig::Energy::EnergyType;
    static constexpr int STAMINA = GameConfig::Energy::getEnergyKey(Kind::Stamina);

    void register_(PlayerDataGateway&) override { updateFreeEnergyAdAvailable(); }
    void unregister() override { _energyChangedEvent.clear(); }
    // Brings all kinds up to date, so that the login stores them: what a clock that was ahead has pushed far
    // away is on its way from now on, also if the player leaves at once.
    void onPlayerLoggedIn(const LoginRecord&, const LoginRecord&) override;

    // Tells the new record after a use or an add. Its listeners end when a battle starts.
    IVoEvent<EnergyRecord>& energyChangedEvent() { return _energyChangedEvent; }
    // Whether a character can be drawn for an advert.
    IReadOnlyReactiveProperty<bool>& isFreeEnergyAdAvailable() { return _isFreeEnergyAdAvailable; }
    void updateFreeEnergyAdAvailable();

    static EnergyInfo getEnergyInfo(int key);
    static int getMaxEnergyAmount(int id) { return getEnergyInfo(id).max; }
    int getEnergy(int id);
    int getEnergy(Kind kind) { return getEnergy(GameConfig::Energy::getEnergyKey(kind)); }
    // Milliseconds until the next point of stamina, or until the day's refill.
    std::int64_t getEnergyNextAmountRefillRemainTime(int id, std::int64_t nowUnixTimeMs);

    // Saves. False, and nothing changes, when there is too little.
    bool useEnergy(int id, int cost);
    bool useEnergy(Kind kind, int cost) { return useEnergy(GameConfig::Energy::getEnergyKey(kind), cost); }
    void notEnoughEnergyAction(int energyId);  // tells the player, if it is stamina

    // Also above the maximum.
    void addEnergy(int id, int amount, EnergyRecord& record, bool autoSavePlayerData = true);
    void addStamina(int amount, EnergyRecord& record, bool autoSavePlayerData = true,
                    bool notifyAchievement = true);

    // Refills of stamina, a few times a day.
    void refillForAdvert();  // also without a network, where there is none to watch
    bool refillForGems();    // false, and nothing changes, with too few gems or after the day's last refill

private:
    void refill(int stamina, Kind allowance);

    VoEvent<EnergyRecord> _energyChangedEvent;
    ReactiveProperty<bool> _isFreeEnergyAdAvailable;
};

}
