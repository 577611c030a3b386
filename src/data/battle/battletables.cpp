/*
 * Lists the tables of the battle, one entry for each row type, built anew at each call. The
 * entries hide the row types, so tables with different kinds of rows fit into one list.
 */
#include "data/battle/attackskillinfo.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageequipmentpoolinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/table/configdataloader.h"

namespace Tavik {

// A row type belongs to this list only if it is named here.
List<ConfigDataManager> battleTables() {
    return {
        table<AttackSkillInfo>(),  table<ChapterInfo>(),
        table<DungeonInfo>(),      table<DungeonLevelInfo>(),
        table<DynamicSkillInfo>(), table<MonsterInfo>(),
        table<PickupsInfo>(),      table<StageEquipmentPoolInfo>(),
        table<StageInfo>(),        table<StageStatMultiplierInfo>(),
        table<SupplyInfo>(),       table<WeaponInfo>(),
    };
}

}
