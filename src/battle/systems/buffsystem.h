#pragma once
// Changes of a hero's stats that last for so many seconds of battle.
#include "battle/entities/unitentity.h"
#include "battle/stats/modifiableunitstat.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class BuffSystem final : public UnitSystem, public IUnitUpdateSystem {
public:
    // The change holds at once. A target that takes no buffs is logged as an error.
    static void createBuffRequest(UnitStat::PropertyType type, UnitStat::Modifier::ApplyType applyType,
                                  float value, float duration, UnitEntity targetEntity,
                                  UnitEntity senderEntity);
    static void createBuffRequest(Ptr<UnitStat::Modifier> modifier, UnitEntity targetEntity,
                                  UnitEntity senderEntity, float duration);

    static void updateBuffsLifeTime(List<UnitStatBuff>& activeBuffs, float deltaTime);
    static void expireBuff(UnitStatBuff& buff) { buff.modifier->expire(); }

    void update(float deltaTime) override;
    void reset() override;
};

}
