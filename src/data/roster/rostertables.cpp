/*
 * Gathers the tables of characters, gear, items, accounts and talents into one list for loading. A
 * new table of this group needs both its include and its entry here, or the list goes out without
 * it.
 */
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/characters/characterpersonalinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/gearskillchartinfo.h"
#include "data/roster/iteminfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"
#include "data/table/configdataloader.h"

namespace Tavik {

// The entries are in alphabetical order, read across both columns.
List<ConfigDataManager> rosterTables() {
    return {
        table<CharacterCardInfo>(),  table<CharacterGradeConfigInfo>(),
        table<CharacterLevelInfo>(), table<CharacterPersonalInfo>(),
        table<GearGradeInfo>(),      table<GearInfo>(),
        table<GearLevelInfo>(),      table<GearSkillChartInfo>(),
        table<GearStatInfo>(),       table<ItemInfo>(),
        table<PlayerProgressInfo>(), table<TalentInfo>(),
    };
}

}
