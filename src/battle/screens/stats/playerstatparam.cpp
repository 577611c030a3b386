/*
 * Gathers the damage of each weapon from the recorder into a total and two lists. Entries go to
 * supDamageStats first, and the first of them is then moved to the lead's list.
 */
#include "battle/screens/stats/playerstatparam.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/stage/dungeonrecorder.h"

namespace Tavik {

void DungeonPlayerStatParam::addDamageStat(const IEquipmentLevelInfo& levelInfo, float damage) {
    totalDamage += damage;
    // Keeps a pointer, so the level info has to outlive this entry.
    supDamageStats.push_back({&levelInfo, damage});
}

void DungeonPlayerStatParam::storePlayerDamageStat(const EquipmentSlots& slots) {
    for (auto& state : slots.states())
        if (auto* levelInfo = state ? state->getLevelInfo() : nullptr)
            addDamageStat(*levelInfo, DungeonRecorder::instance().getDamageStat(levelInfo->equipmentId));
}

void DungeonPlayerStatParam::storeCharacterDamageStat(const List<UnitTeam::CharacterInstance>& allActiveCharacter) {
    for (auto& hero : allActiveCharacter)
        if (auto equipment = hero.entity.tryGet<CharacterEquipmentComponentData>())
            storePlayerDamageStat(equipment->weaponSlots);
    // Entries of 50, 30 and 20 end as 50 in the lead's list and 30 and 20 in the other. An entry
    // the lead already has stays.
    if (supDamageStats.empty() || !pLayerDamageStats.empty()) return;
    pLayerDamageStats.push_back(supDamageStats.front());
    supDamageStats.erase(supDamageStats.begin());
}

}
