// Every table of the game. The compiler, the loader and the checks go through these lists; the name of a
// table is its file's.
#include "data/battle/attackskillinfo.h"
#include "data/battle/chapterinfo.h"
#include "data/battle/dungeoninfo.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stageequipmentpoolinfo.h"
#include "data/battle/stageinfo.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/controllers/tutorialinfo.h"
#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/popupbundledisplayinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shopslotinfo.h"
#include "data/rewards/subscriptioninfo.h"
#include "data/roster/charactercardinfo.h"
#include "data/roster/characterlevelinfo.h"
#include "data/roster/characterpersonalinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/gearskillchartinfo.h"
#include "data/roster/iteminfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"
#include "data/table/configdataloader.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

List<ConfigDataManager> gameTables() {
    return {
        // Characters
        table<CharacterCardInfo>(),
        table<CharacterGradeConfigInfo>(),
        table<CharacterLevelInfo>(),
        table<CharacterPersonalInfo>(),

        // Battle: skills, chapters, stages, monsters, supplies, weapons
        table<AttackSkillInfo>(),
        table<ChapterInfo>(),
        table<DungeonInfo>(),
        table<DungeonLevelInfo>(),
        table<DynamicSkillInfo>(),
        table<MonsterInfo>(),
        table<PickupsInfo>(),
        table<StageEquipmentPoolInfo>(),
        table<StageInfo>(),
        table<StageStatMultiplierInfo>(),
        table<SupplyInfo>(),
        table<WeaponInfo>(),

        // Gacha
        table<VoGachaInfo>(),

        // Gear and items
        table<GearGradeInfo>(),
        table<GearInfo>(),
        table<GearLevelInfo>(),
        table<GearSkillChartInfo>(),
        table<GearStatInfo>(),
        table<ItemInfo>(),

        // Missions
        table<MissionGroupInfo>(),

        // Account levels
        table<PlayerProgressInfo>(),

        // Shop
        table<VoDailyShopSlotInfo>(),
        table<VoDailyDiscountSlotInfo>(),
        table<VoWeeklyDiscountSlotInfo>(),
        table<VoMonthlyDiscountSlotInfo>(),
        table<VoLimitedDiscountAchievementInfo>(),
        table<VoPopUpBundleDisplayInfo>(),
        table<VoProductInfo>(),
        table<VoSubscriptionInfo>(),

        // Rewards
        table<RewardGroupInfo>(),
        table<RewardBoxInfo>(),

        // Talents
        table<TalentInfo>(),

        // Tutorials
        table<ZephGameEngine::TutorialInfo>(),

        // Texts
        table<LocalizationInfo>(),
    };
}

List<ConfigDataManager> systemTables() { return {table<SystemLocalizationInfo>()}; }

}
