/*
 * Collects the damage the recorder holds for each weapon, puts every entry into supDamageStats
 * first, and then moves one of them over as the lead's.
 */
#include "run/stage/dungeonplayerstatparam.h"

#include "battle/combat/dungeonrecorder.h"
#include "battle/equipment/equipmentcomponentdata.h"

namespace Tavik {

void DungeonPlayerStatParam::addDamageStat(const IEquipmentLevelInfo& levelInfo, float damage) {
    totalDamage += damage;
    supDamageStats.push_back({&levelInfo, damage});
}

void DungeonPlayerStatParam::storePlayerDamageStat(const EquipmentSlots& slots) {
    for (auto& weapon : slots.states())
        if (auto* level = weapon ? weapon->getLevelInfo() : nullptr)
            addDamageStat(*level, DungeonRecorder::instance().getDamageStat(weapon->id));
}

void DungeonPlayerStatParam::storeCharacterDamageStat(
    const List<UnitTeam::CharacterInstance>& allActiveCharacter) {
    for (auto& hero : allActiveCharacter) {
        if (auto* equipment = hero.entity.tryGet<CharacterEquipmentComponentData>())
            storePlayerDamageStat(equipment->weaponSlots);
        // Only the first hero passes this point, and only if there is an entry to move. The list
        // should be empty before the call, or an older entry would be taken for the lead's. The
        // move leaves totalDamage alone, as the damage is already in it.
        if (&hero != &allActiveCharacter[0] || supDamageStats.empty()) continue;
        pLayerDamageStats.push_back(supDamageStats[0]);
        supDamageStats.erase(supDamageStats.begin());
    }
}

}
