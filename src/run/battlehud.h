#pragma once
// What the running battle tells its heads-up display. The display makes itself known before a battle is
// built:
//
//   IBattleHud::current = this;
#include "battle/entities/unitentity.h"

namespace Tavik {

class IBattleHud {
public:
    static inline IBattleHud* current = nullptr;
    virtual ~IBattleHud() = default;

    // At the start.
    virtual void showTutorialPart(bool enable) = 0;
    virtual void setCharacterPortrait() = 0;
    virtual void showControl() = 0;
    virtual void hideControl() = 0;
    virtual void resetDisplay() = 0;

    // When they change.
    virtual void setTimerText(const std::string& text) = 0;
    virtual void setKillCounterText(const std::string& text) = 0;
    virtual void setCoinText(const std::string& text) = 0;

    // In every frame of the fight.
    virtual void setLevelText(int level) = 0;
    virtual void setTargetExpRatio(float ratio) = 0;

    virtual void showWarning(const std::string& warning) = 0;

    virtual void showBossDisplay() = 0;
    virtual void showBossWave(UnitEntity boss) = 0;  // his health as it is now
    virtual void updateBossHp(float newHp, float maxHp) = 0;
    virtual void hideBossHpDisplay() = 0;
};

}
