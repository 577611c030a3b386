#pragma once
// How much damage each weapon of the team has done, for the pause and the result to show.
#include "battle/team/unitteam.h"

namespace Tavik {

class EquipmentSlots;
struct IEquipmentLevelInfo;

struct PLayerDamageStat {
    const IEquipmentLevelInfo* equipmentLevelInfo = nullptr;  // a row of the tables
    float damage = 0;
};

struct DungeonPlayerStatParam {
    float totalDamage = 0;
    List<PLayerDamageStat> pLayerDamageStats;  // the lead's main weapon
    List<PLayerDamageStat> supDamageStats;     // all others

    // These two add to the others.
    void addDamageStat(const IEquipmentLevelInfo& levelInfo, float damage);
    void storePlayerDamageStat(const EquipmentSlots& slots);
    // The lead is the first of them.
    void storeCharacterDamageStat(const List<UnitTeam::CharacterInstance>& allActiveCharacter);
};

}
