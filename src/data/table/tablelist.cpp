/*
 * Gathers the tables into two lists: the game's, which joins two single tables with those of three
 * folders, and the system's, which holds one localization table.
 */
#include "data/older/tutorialinfo.h"
#include "data/table/configdataloader.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

List<ConfigDataManager> gameTables() {
    List<ConfigDataManager> all = {table<LocalizationInfo>(), table<ZephGameEngine::TutorialInfo>()};
    for (auto& folder : {battleTables(), rewardTables(), rosterTables()})
        all.insert(all.end(), folder.begin(), folder.end());
    return all;
}

List<ConfigDataManager> systemTables() { return {table<SystemLocalizationInfo>()}; }

}
