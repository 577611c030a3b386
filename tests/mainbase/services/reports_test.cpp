// What the services tell the analytics.
#include "data/roster/playerprogressinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/adventure/dungeonservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/shop/market.h"
#include "platform/services/analytics.h"
#include "platform/services/outside/servicelog.h"

namespace Tavik {

using Reports = Market;

// The table asks 10 experience per level, so the gain of 20 crosses two levels at once, up to 3,
// and still a single playerLevelUp line is expected. ElementsAre compares the whole log in order,
// so a repeated, missing or additional line fails the test.
TEST_F(Reports, TellOfEachStepOnceWithThePlayersLevelAndAge) {
    loadTable<PlayerProgressInfo>(R"([{"level": "1 .. 9", "nextLvExp": 10}])");
    TavikAnalytics::initialize({});
    TavikAnalytics::start({});
    dropLoginRewards();
    startGame();
    // 71 hours make two whole days and a part, which the reports round down to daysOfPlay=2.
    wait(3 * 24 - 1);
    // Lines written by the start and the login must go, because the list below has to match
    // exactly.
    ServiceLog::lines().clear();

    auto& account = MainBaseServices::playerProgress();
    for (int exp : {1, 20}) account.playerExpGain(exp);
    // The same step is set twice, and only the call with isReported set leaves a line.
    for (bool isReported : {false, true})
        account.setTutorialStep(TutorialStep::T200_FirstGacha, /*force=*/false, isReported);
    MainBaseServices::dormitory().addNewCharacter("character_1", 10, /*skipSave=*/true);
    DungeonService::goToDungeon(1, "stage_1", DifficultyMode::Normal, MissionMode::Main);
    for (bool isVictory : {false, true})
        ServiceEvent::onDungeonResult({"stage_1", 1, isVictory, 0, 0, 0, 0, 60, 0, {}, 1, 0});

    auto report = [](const std::string& event, const std::string& details) {
        return testing::AllOf(testing::HasSubstr(event), testing::EndsWith(details));
    };
    const std::string player = "userLevel=3 daysOfPlay=2",
                      stage = R"(chapterId=1 stageId="stage_1" )" + player;
    EXPECT_THAT(ServiceLog::lines(),
                testing::ElementsAre(report("playerLevelUp", player),
                                     report("tutorialMain", R"("T200_FirstGacha" tutorialStepNumber=200)"),
                                     report("totalCharacterObtain", "ObtainCount=1 " + player),
                                     report("mainStageEnter", stage), report("mainStageFail", stage),
                                     report("mainStageClear", stage)));
}

}
