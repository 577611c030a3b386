#pragma once
// How much damage each weapon of the team has dealt in a run.
#include "battle/team/unitteam.h"

namespace Tavik {

class EquipmentSlots;
struct IEquipmentLevelInfo;

struct PLayerDamageStat {
    const IEquipmentLevelInfo* equipmentLevelInfo = nullptr;
    float damage = 0;
};

struct DungeonPlayerStatParam {
    float totalDamage = 0;
    List<PLayerDamageStat> pLayerDamageStats;  // the lead's main weapon
    List<PLayerDamageStat> supDamageStats;     // all others

    void addDamageStat(const IEquipmentLevelInfo& levelInfo, float damage);
    // These two take what the recorder has counted so far. The first of the heroes is the lead.
    void storePlayerDamageStat(const EquipmentSlots& slots);
    void storeCharacterDamageStat(const List<UnitTeam::CharacterInstance>& allActiveCharacter);
};

}
