#pragma once
// The lead's ultimate. Its gauge fills by one each second; when it is full and the player asks, all actions
// of the ultimate's skill happen at once.
#include "battle/entities/unitquery.h"
#include "battle/events/battleevents.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class CharacterUltimateSystem final : public UnitSystem, public IUnitUpdateSystem {
public:
    // Always at level 1. An id that is empty or unknown is logged, and leaves a gauge that casts nothing.
    static void createAddUltSkillRequest(UnitEntity character, int characterGrade,
                                         const std::string& ultSkillId);

    // A request is lost while the gauge is not full or the clock stands.
    void handleCharacterCastUltimateRequest(const CharacterEntityEvent& event);

    void initialize(UnitWorld& world) override;
    void update(float deltaTime) override;
    void reset() override { _query = {}; }

protected:
    void onEnable() override;

private:
    UnitQuery _query;
};

}
