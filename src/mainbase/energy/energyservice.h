#pragma once
// Stamina, and all that may be done only so often in a day. A kind is named by its key, which
// GameConfig::Energy tells; one that is unknown holds nothing and never refills.
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

class EnergyService : public IMainBaseService, public IServiceEventOnPlayerLoggedIn {
public:
    using EnergyInfo = Tavik::EnergyInfo;
    static constexpr int STAMINA = 9999;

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
    // Milliseconds until the next point of stamina, or until the day's refill.
    std::int64_t getEnergyNextAmountRefillRemainTime(int id, std::int64_t nowUnixTimeMs);

    // Saves. False, and nothing changes, when there is too little.
    bool useEnergy(int id, int cost);
    void notEnoughEnergyAction(int energyId);  // tells the player, if it is stamina

    // Also above the maximum.
    void addEnergy(int id, int amount, EnergyRecord& record, bool autoSavePlayerData);
    void addStamina(int amount, EnergyRecord& record, bool autoSavePlayerData, bool notifyAchievement);

private:
    VoEvent<EnergyRecord> _energyChangedEvent;
    ReactiveProperty<bool> _isFreeEnergyAdAvailable;
};

}
