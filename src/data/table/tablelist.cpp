// Every table of the game. The compiler, the loader and the checks go through these lists; the name of a
// table is its file's.
#include "data/controllers/tutorialinfo.h"
#include "data/table/configdataloader.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

List<ConfigDataManager> gameTables() {
    return {
        // Characters

        // Battle: skills, chapters, stages, monsters, supplies, weapons

        // Gacha

        // Gear and items

        // Missions

        // Account levels

        // Shop and rewards

        // Talents

        // Tutorials
        table<ZephGameEngine::TutorialInfo>(),

        // Texts
        table<LocalizationInfo>(),
    };
}

List<ConfigDataManager> systemTables() { return {table<SystemLocalizationInfo>()}; }

}
