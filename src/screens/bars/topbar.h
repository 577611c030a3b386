#pragma once
// The upper edge of the main menu: the team's leader with the account's level, stamina, gold and gems. A tap
// on an amount leads to where there is more, and sparks fly when one rises.
#include "ui/controls/busybutton.h"
#include "ui/panel/registry.h"
#include "ui/text/timers/timertext.h"

namespace Tavik {

struct CharacterRecord;

class TopBarUIElement final : public UIPanelElement, public IBarPanelElement {
public:
    TopBarUIElement();

    void setEnergyText(int value);
    void setGoldText(std::int64_t value);
    void setGemText(std::int64_t value);
    void setPlayerLevel(int level);
    void setPlayerExp(int level, std::uint32_t exp);
    void refreshStaminaDisplay();  // and counts down to the next point

    void hidePanel() override;

private:
    // Sparks for an amount that is higher than when it was seen last.
    struct Sparks : ParticleSystemElement {
        using ParticleSystemElement::ParticleSystemElement;
        void see(std::int64_t amount);
        std::int64_t lastAmount = 0;
    };

    struct Account {
        int level = 0;
        std::uint32_t exp = 0;
        int maxStamina = 0;
        bool operator==(const Account&) const = default;
    };

    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void showAccount();
    void showLeader(const CharacterRecord& leader);
    void handleCurrencyChanged(int key);
    void stopCountdown();

    ButtonElement _energyButton{*this, "energy"};
    BusyButtonElement _goldButton{*this, "coin", 0, 1}, _gemButton{*this, "gem", 0, 1};
    TextElement _energyText{_energyButton, ""}, _goldText{_goldButton, ""}, _gemText{_gemButton, ""};
    TimerTextElement _refillTimer{_energyButton, "UIE_Timer_EnergyRefill"};
    Sparks _energySparks{*this, "energyParticle"}, _coinSparks{*this, "coinParticle"},
        _gemSparks{*this, "gemParticle"};
    SpriteElement _player{*this, "playerName"}, _portrait{_player, "portrait"};
    Account _shown;
    TaskCancelAction _tick, _nextPoint;
};

}
