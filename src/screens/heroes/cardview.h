#pragma once
// What the card of a hero offers to the interactor that fills it and answers its buttons.
#include "data/records/characterrecord.h"
#include "reactive/event.h"

namespace Tavik {

inline constexpr int TOP_CHARACTER_GRADE = 70;

class ICharacterCardInfoView {
public:
    virtual ~ICharacterCardInfoView() = default;

    virtual IVoEvent<>& levelUpEvent() = 0;
    virtual IVoEvent<>& levelUpToMaxEvent() = 0;
    virtual IVoEvent<>& limitBreakEvent() = 0;

    virtual void setGoldCoin(std::int64_t amount) = 0;
    virtual void setEssence(std::int64_t amount) = 0;
    virtual void setInfo(const CharacterRecord& characterRecord) = 0;
    virtual void setLevelUpState(const std::string& state) = 0;  // "enabled", "limitBreak" or "disabled"
    // The gold and the essence for the next level, and whether the player has them.
    virtual void setLevelUpButtonState(int cost, bool enoughCost, int exp, bool enoughEssenceToLevelUp) = 0;

    virtual void reactToCharacterLimitBreak() = 0;
    virtual void reactToCharacterLevelUp() = 0;
};

}
